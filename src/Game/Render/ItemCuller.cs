// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Collections;
using Vyr.Battle.Map;

namespace Vyr.Rendering;

/// <summary>
/// Hides the meshes of map items far from the view. It files them in a grid that is aligned with the camera, with cells half as large
/// as the visible ground, and looks at the cells around the look-at point every few seconds.
/// </summary>
public class ItemCuller
{
    public const int NINE_PATCH = 9;

    private const float CellMargin = 0.5f;
    private static readonly WaitSeconds PassInterval = new(3);

    private readonly Dictionary<PatchIndex, HashSet<MapBaseEntity>> grids = [];
    private HashSet<PatchIndex> visibles = new(NINE_PATCH), lastVisibles = new(NINE_PATCH);
    private float rotCos, rotSin, cellWidth, cellHeight;

    public readonly record struct PatchIndex(int x, int z);

    /// <summary>Lays the grid out for the battle camera as it looks now.</summary>
    public void Start()
    {
        var ranges = new Vector3[4];
        ComputeRanges(ranges);
        var topEdge = (ranges[3] - ranges[2]) with { Y = 0 };
        var width = topEdge.Length();
        rotCos = topEdge.X / width;
        rotSin = topEdge.Z / width;
        cellWidth = width / 2 + CellMargin;
        cellHeight = MathF.Abs(ToGrid(ranges[2] - ranges[0]).Y) / 2 + CellMargin;
        grids.Clear();
    }

    public void ComputeRanges(Vector3[] ranges)
    {
        var rig = GameCamera.Instance!;
        CameraMath.GroundCorners(rig.MainCamera, rig.LookAt.Y, ranges);
    }

    /// <summary>The item stays hidden until its cell comes into view.</summary>
    public void Register(MapBaseEntity? entity)
    {
        if (entity == null)
            return;
        var cell = CellOf(entity.position);
        if (!grids.TryGetValue(cell, out var items))
            grids[cell] = items = [];
        items.Add(entity);
        Show(entity, false);
    }

    /// <summary>A routine that runs until its owner stops it.</summary>
    public IEnumerator UpdateVisibility()
    {
        while (true)
        {
            yield return PassInterval;
            if (GameCamera.Instance is { } rig)
                Cull(rig);
            yield return WaitEndOfFrame.Instance;
        }
    }

    private void Cull(GameCamera rig)
    {
        (visibles, lastVisibles) = (lastVisibles, visibles);
        visibles.Clear();
        Frustum.SetupCamera(rig, Frustum.CameraFar);
        var middle = CellOf(rig.LookAt);
        for (var i = 0; i < NINE_PATCH; i++)
        {
            var cell = new PatchIndex(middle.x - 1 + i / 3, middle.z - 1 + i % 3);
            if (HasCornerInView(cell, rig.LookAt.Y))
                visibles.Add(cell);
        }
        foreach (var cell in visibles)
            if (!lastVisibles.Contains(cell))
                Show(cell, true);
        foreach (var cell in lastVisibles)
            if (!visibles.Contains(cell))
                Show(cell, false);
    }

    private bool HasCornerInView(PatchIndex cell, float height)
    {
        for (var corner = 0; corner < 4; corner++)
        {
            var gx = (cell.x + corner % 2) * cellWidth;
            var gz = (cell.z + corner / 2) * cellHeight;
            var point = new Vector3(gx * rotCos - gz * rotSin, height, gx * rotSin + gz * rotCos);
            if (Frustum.PointInFrustum(point) == Frustum.E_Location.Inside)
                return true;
        }
        return false;
    }

    private Vector2 ToGrid(Vector3 point) => new(point.X * rotCos + point.Z * rotSin, point.Z * rotCos - point.X * rotSin);

    private PatchIndex CellOf(Vector3 point)
    {
        var inGrid = ToGrid(point);
        return new(Index(inGrid.X / cellWidth), Index(inGrid.Y / cellHeight));

        static int Index(float cells) => (int)cells - (cells < 0 ? 1 : 0);
    }

    private void Show(PatchIndex cell, bool isShown)
    {
        if (!grids.TryGetValue(cell, out var items))
            return;
        foreach (var item in items)
            Show(item, isShown);
    }

    private static void Show(MapBaseEntity item, bool isShown) => item.model.OrNull()?.Get<MeshRenderer>()?.Enabled = isShown;
}
