namespace Engine;

/// <summary>For components on a camera's object that want to take part in its picture.</summary>
public interface ICameraListener
{
    /// <summary>The camera may still be moved and changed.</summary>
    void BeforeCulling(Camera camera) { }

    /// <summary>What is in view is known; nothing is drawn yet.</summary>
    void BeforeDrawing(Camera camera) { }

    void AfterDrawing(Camera camera) { }
}

/// <summary>A component on a camera's object that changes its finished picture. Several run in the order of the components.</summary>
public interface IImageFilter
{
    /// <summary>Draws the source into the target, which is the screen when null. Drawing nothing leaves the target undefined.</summary>
    void Filter(RenderTexture source, RenderTexture? target);
}

/// <summary>The places in a camera's picture where draw lists run.</summary>
public enum CameraEvent { BeforeOpaque, AfterOpaque, AfterTransparent, AfterFilters }

// The picture: culling, hooks, draw lists and filters.
public sealed partial class Camera
{
    private static readonly int DepthTexture = Shader.PropertyId("_CameraDepthTexture");
    private static Camera? drawing;

    // Each camera has its own, because one may be asked for a picture while another one makes its.
    private readonly DrawQueue queue = new();
    private readonly List<Renderer> seen = [];
    private readonly List<(CameraEvent Moment, DrawList List)> lists = [];
    private Shader? replacement;
    private string? replacementTag;

    public void Add(CameraEvent moment, DrawList list) => lists.Add((moment, list));
    public void Remove(CameraEvent moment, DrawList list) => lists.Remove((moment, list));
    public void RemoveAllLists() => lists.Clear();

    /// <summary>
    /// Draws everything with one shader and the materials' own values. With a tag, only materials whose tag has the same value
    /// as the shader's are drawn at all.
    /// </summary>
    public void SetReplacement(Shader? shader, string? tag = null)
    {
        replacement = shader;
        replacementTag = tag;
    }

    /// <summary>Looks and draws at once, also while the camera is switched off.</summary>
    public void Render()
    {
        var (outer, target, alphaIsGlow) = (drawing, RenderTexture.Current, Gpu.AlphaIsGlow);
        Gpu.AlphaIsGlow = false;
        RenderWorld.Measure();
        Draw();
        Gpu.AlphaIsGlow = alphaIsGlow;
        RenderTexture.DrawInto(target);
        if (outer != null && Gpu.IsPresent)
            FrameData.Use(outer);
    }

    public void Render(Shader replacement, string? tag = null)
    {
        var own = (this.replacement, replacementTag);
        SetReplacement(replacement, tag);
        try { Render(); }
        finally { (this.replacement, replacementTag) = own; }
    }

    internal void Draw()
    {
        var outer = drawing;
        drawing = this;
        try { DrawNow(); }
        finally { drawing = outer; }
    }

    private void DrawNow()
    {
        Tell(static (listener, camera) => listener.BeforeCulling(camera));
        seen.Clear();
        RenderWorld.Cull(Frustum, CullingMask, seen);
        RenderWorld.MarkSeen(seen);
        Tell(static (listener, camera) => listener.BeforeDrawing(camera));
        // A window without a size still has a game behind it, which asks what is in view.
        if (Gpu.IsPresent && GameWindow.IsDrawing && PixelWidth > 0 && PixelHeight > 0)
            DrawPicture();
        Tell(static (listener, camera) => listener.AfterDrawing(camera));
    }

    private void DrawPicture()
    {
        queue.Begin(this);
        foreach (var renderer in seen)
        {
            if (renderer.Place < 0)
                continue;
            queue.BeginOwner(renderer, Lights.Near(renderer));
            renderer.AddTo(queue);
        }
        if (replacement != null && replacementTag != null)
            queue.KeepTagged(replacementTag, replacement.Tag(replacementTag));
        queue.Sort();
        DrawShadow();
        Mark(DrawPart.Shadow);

        // A picture of its own is what filters work on. Flat cameras, as interfaces have them, draw over what is there.
        var filters = Quality.ImageFilters ? CountFilters() : 0;
        var isPostProcessed = PostProcessing.IsWanted(this);
        if (filters > 0 || isPostProcessed || NeedsDepth)
            DrawOwnPicture(filters, isPostProcessed);
        else
            Paint(Target, wholeTarget: false);
        Run(CameraEvent.AfterFilters);
        Mark(DrawPart.PostProcessing);
    }

    /// <summary>Flat cameras draw interfaces, whatever the part is called in the world.</summary>
    private void Mark(DrawPart part) => DrawProfiler.Mark(IsOrthographic ? DrawPart.Interface : part);

