namespace Vyr.Battle;

/// <summary>A battle in a room.</summary>
public class BattleScene : NScene;
