namespace Vyr.Battle;

public enum E_RoomBombStatus
{
    None = 0,

    /// <summary>It lies on the ground.</summary>
    Idle = 1,

    /// <summary>It is carried.</summary>
    Equip = 2,

    /// <summary>It is planted and counts down.</summary>
    Put = 4,

    Exploded = 5,

    /// <summary>It was defused.</summary>
    Failure = 7,
}
