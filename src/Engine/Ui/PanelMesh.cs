/*
 * Collects the quads of a panel's widgets in one mesh, split into sections that are one draw call
 * each. A rebuild runs Begin, then Append for widgets and foreign renderers in drawing order, then
 * End, which builds the indices and uploads. Between rebuilds, Replace rewrites one widget's
 * vertices in the lists, and Upload sends them. TakeQueues spreads render queues over sections and
 * foreign renderers, and AddTo draws with them. The four vertex lists run in parallel, and only
 * the first sectionCount entries of sections are in use.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The mesh of a panel's widgets. Consecutive widgets share a draw call while their textures fit into its slots.</summary>
internal sealed class PanelMesh : Renderer
{
    /// <summary>
    /// Also the length of SheetIds. End chooses the shader keywords by slots 1 and 2, so another
    /// limit needs other keywords too.
    /// </summary>
    private const int MaxTextures = 4;

    // On a software renderer, extra samplers cost more than extra draw calls.
    private static int TexturesPerDrawCall => Gpu.IsSoftware ? 2 : MaxTextures;

    /// <summary>
    /// Sections stay in the list across rebuilds, so that their shared materials are reused. Open
    /// resets what the last build left in them.
    /// </summary>
    private sealed class Section
    {
        /// <summary>
        /// Filled from slot 0 without gaps; null marks a free slot.
        /// </summary>
        public readonly Texture?[] Textures = new Texture?[MaxTextures];
        public Material? Own;
        public int FirstIndex, Queue;
        public Material Material => Own ?? Shared;
        public readonly Material Shared = new(Assets.Find<Shader>("Shaders/Interface"));
    }

    private static readonly int[] SheetIds = [.. Enumerable.Range(0, MaxTextures).Select(i => Shader.PropertyId("_Sheet" + i))];
    private static readonly int AlphaId = Shader.PropertyId("_Alpha");
    /// <summary>
    /// Shared by all panel meshes, since the index pattern is the same for each. It only grows, and
    /// End passes on just the part it needs.
    /// </summary>
    private static int[] quadIndices = [];

    private readonly Mesh mesh = new("panel");
    private readonly List<Vector3> positions = [];
    private readonly List<Vector2> uv = [], sheets = [];
    private readonly List<uint> colors = [];
    private readonly List<int> starts = [];
    private readonly List<Section> sections = [];
    /// <summary>
    /// In ascending order of AfterSection, which TakeQueues relies on. -1 means before the first
    /// section.
    /// </summary>
    private readonly List<(int AfterSection, Renderer Renderer)> foreignRenderers = [];
    /// <summary>
    /// Holds only widgets that had vertices when they were appended. The two bytes are the texture
    /// slots that Write stores in the vertices.
    /// </summary>
    private readonly Dictionary<Widget, (int Section, byte First, byte Second)> slots = [];
    private int sectionCount, firstQueue = RenderQueues.Transparent;
    private float alpha = 1, pixel = 1;
    private Vector2 origin;

    public PanelMesh()
    {
        CastsShadow = ReceivesShadow = false;
        Overrides = new();
        // Never frustum-culled: the panel's clipping decides what is visible.
        mesh.SetBounds(new(default, new(1e5f)));
    }

    public override Bounds LocalBounds => mesh.Bounds;

    public int SectionCount => sectionCount;
    /// <summary>
    /// A widget without vertices has no entry and gets the panel's first queue.
    /// </summary>
    public int QueueOf(Widget widget) => slots.TryGetValue(widget, out var place) ? sections[place.Section].Queue : firstQueue;

    // Building

    public void Begin()
    {
        positions.Clear();
        uv.Clear();
        sheets.Clear();
        colors.Clear();
        slots.Clear();
        // A renderer that is not appended again would otherwise keep the queue of the last build.
        foreach (var (_, renderer) in foreignRenderers)
            renderer.InterfaceQueue = -1;
        foreignRenderers.Clear();
        sectionCount = 0;
    }

    public void Append(Widget widget)
    {
        // Reserve spare vertices, so that a slightly longer text can be updated in place.
        var count = widget.Geometry.Count;
        // Geometry must come in fours, as the indices are computed per quad. A single quad gets no
        // spare; 20 vertices reserve 24, and 36 reserve 40.
        var capacity = count <= 4 ? count : (count + 7) / 8 * 8;
        widget.FirstVertex = positions.Count;
        widget.VertexCapacity = capacity;
        if (count == 0)
            return;
        // A widget with its own material gets a section to itself, which IsClosed then keeps
        // others out of.
        if (widget.DrawMaterial is { } own)
        {
            var section = Open();
            section.Own = own;
            slots[widget] = (sectionCount - 1, 0, 0);
        }
        else
        {
            // If the open section lacks room for the widget's textures, a new one is opened. That
            // cannot fail: it has at least two free slots, and a widget brings at most two
            // textures.
            var section = sectionCount > 0 && !IsClosed ? sections[sectionCount - 1] : Open();
            if (!TryAssignSlot(section, widget, out var first, out var second))
                TryAssignSlot(Open(), widget, out first, out second);
            slots[widget] = (sectionCount - 1, first, second);
        }
        // Write assigns by index, so the places must exist in all four lists first.
        for (var i = 0; i < capacity; i++)
        {
            positions.Add(default);
            uv.Add(default);
            sheets.Add(default);
            colors.Add(0);
        }
        Write(widget);
    }

    /// <summary>Gives a model or effect below a widget its position between the draw calls.</summary>
    public void Append(Renderer renderer) => foreignRenderers.Add((sectionCount - 1, renderer));

    public void End()
    {
        for (var i = 0; i < sectionCount; i++)
        {
            var section = sections[i];
            if (section.Own != null)
                continue;
            // Free slots are set to white as well, because the reused material may still hold a
            // texture from an earlier build.
            for (var sheet = 0; sheet < MaxTextures; sheet++)
                section.Shared.Set(SheetIds[sheet], section.Textures[sheet] ?? Texture.White);
            // One texture sets neither keyword, two set TWO_SHEETS, and three or four set
            // FOUR_SHEETS. Testing single slots is enough because they fill in order.
            section.Shared.SetKeyword("TWO_SHEETS", section.Textures[1] != null && section.Textures[2] == null);
            section.Shared.SetKeyword("FOUR_SHEETS", section.Textures[2] != null);
        }
        // Six indices for four vertices: 12 vertices give 18 indices.
        var count = positions.Count / 4 * 6;
        GrowQuadIndices(count);
        starts.Clear();
        // One start for each section, so that submesh i belongs to sections[i], as AddTo expects.
        for (var i = 0; i < sectionCount; i++)
            starts.Add(sections[i].FirstIndex);
        mesh.SetTriangles(quadIndices.AsSpan(0, count), CollectionsMarshal.AsSpan(starts));
        Upload();
    }

    /// <summary>
    /// Sends the whole vertex lists and leaves the indices alone. Replace changes only the lists,
    /// so its caller has to call this afterwards.
    /// </summary>
    public void Upload()
    {
        mesh.SetPositions(CollectionsMarshal.AsSpan(positions));
        mesh.SetUv(CollectionsMarshal.AsSpan(uv));
        mesh.SetUv2(CollectionsMarshal.AsSpan(sheets));
        mesh.SetColors(CollectionsMarshal.AsSpan(colors));
    }

    /// <summary>Updates a widget's vertices in place. False if they no longer fit or need other textures.</summary>
    public bool Replace(Widget widget)
    {
        if (widget.Geometry.Count > widget.VertexCapacity)
            return false;
        // Still empty, so there is nothing to write. Once such a widget gains vertices, the check
        // above asks for a rebuild.
        if (widget.VertexCapacity == 0)
            return true;
        if (!slots.TryGetValue(widget, out var place))
            return false;
        var section = sections[place.Section];
        if (widget.DrawMaterial != section.Own)
            return false;
        // A missing texture counts as white, just as when the slot was assigned. A second texture
        // that is now null does no harm, as its slot merely stays bound.
        var hasSameTextures = section.Textures[place.First] == OrWhite(widget.Texture)
            && (widget.SecondTexture is not { } second || section.Textures[place.Second] == second);
        if (section.Own == null && !hasSameTextures)
            return false;
        Write(widget);
        return true;
    }

    /// <summary>
    /// Needs at least one section. After a foreign renderer, later widgets must start a new
    /// section, or they would be drawn beneath it.
    /// </summary>
    private bool IsClosed =>
        sections[sectionCount - 1].Own != null || foreignRenderers.Count > 0 && foreignRenderers[^1].AfterSection == sectionCount - 1;

    private Section Open()
    {
        if (sectionCount == sections.Count)
            sections.Add(new());
        var section = sections[sectionCount++];
        Array.Clear(section.Textures);
        section.Own = null;
        // Taken before the widget's vertices are added, so it is the index of its first quad.
        section.FirstIndex = positions.Count / 4 * 6;
        return section;
    }

    private static Texture OrWhite(Texture? texture) => texture.OrNull() ?? Texture.White;

    private static bool TryAssignSlot(Section section, Widget widget, out byte first, out byte second)
    {
        second = 0;
        return TryAssignSlot(section, OrWhite(widget.Texture), out first)
            && (widget.SecondTexture.OrNull() is not { } other || TryAssignSlot(section, other, out second));
    }

    /// <summary>
    /// Takes the first slot that is free or already has the texture. With A and B assigned, B gives
    /// 1 and C gives 2, or fails where only two slots are allowed.
    /// </summary>
    private static bool TryAssignSlot(Section section, Texture texture, out byte place)
    {
        for (place = 0; place < TexturesPerDrawCall; place++)
        {
            section.Textures[place] ??= texture;
            if (section.Textures[place] == texture)
                return true;
        }
        return false;
    }

    private void Write(Widget widget)
    {
        var (_, first, second) = slots[widget];
        var place = widget.InPanel;
        // Pixel snapping: the left, right, lower and upper vertices each get their own offset.
        float middleX = 0, middleY = 0, left = 0, right = 0, low = 0, high = 0;
        // Snapping applies only to widgets that are neither rotated nor scaled in the panel;
        // others keep zero offsets.
        if (place is { M12: 0, M21: 0, M11: 1, M22: 1 })
        {
            // An empty rectangle makes both offsets of an axis equal, so the geometry is moved as
            // a whole and not stretched.
            var edges = widget.SnapsToPixels ? default : widget.LocalRect;
            middleX = place.M41 + edges.Center.X;
            middleY = place.M42 + edges.Center.Y;
            Snap(place.M41 + edges.X, edges.Width, origin.X, out left, out right);
            Snap(place.M42 + edges.Y, edges.Height, origin.Y, out low, out high);
        }
        // The shader's sampling mode: 0 premultiplied, 1 straight alpha, 2 glyphs, which are never greyed out.
        var kind = widget.SnapsToPixels ? 2 : widget.IsPremultiplied ? 0 : 1;
        var at = widget.FirstVertex;
        // Under comes first in the mesh, so that Vertices are drawn over it.
        Write(widget.Geometry.Under, ref at);
        Write(widget.Geometry.Vertices, ref at);
        // Collapse the unused vertices into degenerate triangles.
        for (var end = widget.FirstVertex + widget.VertexCapacity; at < end; at++)
            positions[at] = default;

        void Write(ReadOnlySpan<UiVertex> vertices, ref int at)
        {
            foreach (ref readonly var v in vertices)
            {
                var p = Vector3.Transform(v.Position, place);
                // The side of the middle decides the offset, so inner vertices move along with the
                // outer edge on their side.
                positions[at] = new(p.X + (p.X < middleX ? left : right), p.Y + (p.Y < middleY ? low : high), p.Z);
                uv[at] = v.Uv;
                // X is the texture slot and Y the sampling mode. Vertices of the second sheet are
                // always sampled as premultiplied.
                sheets[at] = v.Sheet == 0 ? new(first, kind) : new(second, 0);
                colors[at] = v.Color;
                at++;
            }
        }
    }

    /// <summary>
    /// The offsets that put both ends of a span on pixel boundaries, with a snapped size that is independent of its position.
    /// </summary>
    private void Snap(float start, float size, float origin, out float first, out float second)
    {
        // With a pixel of 1 and an origin of 0.5, a span from 10.3 with size 20.4 gets the offsets
        // 0.2 and -0.2, and so runs from 10.5 to 30.5.
        first = (MathF.Round(start / pixel + origin) - origin) * pixel - start;
        second = first + MathF.Round(size / pixel) * pixel - size;
    }

    /// <summary>Computes the panel's offset on the pixel grid. Call it before writing vertices.</summary>
    public void Align()
    {
        pixel = UiRoot.PixelSizeAt(Object);
        var root = Object.GetInParents<UiRoot>()?.Object;
        var unit = Object.LocalToWorld.M11;
        // World distance divided by the panel's scale gives its own units, and divided by the
        // pixel size gives pixels. Without a root or a positive scale, the panel counts as
        // centred.
        var fromMiddle = root == null || unit <= 0 ? Vector3.Zero : (Object.Position - root.Position) / (unit * pixel);
        // With an odd screen size, the centre lies in the middle of a pixel.
        origin = new(fromMiddle.X + Screen.Width / 2f, fromMiddle.Y + Screen.Height / 2f);
    }

    private static void GrowQuadIndices(int count)
    {
        if (quadIndices.Length >= count)
            return;
        // At least doubles, so that a slowly growing panel does not allocate each time, and rounds
        // down to whole quads.
        var size = Math.Max(count, quadIndices.Length * 2) / 6 * 6;
        quadIndices = new int[size];
        for (int i = 0, v = 0; i < size; i += 6, v += 4)
        {
            // The second quad, for example, becomes 4, 5, 6, 6, 7, 4.
            quadIndices[i] = v;
            quadIndices[i + 1] = v + 1;
            quadIndices[i + 2] = v + 2;
            quadIndices[i + 3] = v + 2;
            quadIndices[i + 4] = v + 3;
            quadIndices[i + 5] = v;
        }
    }

    // Drawing

    public void SetAlpha(float alpha)
    {
        if (alpha == this.alpha)
            return;
        this.alpha = alpha;
        Overrides!.Set(AlphaId, alpha);
    }

    /// <summary>Each draw call takes two render queues, leaving one free for an effect that must draw right above it.</summary>
    public int TakeQueues(int queue, Rect? clip)
    {
        Clip = clip;
        firstQueue = queue;
        var next = 0;
        // Starts at -1 for renderers that precede the first section. From queue 3000, with a
        // renderer between two sections, they get 3000, 3002 and 3004, and 3006 is returned as the
        // next free queue.
        for (var i = -1; i < sectionCount; i++)
        {
            if (i >= 0)
            {
                sections[i].Queue = queue;
                queue += 2;
            }
            for (; next < foreignRenderers.Count && foreignRenderers[next].AfterSection == i; next++)
            {
                var renderer = foreignRenderers[next].Renderer;
                renderer.InterfaceQueue = queue;
                renderer.Clip = clip;
                queue += 2;
            }
        }
        return queue;
    }

    protected internal override void AddTo(DrawQueue queue)
    {
        // An all but invisible panel costs no draw calls. Foreign renderers are not affected by
        // this.
        if (alpha <= 0.002f)
            return;
        for (var i = 0; i < sectionCount; i++)
            queue.Add(mesh, i, sections[i].Material, Object.LocalToWorld, sections[i].Queue);
    }
}
