namespace Vyr.Battle;

/// <summary>The bomb that one side plants and the other defuses.</summary>
public partial class RoomBombData;
