namespace Engine;

/// <summary>One section of a mesh to be drawn.</summary>
internal struct DrawItem
{
    public Mesh Mesh;
    public Material Material;
    public Renderer? Owner;
    public int Section;

    /// <summary>The range of the mesh's indices to draw.</summary>
    public int IndexStart, IndexCount;

    /// <summary>Its range in the shared quad batch; empty for an ordinary mesh.</summary>
    public int FirstQuad, Quads;

    /// <summary>Its offset in the frame's bone palette; −1 if it is not skinned.</summary>
    public int Bones;

    /// <summary>The indices of up to four point lights, a byte each; 255 is none.</summary>
    public uint Lights;
    public InstanceData Instance;
    public bool IsMirrored;
}

/// <summary>
/// The draw items of one camera, sorted by render queue, sorting order and distance: opaque items front to back, transparent ones back to
/// front, ties in the order of submission.
/// </summary>
public sealed class DrawQueue
{
    private DrawItem[] items = new DrawItem[256];
    private ulong[] keys = new ulong[256];
    private int[] order = new int[256];
    private Renderer? owner;
    private uint lights = NoLights;
    private float lodBias = 1;
    private Vector3 eye, forward;

    // A pixel's world size: a constant for orthographic views, per metre of distance for perspective ones.
    private float pixelSize, pixelSizePerMetre;

    internal const uint NoLights = 0xFFFFFFFF;

    /// <summary>Particles, lines and sprites write their quads here, then call <see cref="AddQuads"/>.</summary>
    public QuadBatch Quads { get; } = new();

    internal int Count { get; private set; }

    /// <summary>Null in a shadow pass or an immediate draw.</summary>
    public Camera? Camera { get; private set; }
    internal ref DrawItem this[int index] => ref items[order[index]];
    internal int QueueOf(int index) => (int)(keys[index] >> 51);

    internal void Begin(Camera camera)
    {
        Begin(camera, camera.Object.Position, camera.Object.Forward);
        var size = 2 / (camera.Projection.M22 * Math.Max(camera.PixelHeight, 1));
        pixelSize = camera.IsOrthographic ? size : 0;
        pixelSizePerMetre = camera.IsOrthographic ? 0 : size;
    }

    /// <param name="pixelSize">The world size of one pixel of the target, for LOD selection.</param>
    internal void Begin(Camera? camera, Vector3 eye, Vector3 forward, float pixelSize = 0)
    {
        this.pixelSize = pixelSize;
        pixelSizePerMetre = 0;
        // Stale items would keep destroyed meshes in memory.
        Array.Clear(items, 0, Count);
        Quads.Clear();
        Camera = camera;
        this.eye = eye;
        this.forward = forward;
        Count = 0;
    }

    /// <summary>Submits another renderer's meshes again with a different material, on behalf of the current renderer.</summary>
    /// <param name="lodBias">Scales the error that LOD selection allows.</param>
    public void AddWithMaterial(Renderer other, Material material, float lodBias = 1)
    {
        var first = Count;
        this.lodBias = lodBias;
        other.AddTo(this);
        this.lodBias = 1;
        for (var i = first; i < Count; i++)
        {
            items[i].Material = material;
            keys[i] = Key(material.RenderQueue, owner?.SortingOrder ?? 0, 0, items[i]);
        }
    }

    internal void BeginOwner(Renderer? owner, uint lights)
    {
        this.owner = owner;
        this.lights = lights;
    }

    /// <param name="transform">From the mesh's space to the world.</param>
    /// <param name="renderQueue">Overrides the material's render queue.</param>
    public void Add(Mesh mesh, int section, Material material, in Matrix4x4 transform, int renderQueue = -1) =>
        Add(mesh, section, material, transform, renderQueue, bones: -1);

    internal void Add(Mesh mesh, int section, Material material, in Matrix4x4 transform, int renderQueue, int bones)
    {
        mesh = SelectLod(mesh, transform);
        var (start, count) = mesh.Section(section);
        if (count == 0)
            return;
        ref var item = ref Next(mesh, material, transform);
        item.Section = section;
        item.IndexStart = start;
        item.IndexCount = count;
        item.Bones = bones;
        item.IsMirrored = bones < 0 && IsMirror(transform);
        Finish(ref item, renderQueue, transform.Translation);
    }

    /// <summary>The lowest LOD whose screen-space error stays within <see cref="Quality.LodPixelError"/>.</summary>
    private Mesh SelectLod(Mesh mesh, in Matrix4x4 transform)
    {
        if (mesh.NextLod == null || owner == null)
            return mesh;
        var bounds = owner.WorldBounds;
        var distance = Vector3.Max(Vector3.Abs(eye - bounds.Center) - bounds.Extents, Vector3.Zero).Length();
        var pixel = pixelSize + distance * pixelSizePerMetre;
        var allowed = pixel * Quality.LodPixelError * lodBias / new Vector3(transform.M11, transform.M12, transform.M13).Length();
        while (mesh.NextLod.IsAlive() && mesh.NextLod.LodError <= allowed)
            mesh = mesh.NextLod;
        return mesh;
    }

