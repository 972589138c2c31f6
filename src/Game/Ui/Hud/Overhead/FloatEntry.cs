using Vyr.Rendering;

namespace Vyr.Ui;

/// <summary>One floating number on screen. Entries are pooled together with their mesh and material.</summary>
public sealed class FloatEntry(FloatEntryManager manager)
{
    /// <summary>The camera yaw at which a hit's direction is taken as it is, in degrees.</summary>
    private const float initAngle = 180;

    /// <summary>How often the random spread is drawn at most, to find a place that no other number covers.</summary>
    private const int SpreadDraws = 16;

    /// <summary>What a number about others must have free around it, in interface units; without that it doesn't show.</summary>
    private const float FaintMargin = 16;

    private readonly List<string> glyphs = [];

    public FloatValue list { get; private set; }
    public float curStartTimePoint { get; private set; }
    public MeshDrawCall? drawcall { get; private set; }

    // Where the number is read, relative to its anchor, and the game time at which it has faded.
    private Rect restingArea;
    private float fadedAt;

    public void OnBeforeAdd(in FloatValue request, Atlas atlas, int sortingOrder)
    {
        list = request;
        curStartTimePoint = Clock.GameTime;
        if (!request.isShow_)
            return;
        // The mesh is destroyed along with the bar that it hangs under.
        if (!drawcall.IsAlive())
            drawcall = createChild(atlas);
        Fill(drawcall, atlas);
        drawcall.UpdateGeometry(sortingOrder);
    }

    public void OnClose()
    {
        list = default;
        fadedAt = 0;
        drawcall.OrNull()?.Object.SetActive(false);
    }

    private static MeshDrawCall createChild(Atlas atlas)
    {
        var child = new SceneObject("drawCallChild") { Layer = SceneLayer.UI }.Add<MeshDrawCall>();
        child.Init(atlas.Texture);
        return child;
    }

    private void Fill(MeshDrawCall mesh, Atlas atlas)
    {
        mesh.Clear();
        if (manager.MetaInfoOf(list.floatType) is not { } motion)
            return;
        mesh.Object.SetParent(list.target_, keepWorld: false);
        mesh.Object.SetActive(true);
        list.GetGlyphs(glyphs);
        var dir = ClearestDirection(mesh.Object, motion);
        restingArea = motion.RestingArea(list, dir, glyphs.Count);
        if (list.isFaint && Coverage(Grown(restingArea, FaintMargin)) > 0)
            return;
        fadedAt = curStartTimePoint + motion.timePoint[^1];
        for (var slot = 0; slot < glyphs.Count; slot++)
        {
            if (atlas.Find(glyphs[^(slot + 1)]) is not { Uv: var uv })
                continue;
            motion.Fill(mesh, list, dir, slot, glyphs.Count);
            mesh.uvs.AddRange(new(uv.X, uv.Y), new(uv.X, uv.Top), new(uv.Right, uv.Top), new(uv.Right, uv.Y));
        }
    }

    private Vector2 ClearestDirection(SceneObject space, MultiFloatMetaInfo motion)
    {
        var best = Vector2.Zero;
        var leastCovered = float.MaxValue;
        for (var draw = 0; draw < SpreadDraws && leastCovered > 0; draw++)
        {
            var dir = DirectionOnScreen(space, motion);
            var covered = Coverage(motion.RestingArea(list, dir, glyphs.Count));
            if (covered >= leastCovered)
                continue;
            leastCovered = covered;
            best = dir;
        }
        return best;
    }

    /// <summary>The overlap with the other numbers, weighted by the seconds for which each still shows.</summary>
    private float Coverage(Rect area)
    {
        var others = manager.Running;
        var sum = 0f;
        for (var i = 0; i < others.Count; i++)
        {
            var secondsLeft = others[i].fadedAt - Clock.GameTime;
            if (secondsLeft <= 0 || others[i].list.target_.OrNull() is not { } anchor)
                continue;
            var shift = list.target_.ToLocal(anchor.Position);
            var other = others[i].restingArea;
            other.X += shift.X;
            other.Y += shift.Y;
            if (!area.Overlaps(other))
                continue;
            var width = Math.Min(area.Right, other.Right) - Math.Max(area.X, other.X);
            var height = Math.Min(area.Top, other.Top) - Math.Max(area.Y, other.Y);
            sum += width * height * secondsLeft;
        }
        return sum;
    }

    private static Rect Grown(Rect area, float margin) =>
        new(area.X - margin, area.Y - margin, area.Width + 2 * margin, area.Height + 2 * margin);

    private Vector2 DirectionOnScreen(SceneObject space, FloatEntryMetaInfo motion)
    {
        if (list.dir == Vector3.Zero)
            return Vector2.Zero;
        var local = Vector3.Normalize(space.DirectionToLocal(list.dir));
        var cameraYaw = GameCamera.Instance?.targetRotation.Y ?? initAngle;
        var degrees = MathF.Floor(cameraYaw - initAngle) + Rand.Cosmetic.Range(motion.minAngle, motion.maxAngle);
        return Vector2.Transform(new(local.X, local.Z), RotationMatrix(degrees));
    }

    private static Matrix3x2 RotationMatrix(float degrees) => Matrix3x2.CreateRotation(float.DegreesToRadians(degrees));
}
