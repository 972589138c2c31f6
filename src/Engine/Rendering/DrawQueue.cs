namespace Engine;

/// <summary>One section of a mesh to be drawn.</summary>
internal struct DrawItem
{
    public Mesh Mesh;
    public Material Material;
    public Renderer? Owner;
    public int Section;

    /// <summary>The triangles to draw, as a stretch of the mesh's indices.</summary>
    public int IndexStart, IndexCount;

    /// <summary>Its part of the shared quads; none for a mesh of its own.</summary>
    public int FirstQuad, Quads;

    /// <summary>Where the object's bones begin in the frame's list; −1 for a stiff mesh.</summary>
    public int Bones;

    /// <summary>Up to four point lights by number, a byte each; 255 is none.</summary>
    public uint Lights;
    public InstanceData Instance;
    public bool IsMirrored;
}

/// <summary>
/// What one camera is about to draw. Renderers add their parts in any order; it is sorted by render queue, sorting order, and then
/// distance: near things first among the opaque ones, far things first among the others, equal ones as they were added.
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

    // The size of a point of the picture in the world, at any distance and for each metre of it.
    private float pixelSize, pixelSizePerMetre;

    internal const uint NoLights = 0xFFFFFFFF;

    /// <summary>Where particles, lines and sprites put their quads before they call <see cref="AddQuads"/>.</summary>
    public QuadBatch Quads { get; } = new();

    internal int Count { get; private set; }

    /// <summary>Who looks; null when only distances from the sun are wanted.</summary>
    public Camera? Camera { get; private set; }
    internal ref DrawItem this[int index] => ref items[order[index]];
    internal int QueueOf(int index) => (int)(keys[index] >> 51);

    internal void Begin(Camera camera)
    {
        Begin(camera, camera.Object.Position, camera.Object.Forward);
        var size = 2 / (camera.Projection.M22 * Math.Max(camera.PixelHeight, 1));
        (pixelSize, pixelSizePerMetre) = camera.IsOrthographic ? (size, 0f) : (0f, size);
    }

    /// <param name="pixelSize">The size of a point of the picture in the world.</param>
    internal void Begin(Camera? camera, Vector3 eye, Vector3 forward, float pixelSize = 0)
    {
        this.pixelSize = pixelSize;
        pixelSizePerMetre = 0;
        // Old items would keep dead meshes alive.
        Array.Clear(items, 0, Count);
        Quads.Clear();
        Camera = camera;
        this.eye = eye;
        this.forward = forward;
        Count = 0;
    }

    /// <summary>Draws all of another renderer once more, with another material and as part of whoever asks.</summary>
    /// <param name="lodBias">So many times the usual error is allowed when its LOD is chosen.</param>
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
    /// <param name="renderQueue">Another place in the frame than the material's own.</param>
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

    /// <summary>The coarsest form of a mesh that nobody can tell from the real one in this picture.</summary>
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

    /// <summary>Draws the quads that were put into <see cref="Quads"/> since the last call; their corners are in the world.</summary>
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
        item = new() { Mesh = mesh, Material = material, Owner = owner, Bones = -1, Lights = lights };
        item.Instance = new(transform, owner?.LightmapPlace ?? new(1, 1, 0, 0));
        return ref item;
    }

    private void Finish(ref DrawItem item, int renderQueue, Vector3 transform)
    {
        if (renderQueue < 0)
            renderQueue = owner is { InterfaceQueue: >= 0 } among && !item.Material.HasTransparentQueueOverride ? among.InterfaceQueue : item.Material.RenderQueue;
        var center = owner != null ? owner.WorldBounds.Center : transform;
        keys[Count] = Key(renderQueue, owner?.SortingOrder ?? 0, Vector3.Dot(center - eye, forward), item);
        order[Count] = Count;
        Count++;
    }

    /// <summary>Before sorting: drops materials whose tag has another value.</summary>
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

    /// <summary>Before sorting: drops what lets light through.</summary>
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

    /// <summary>The first place after everything up to a render queue.</summary>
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

    // From the top: 13 bits queue, 12 bits sorting order, 39 bits distance and what keeps equal things together.
    private ulong Key(int queue, int order, float distance, in DrawItem item)
    {
        var key = (ulong)Math.Clamp(queue, 0, 8191) << 51 | (ulong)(Math.Clamp(order, -2048, 2047) + 2048) << 39;
        distance = Math.Max(distance, 0);
        if (queue > RenderQueues.LastOpaque)
            return key | (ulong)(0xFFFFFF - (BitConverter.SingleToUInt32Bits(distance) >> 7)) << 15 | (uint)(Count & 0x7FFF);
        // Rough steps of distance are enough to hide what is behind, and leave equal meshes side by side.
        var step = (ulong)Math.Min(MathF.Log2(1 + distance) * 2, 15);
        return key | step << 35 | (ulong)(item.Material.Shader.Id & 0x7F) << 28 | (ulong)(item.Material.Id & 0x3FFF) << 14 | (uint)(item.Mesh.Id & 0x3FFF);
    }

    private static bool IsMirror(in Matrix4x4 m) =>
        Vector3.Dot(Vector3.Cross(new(m.M11, m.M12, m.M13), new(m.M21, m.M22, m.M23)), new(m.M31, m.M32, m.M33)) < 0;
}
