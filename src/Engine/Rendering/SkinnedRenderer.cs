/*
 * Skins a mesh by writing bone matrices into one palette that all instances share. BeforeCulling
 * invalidates the bounds, and ComputeWorldBounds rebuilds them from spheres around the bones.
 * AddTo lets UpdatePalette write this renderer's matrices once per frame, then queues the mesh
 * sections with the offset of its range. BindBones uploads the shared array when it has grown
 * since the last upload, and binds the range at that offset, so UpdatePalette must have run first.
 */
namespace Engine;

/// <summary>Draws a mesh skinned on the GPU, with scene objects as its bones.</summary>
public sealed class SkinnedRenderer : Renderer
{
    public const int MaxBones = 64;

    private static Vector4[] palette = new Vector4[MaxBones * 3 * 8];
    /// <summary>
    /// Both used and uploaded count vectors: the end of the occupied palette, and what that end was
    /// at the last upload.
    /// </summary>
    private static int used, uploaded, usedInFrame = -1;
    private static GpuBuffer? buffer;

    private Mesh? mesh;
    private SceneObject[] bones = [];

    // Each bone's distance to its farthest vertex. These spheres bound the mesh in any pose.
    private float[] reach = [];
    private int paletteOffset, paletteFrame = -1;

    [Authored]
    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            // An empty array no longer matches the number of bones, so the next ComputeWorldBounds
            // measures the radii again for the new bind pose.
            reach = [];
        }
    }

    [Authored]
    public SceneObject[] Bones
    {
        get => bones;
        set
        {
            bones = value;
            reach = [];
        }
    }

    public override Bounds LocalBounds => mesh.IsAlive() ? mesh.Bounds : default;

    /// <summary>
    /// The bones are separate scene objects whose motion changes these bounds.
    /// </summary>
    protected internal override void BeforeCulling() => InvalidateBounds();

    protected override Bounds ComputeWorldBounds()
    {
        if (!mesh.IsAlive() || bones.Length == 0)
            return default;
        if (reach.Length != bones.Length)
            ComputeBoneRadii();
        var min = new Vector3(float.MaxValue);
        var max = new Vector3(float.MinValue);
        for (var i = 0; i < bones.Length; i++)
        {
            // Zero means that no vertex follows this bone noticeably; its origin must not widen
            // the bounds.
            if (this.reach[i] <= 0)
                continue;
            var m = bones[i].LocalToWorld;
            // The length of the bone's x axis serves as its scale, which presumes uniform scaling:
            // a reach of 0.5 on a bone scaled by 2 gives a radius of 1.
            var reach = new Vector3(this.reach[i] * new Vector3(m.M11, m.M12, m.M13).Length());
            min = Vector3.Min(min, m.Translation - reach);
            max = Vector3.Max(max, m.Translation + reach);
        }
        // The minimum still exceeds the maximum only if all bones were skipped.
        return min.X > max.X ? default : Bounds.FromMinMax(min, max);
    }

    private void ComputeBoneRadii()
    {
        if (bones.Length > MaxBones)
            EngineLog.Error($"'{mesh!.Name}' has {bones.Length} bones; {MaxBones} can move a mesh");
        reach = new float[bones.Length];
        var positions = mesh!.Positions;
        var joints = mesh.Joints;
        var weights = mesh.Weights;
        for (var v = 0; v < Math.Min(joints.Length, weights.Length); v++)
        {
            for (var i = 0; i < 4; i++)
            {
                // Four bone indices are packed into one number, lowest byte first: 0x0502 yields
                // 2, 5, 0, 0.
                var bone = (int)(joints[v] >> i * 8 & 255);
                // The inverse bind pose takes the vertex into the bone's space, where its length
                // is the distance to the bone. Slight influences are ignored to keep the spheres
                // tight.
                if (weights[v][i] > 0.05f && bone < bones.Length && bone < mesh.InverseBindPose.Length)
                    reach[bone] = Math.Max(reach[bone], Vector3.Transform(positions[v], mesh.InverseBindPose[bone]).Length());
            }
        }
    }

    protected internal override void AddTo(DrawQueue queue)
    {
        if (!mesh.IsAlive())
            return;
        UpdatePalette();
        // The palette matrices already lead to world space, hence the identity matrix.
        for (var i = 0; i < mesh.SectionCount; i++)
            queue.Add(mesh, i, MaterialOf(i), Matrix4x4.Identity, -1, paletteOffset);
    }

    // The bone palette is computed once per frame and shared by all cameras and shadow passes.
    private void UpdatePalette()
    {
        if (usedInFrame != Clock.FrameNumber)
        {
            used = 0;
            uploaded = 0;
            usedInFrame = Clock.FrameNumber;
        }
        if (paletteFrame == Clock.FrameNumber)
            return;
        paletteFrame = Clock.FrameNumber;
        var step = Math.Max(Gpu.UniformAlignment / 16, 1);
        // Rounds up to the alignment for uniform offsets, counted in vectors of 16 bytes. With an
        // alignment of 256 the step is 16, and 100 used vectors give offset 112.
        paletteOffset = (used + step - 1) / step * step;
        // A uniform block is always bound at full size, whatever the bone count.
        if (palette.Length < paletteOffset + MaxBones * 3)
            Array.Resize(ref palette, Math.Max(palette.Length * 2, paletteOffset + MaxBones * 3));
        var rest = mesh!.InverseBindPose;
        var count = Math.Min(Math.Min(bones.Length, rest.Length), MaxBones);
        for (var i = 0; i < count; i++)
        {
            var m = rest[i] * bones[i].LocalToWorld;
            // Stores the matrix by columns; the fourth is always (0, 0, 0, 1) for an affine
            // transform and is left out.
            palette[paletteOffset + i * 3] = new(m.M11, m.M21, m.M31, m.M41);
            palette[paletteOffset + i * 3 + 1] = new(m.M12, m.M22, m.M32, m.M42);
            palette[paletteOffset + i * 3 + 2] = new(m.M13, m.M23, m.M33, m.M43);
        }
        // Reserves only the bones written, so the next range may begin inside this one's full-size
        // block, beyond its last bone.
        used = paletteOffset + count * 3;
    }

    internal static void BindBones(int paletteOffset)
    {
        if (buffer is not { IsLost: false })
        {
            buffer = new(isUniform: true);
            // No value of used is negative, so this forces an upload into the new buffer.
            uploaded = -1;
        }
        if (uploaded != used)
        {
            buffer.Fill<Vector4>(palette);
            uploaded = used;
        }
        buffer.Bind(1, paletteOffset * 16, MaxBones * 3 * 16);
    }
}