    private void DrawOwnPicture(int filters, bool isPostProcessed)
    {
        var scale = isPostProcessed ? DynamicResolution.Resolution : 1;
        int width = (int)(PixelWidth * scale), height = (int)(PixelHeight * scale);
        var picture = RenderTexture.Borrow(width, height, hasDepth: true, samples: IsOrthographic ? 1 : PostProcessing.Samples);
        var isOver = isPostProcessed && PostProcessing.IsOver(this);
        Gpu.AlphaIsGlow = isPostProcessed && !isOver;
        Paint(picture, wholeTarget: true);
        Gpu.AlphaIsGlow = false;
        var glow = isPostProcessed && !isOver ? PostProcessing.RenderBloom(picture) : null;

        var shown = picture;
        var parts = Object.Components;
        for (var i = 0; i < parts.Count && filters > 0; i++)
        {
            if (parts[i] is not IImageFilter filter || !parts[i].IsActiveAndEnabled)
                continue;
            filters--;
            var isLast = filters == 0 && !isPostProcessed;
            var next = isLast ? Target : RenderTexture.Borrow(width, height);
            ShowOn(next, isLast);
            try { filter.Filter(shown, next); }
            catch (Exception error) { Lifecycle.Report(error, parts[i]); }
            ShowOn(next, isLast);
            if (shown != picture)
                RenderTexture.GiveBack(shown);
            if (isLast)
            {
                RenderTexture.GiveBack(picture);
                return;
            }
            shown = next!;
        }
        var isSmooth = false;
        if (isPostProcessed && PostProcessing.Smooth(shown, ref glow, isOver) is { } smooth)
        {
            isSmooth = true;
            if (shown != picture)
                RenderTexture.GiveBack(shown);
            shown = smooth;
        }
        ShowOn(Target, isLast: true);
        if (isPostProcessed)
            PostProcessing.Draw(shown, Target, glow, isOver, isSmooth);
        else
            Painter.Copy(shown, Target);
        if (shown != picture)
            RenderTexture.GiveBack(shown);
        RenderTexture.GiveBack(picture);
    }

    private void ShowOn(RenderTexture? target, bool isLast)
    {
        RenderTexture.DrawInto(target);
        if (isLast)
            Painter.SetArea(Area);
    }

    private void Paint(RenderTexture? picture, bool wholeTarget)
    {
        RenderTexture.DrawInto(picture, DepthTarget);
        if (!wholeTarget)
            Painter.SetArea(Area);
        FrameData.Use(this);
        switch (Clear)
        {
            case ClearMode.Sky or ClearMode.Color: Gpu.Clear(Gpu.AlphaIsGlow ? Background.WithAlpha(0) : Background, depth: true); break;
            case ClearMode.DepthOnly: Gpu.Clear(wholeTarget ? Color.Clear : null, depth: true); break;
        }
        Run(CameraEvent.BeforeOpaque);
        // The sky comes after what hides it and before the first thing that shows it through.
        var transparent = queue.FirstAbove(RenderQueues.LastOpaque);
        var glassy = replacement != null ? transparent : queue.FirstBlended(transparent);
        Painter.Draw(queue, 0, glassy, replacement);
        Mark(DrawPart.Opaque);
        if (Clear == ClearMode.Sky && replacement == null)
            Sky.Draw();
        Mark(DrawPart.Sky);
        Painter.Draw(queue, glassy, transparent, replacement);
        Run(CameraEvent.AfterOpaque);
        if (IsOrthographic && picture == null)
            DrawAmongWidgets(transparent, queue.Count);
        else
            Painter.Draw(queue, transparent, queue.Count, replacement);
        Run(CameraEvent.AfterTransparent);
        Gpu.SetScissor(null);
        if (picture?.Depth is { } depth)
            Shader.Globals.Set(DepthTexture, depth);
        Mark(DrawPart.Transparent);
    }

    private void Run(CameraEvent moment)
    {
        for (var i = 0; i < lists.Count; i++)
        {
            if (lists[i].Moment == moment)
                lists[i].List.Run();
        }
    }

    private int CountFilters()
    {
        var count = 0;
        var parts = Object.Components;
        for (var i = 0; i < parts.Count; i++)
            count += parts[i] is IImageFilter && parts[i].IsActiveAndEnabled ? 1 : 0;
        return count;
    }

    private void Tell(Action<ICameraListener, Camera> call)
    {
        var parts = Object.Components;
        for (var i = 0; i < parts.Count; i++)
        {
            if (parts[i] is not ICameraListener listener || !parts[i].IsActiveAndEnabled)
                continue;
            try { call(listener, this); }
            catch (Exception error) { Lifecycle.Report(error, parts[i]); }
        }
    }
}

/// <summary>Draws all cameras of a frame.</summary>
internal static class CameraLoop
{
    private static readonly List<Camera> Now = [];

    public static void Run()
    {
        if (Gpu.IsPresent)
        {
            Gpu.CollectGarbage();
            DrawProfiler.BeginFrame();
            RenderTexture.DrawInto(null);
            RenderTexture.TrimPool();
        }
        Camera.SortByDepth();
        RenderWorld.Measure();
        Lights.Collect();
        // Hooks may switch cameras on and off.
        Now.Clear();
        for (var i = 0; i < Camera.All.Count; i++)
            Now.Add(Camera.All[i]);
        foreach (var camera in Now)
        {
            if (!camera.IsActiveAndEnabled)
                continue;
            try { camera.Draw(); }
            catch (Exception error) { Lifecycle.Report(error, camera); }
        }
        RenderWorld.SettleVisibility();
        if (Gpu.IsPresent)
            RenderTexture.DrawInto(null);
    }
}
