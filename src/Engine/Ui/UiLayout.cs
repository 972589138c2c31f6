namespace Engine;

/// <summary>Updates anchors and panels before rendering. It does no work while nothing moves or resizes.</summary>
internal static class UiLayout
{
    private static readonly List<UiRect> Rects = [];
    private static readonly List<Panel> Panels = [];
    private static bool isDirty, rectsUnsorted, panelsUnsorted;
    private static int screenWidth, screenHeight, glyphVersion;

    /// <summary>Changes with every layout change, which invalidates cached bounds and hover results.</summary>
    public static int Version { get; private set; }

    public static IReadOnlyList<Panel> PanelsInOrder
    {
        get
        {
            SortPanels();
            return Panels;
        }
    }

    public static void Attach()
    {
        Rects.Clear();
        Panels.Clear();
        TemplateValue.Readers[typeof(Anchor)] = static text => Anchor.Parse(text);
        SceneObject.ParentChanged -= WhenParentChanged;
        SceneObject.ParentChanged += WhenParentChanged;
        Host.Attach(FramePhase.Prepare, Update);
    }

    /// <summary>Schedules an anchor pass after a move or resize.</summary>
    public static void Invalidate()
    {
        isDirty = true;
        Version++;
    }

    public static void Add(UiRect rect)
    {
        rect.TreeDepth = 0;
        for (var above = rect.Object.Parent; above != null; above = above.Parent)
            rect.TreeDepth++;
        Rects.Add(rect);
        rectsUnsorted = true;
        if (rect is Panel panel)
        {
            Panels.Add(panel);
            panelsUnsorted = true;
        }
        Invalidate();
    }

    public static void Remove(UiRect rect)
    {
        Rects.Remove(rect);
        if (rect is Panel panel)
            Panels.Remove(panel);
        Invalidate();
    }

    /// <summary>A renderer below a panel needs a position in the panel's draw order.</summary>
    public static void AdoptRenderer(Renderer renderer)
    {
        if (Panels.Count > 0 && renderer is not PanelMesh)
            renderer.Object.GetInParents<Panel>()?.MarkOrder();
    }

    public static void PanelDepthChanged() => panelsUnsorted = true;

    private static void WhenParentChanged(SceneObject moved)
    {
        if (Rects.Count == 0)
            return;
        var components = Lifecycle.RentList();
        moved.CollectComponents(components);
        foreach (var component in components)
        {
            if (!component.IsRunning)
                continue;
            if (component is UiRect rect)
            {
                rect.FindAbove();
                // Re-add it, because its depth in the tree may have changed.
                Rects.Remove(rect);
                if (rect is Panel panel)
                    Panels.Remove(panel);
                Add(rect);
            }
            else if (component is Renderer renderer and not PanelMesh)
            {
                if (renderer.InterfaceQueue >= 0)
                    ReleaseRenderer(renderer);
                AdoptRenderer(renderer);
            }
        }
        Lifecycle.ReturnList(components);
    }

    // Its previous panel is no longer known, so all panels re-sort.
    private static void ReleaseRenderer(Renderer renderer)
    {
        renderer.InterfaceQueue = -1;
        renderer.Clip = null;
        foreach (var panel in Panels)
            panel.MarkOrder();
    }

    private static void Update()
    {
        if (Rects.Count == 0)
            return;
        if (rectsUnsorted)
        {
            // Parents first: an anchored child needs their new size.
            Rects.Sort(static (a, b) => a.TreeDepth != b.TreeDepth ? a.TreeDepth.CompareTo(b.TreeDepth) : a.Id.CompareTo(b.Id));
            rectsUnsorted = false;
        }
        if (UiTheme.Fit() | (screenWidth != Screen.Width || screenHeight != Screen.Height))
        {
            screenWidth = Screen.Width;
            screenHeight = Screen.Height;
            foreach (var root in UiRoot.All)
                root.Fit();
            foreach (var rect in Rects)
                (rect as Widget)?.Rebuild();
            Invalidate();
        }
        for (var i = 0; i < Rects.Count; i++)
        {
            // A target that is no UI rectangle raises no layout change, so it is polled.
            if (Rects[i].FollowsPlainObject)
                Rects[i].UpdateAnchors();
        }
        // An anchor's target may come later in the list, so repeat until nothing changes.
        for (var pass = 0; isDirty && pass < 4; pass++)
        {
            isDirty = false;
            for (var i = 0; i < Rects.Count; i++)
            {
                if (Rects[i].IsAnchored)
                    Rects[i].UpdateAnchors();
            }
        }
        SortPanels();
        UpdatePanels();
        if (GlyphAtlas.Version == glyphVersion)
            return;
        // The glyph atlas was cleared, which invalidated the UVs of all labels.
        glyphVersion = GlyphAtlas.Version;
        foreach (var rect in Rects)
            (rect as Label)?.Rebuild();
        UpdatePanels();
    }

    private static void UpdatePanels()
    {
        var queue = RenderQueues.Transparent;
        foreach (var panel in Panels)
            queue = panel.Update(queue);
    }

    private static void SortPanels()
    {
        if (!panelsUnsorted)
            return;
        panelsUnsorted = false;
        for (var i = 1; i < Panels.Count; i++)
        {
            for (var j = i; j > 0 && Compare(Panels[j - 1], Panels[j]) > 0; j--)
                (Panels[j - 1], Panels[j]) = (Panels[j], Panels[j - 1]);
        }

        static int Compare(Panel a, Panel b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Id.CompareTo(b.Id);
    }
}