    /// <summary>Submits the world-space quads added to <see cref="Quads"/> since the last call.</summary>
    public void AddQuads(Material material, int renderQueue = -1)
    {
        var (mesh, first, count) = Quads.Take();
        if (count == 0)
            return;
        ref var item = ref Next(mesh, material, Matrix4x4.Identity);
        item.FirstQuad = first;
        item.Quads = count;
        Finish(ref item, renderQueue, default);
    }

    private ref DrawItem Next(Mesh mesh, Material material, in Matrix4x4 transform)
    {
        if (Count == items.Length)
        {
            Array.Resize(ref items, Count * 2);
            Array.Resize(ref keys, Count * 2);
            Array.Resize(ref order, Count * 2);
        }
        ref var item = ref items[Count];
        item = new() { Mesh = mesh, Material = material, Owner = owner, Bones = -1, Lights = material.Shader.IsLit ? lights : NoLights };
        item.Instance = new(transform, owner?.LightmapPlace ?? new(1, 1, 0, 0));
        return ref item;
    }

    private void Finish(ref DrawItem item, int renderQueue, Vector3 transform)
    {
        if (renderQueue < 0)
            renderQueue = owner is { InterfaceQueue: >= 0 } && !item.Material.HasTransparentQueueOverride
                ? owner.InterfaceQueue
                : item.Material.RenderQueue;
        var center = owner != null ? owner.WorldBounds.Center : transform;
        keys[Count] = Key(renderQueue, owner?.SortingOrder ?? 0, Vector3.Dot(center - eye, forward), item);
        order[Count] = Count;
        Count++;
    }

    /// <summary>Drops the items whose material has another value for the tag. Call before sorting.</summary>
    internal void KeepTagged(string tag, string? value)
    {
        var kept = 0;
        for (var i = 0; i < Count; i++)
        {
            if (value != null && items[i].Material.Tag(tag) == value)
            {
                items[kept] = items[i];
                keys[kept++] = keys[i];
            }
        }
        Array.Clear(items, kept, Count - kept);
        Count = kept;
    }

    /// <summary>Drops transparent items. Call before sorting.</summary>
    internal void KeepOpaque()
    {
        var kept = 0;
        for (var i = 0; i < Count; i++)
        {
            if ((int)(keys[i] >> 51) <= RenderQueues.LastOpaque)
            {
                items[kept] = items[i];
                keys[kept++] = keys[i];
            }
        }
        Array.Clear(items, kept, Count - kept);
        Count = kept;
    }

    /// <summary>The index of the first item whose render queue is above the given one.</summary>
    internal int FirstAbove(int queue)
    {
        var i = 0;
        while (i < Count && QueueOf(i) <= queue)
            i++;
        return i;
    }

    internal int FirstBlended(int end)
    {
        var i = 0;
        while (i < end && this[i].Material.Blend == BlendMode.Off)
            i++;
        return i;
    }

    internal void Sort()
    {
        Array.Sort(keys, order, 0, Count);
        Quads.Arrange(this);
    }

    // The sort key, from the top: 13 bits render queue, 12 bits sorting order, 39 bits distance and state.
    private ulong Key(int queue, int order, float distance, in DrawItem item)
    {
        var key = (ulong)Math.Clamp(queue, 0, 8191) << 51 | (ulong)(Math.Clamp(order, -2048, 2047) + 2048) << 39;
        distance = Math.Max(distance, 0);
        if (queue > RenderQueues.LastOpaque)
            return key | (ulong)(0xFFFFFF - (BitConverter.SingleToUInt32Bits(distance) >> 7)) << 15 | (uint)(Count & 0x7FFF);
        // Coarse distance buckets are enough for early depth rejection, and keep equal meshes adjacent for instancing.
        var step = (ulong)Math.Min(MathF.Log2(1 + distance) * 2, 15);
        var state = (ulong)(item.Material.Shader.Id & 0x7F) << 28 | (ulong)(item.Material.Id & 0x3FFF) << 14;
        return key | step << 35 | state | (uint)(item.Mesh.Id & 0x3FFF);
    }

    private static bool IsMirror(in Matrix4x4 m) =>
        Vector3.Dot(Vector3.Cross(new(m.M11, m.M12, m.M13), new(m.M21, m.M22, m.M23)), new(m.M31, m.M32, m.M33)) < 0;
}
