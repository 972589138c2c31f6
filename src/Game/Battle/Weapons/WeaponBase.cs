namespace Vyr.Battle;

/// <summary>A weapon in a fighter's hand, in the scene.</summary>
public abstract partial class WeaponBase : Agent;
