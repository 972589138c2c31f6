namespace Packer;

/// <summary>How a family of guns is held. Places are those of the grip, seen from the upper body.</summary>
public sealed record Hold(string Prefix)
{
    public Vector3 AimPlace { get; init; } = new(0.07f, 0.25f, 0.27f);
    public Vector3 ReadyPlace { get; init; } = new(0.13f, 0.02f, 0.24f);
    public Vector3 ReadyTurn { get; init; } = new(24, -48, 8);
    public Vector3 RunPlace { get; init; } = new(0.14f, 0.06f, 0.22f);
    public Vector3 RunTurn { get; init; } = new(4, -58, 10);
    public Vector3 ForeGrip { get; init; } = new(0, 0.01f, 0.27f);
    public float Blade { get; init; } = 32;

    /// <summary>All that can follow a prefix in the game's tables.</summary>
    public static Hold Rifle { get; } = new("Rifles");
}
