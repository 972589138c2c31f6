using Vyr.Rendering;

namespace Vyr.Ui;

/// <summary>One floating number on screen. Entries are pooled together with their mesh and material.</summary>
public sealed class FloatEntry(FloatEntryManager manager)
{
    /// <summary>The camera yaw at which a hit's direction is taken as it is, in degrees.</summary>
    private const float initAngle = 180;

    private readonly List<string> glyphs = [];

    public FloatValue list { get; private set; }
    public float curStartTimePoint { get; private set; }
    public MeshDrawCall? drawcall { get; private set; }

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
        var dir = DirectionOnScreen(mesh.Object, motion);
        for (var slot = 0; slot < glyphs.Count; slot++)
        {
            if (atlas.Find(glyphs[^(slot + 1)]) is not { Uv: var uv })
                continue;
            motion.Fill(mesh, list, dir, slot, glyphs.Count);
            mesh.uvs.AddRange(new(uv.X, uv.Y), new(uv.X, uv.Top), new(uv.Right, uv.Top), new(uv.Right, uv.Y));
        }
    }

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
