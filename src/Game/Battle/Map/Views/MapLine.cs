// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Battle.Map;

/// <summary>An edge of a collider's outline, a debug aid for map authors. Its colour tells its kind.</summary>
public sealed class MapLine : Component
{
    private static readonly Color Solid = new(1, 0.92f, 0.016f);

    public uint FromIndex;
    public uint ToIndex;
    public Vector3 midPos;
    public uint ColliderId;
    public bool isBombArea;
    public bool isShootPierce;
    public float piercePercent;

    protected override void EachFrame()
    {
        if (Get<LineRenderer>() is { } line)
            line.StartColor = line.EndColor = isShootPierce ? Color.Blue : isBombArea ? Color.Red : Solid;
    }
}

/// <summary>A corner of such an outline.</summary>
public sealed class MapNail : Component
{
    public uint ColliderId;
    public uint index;
    public bool isSelected;
    public bool isBombArea;
}
