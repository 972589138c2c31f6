namespace Engine;

/// <summary>Render callbacks for components on a camera's object.</summary>
public interface ICameraListener
{
    /// <summary>The camera may still be moved and changed.</summary>
    void BeforeCulling(Camera camera) { }

    /// <summary>Culling is done; nothing is drawn yet.</summary>
    void BeforeDrawing(Camera camera) { }

    void AfterDrawing(Camera camera) { }
}

/// <summary>A post effect on a camera's object. Several are chained in component order.</summary>
public interface IImageFilter
{
    /// <summary>Draws the source into the target, or to the screen if that is null. Drawing nothing leaves the target undefined.</summary>
    void Filter(RenderTexture source, RenderTexture? target);
}

/// <summary>The points in a camera's rendering at which command buffers run.</summary>
public enum CameraEvent { BeforeOpaque, AfterOpaque, AfterTransparent, AfterFilters }

// Rendering: culling, callbacks, command buffers and image filters.
public sealed partial class Camera
{
    private static readonly int DepthTexture = Shader.PropertyId("_CameraDepthTexture");
    private static Camera? drawing;

    // Per camera, because a callback may render another camera in the middle of this one.
    private readonly DrawQueue queue = new();
    private readonly List<Renderer> visible = [];
    private readonly List<(CameraEvent Moment, CommandBuffer List)> commandBuffers = [];
    private Shader? replacement;
    private string? replacementTag;

    /// <summary>Set while a loading screen covers the 3D view, whose cameras then cull but draw nothing.</summary>
    public static bool IsWorldHidden { get; set; }

    public void Add(CameraEvent cameraEvent, CommandBuffer buffer) => commandBuffers.Add((cameraEvent, buffer));
    public void Remove(CameraEvent cameraEvent, CommandBuffer buffer) => commandBuffers.Remove((cameraEvent, buffer));
    public void RemoveAllCommandBuffers() => commandBuffers.Clear();

    /// <summary>
    /// Draws everything with a replacement shader and the materials' own properties. With a tag, only materials whose tag matches the
    /// shader's are drawn.
    /// </summary>
    public void SetReplacement(Shader? shader, string? tag = null)
    {
        replacement = shader;
        replacementTag = tag;
    }

    /// <summary>Renders immediately, even while the camera is disabled.</summary>
    public void Render()
    {
        var outer = drawing;
        var target = RenderTexture.Current;
        var alphaIsGlow = Gpu.AlphaIsGlow;
        Gpu.AlphaIsGlow = false;
        RenderWorld.UpdateBounds();
        Draw();
        Gpu.AlphaIsGlow = alphaIsGlow;
        RenderTexture.Bind(target);
        if (outer != null && Gpu.IsPresent)
            FrameData.Use(outer);
    }

    public void Render(Shader replacement, string? tag = null)
    {
        var own = (this.replacement, replacementTag);
        SetReplacement(replacement, tag);
        try
        {
            Render();
        }
        finally
        {
            (this.replacement, replacementTag) = own;
        }
    }

    internal void Draw()
    {
        var outer = drawing;
        drawing = this;
        try
        {
            DrawNow();
        }
        finally
        {
            drawing = outer;
        }
    }

    private void DrawNow()
    {
        Notify(static (listener, camera) => listener.BeforeCulling(camera));
        visible.Clear();
        RenderWorld.Cull(Frustum, CullingMask, visible);
        RenderWorld.MarkSeen(visible);
        Notify(static (listener, camera) => listener.BeforeDrawing(camera));
        // Culling runs even without a GPU or a window size, because gameplay depends on visibility.
        if (Gpu.IsPresent && GameWindow.IsDrawing && PixelWidth > 0 && PixelHeight > 0)
            DrawFrame();
        Notify(static (listener, camera) => listener.AfterDrawing(camera));
    }

    private void DrawFrame()
    {
        if (IsWorldHidden && PostProcessing.AppliesTo(this))
        {
            RenderTexture.Bind(null);
            Gpu.Clear(Background, depth: true);
            return;
        }
        queue.Begin(this);
        foreach (var renderer in visible)
        {
            if (renderer.Index < 0)
                continue;
            queue.BeginOwner(renderer, Lights.Near(renderer));
            renderer.AddTo(queue);
        }
        if (replacement != null && replacementTag != null)
            queue.KeepTagged(replacementTag, replacement.Tag(replacementTag));
        queue.Sort();
        DrawShadow();
        Mark(DrawPart.Shadow);

        // Filters, post-processing and depth reads need an offscreen target; other cameras, such as the UI's, draw directly.
        var filters = Quality.ImageFilters ? CountFilters() : 0;
        var isPostProcessed = PostProcessing.AppliesTo(this);
        if (filters > 0 || isPostProcessed || NeedsDepth)
            DrawOffscreen(filters, isPostProcessed);
        else
            DrawScene(Target, wholeTarget: false);
        Run(CameraEvent.AfterFilters);
        Mark(DrawPart.PostProcessing);
    }

    /// <summary>The profiler counts everything that an orthographic camera draws as UI.</summary>
    private void Mark(DrawPart part) => DrawProfiler.Mark(IsOrthographic ? DrawPart.Interface : part);

    private void DrawOffscreen(int filters, bool isPostProcessed)
    {
        var scale = isPostProcessed ? DynamicResolution.RenderScale : 1;
        int width = (int)(PixelWidth * scale), height = (int)(PixelHeight * scale);
        var image = RenderTexture.Rent(width, height, hasDepth: true, samples: IsOrthographic ? 1 : PostProcessing.Samples);
        var isOverlay = isPostProcessed && PostProcessing.IsOverlay(this);
        Gpu.AlphaIsGlow = isPostProcessed && !isOverlay;
        DrawScene(image, wholeTarget: true);
        Gpu.AlphaIsGlow = false;
        var bloom = isPostProcessed && !isOverlay ? PostProcessing.RenderBloom(image) : null;

        if (ApplyFilters(image, filters, endsInTarget: !isPostProcessed) is not { } current)
        {
            RenderTexture.Return(image);
            return;
        }
        var isAntialiased = false;
        if (isPostProcessed && PostProcessing.Antialias(current, ref bloom, isOverlay) is { } antialiased)
        {
            isAntialiased = true;
            if (current != image)
                RenderTexture.Return(current);
            current = antialiased;
        }
        BindTarget(Target, isLast: true);
        if (isPostProcessed)
            PostProcessing.Draw(current, Target, bloom, isOverlay, isAntialiased);
        else
            Painter.Blit(current, Target);
        if (current != image)
            RenderTexture.Return(current);
        RenderTexture.Return(image);
    }

    /// <summary>Null when the last filter has drawn into the camera's own target.</summary>
    private RenderTexture? ApplyFilters(RenderTexture image, int count, bool endsInTarget)
    {
        var current = image;
        var components = Object.Components;
        for (var i = 0; i < components.Count && count > 0; i++)
        {
            if (components[i] is not IImageFilter filter || !components[i].IsActiveAndEnabled)
                continue;
            count--;
            var isLast = count == 0 && endsInTarget;
            var next = isLast ? Target : RenderTexture.Rent(image.Width, image.Height);
            BindTarget(next, isLast);
            try
            {
                filter.Filter(current, next);
            }
            catch (Exception error)
            {
                Lifecycle.Report(error, components[i]);
            }
            BindTarget(next, isLast);
            if (current != image)
                RenderTexture.Return(current);
            if (isLast)
                return null;
            current = next!;
        }
        return current;
    }

    private void BindTarget(RenderTexture? target, bool isLast)
    {
        RenderTexture.Bind(target);
        if (isLast)
            Painter.SetViewport(Area);
    }

    private void DrawScene(RenderTexture? image, bool wholeTarget)
    {
        RenderTexture.Bind(image, DepthTarget);
        if (!wholeTarget)
            Painter.SetViewport(Area);
        FrameData.Use(this);
        switch (Clear)
        {
            case ClearMode.Sky or ClearMode.Color: Gpu.Clear(Gpu.AlphaIsGlow ? Background.WithAlpha(0) : Background, depth: true); break;
            case ClearMode.DepthOnly: Gpu.Clear(wholeTarget ? Color.Clear : null, depth: true); break;
        }
        Run(CameraEvent.BeforeOpaque);
        // The sky is drawn after opaque geometry, to save fill rate, and before the first blended material.
        var transparent = queue.FirstAbove(RenderQueues.LastOpaque);
        var firstBlended = replacement != null ? transparent : queue.FirstBlended(transparent);
        Painter.Draw(queue, 0, firstBlended, replacement);
        Mark(DrawPart.Opaque);
        if (Clear == ClearMode.Sky && replacement == null)
            Sky.Draw();
        Mark(DrawPart.Sky);
        Painter.Draw(queue, firstBlended, transparent, replacement);
        Run(CameraEvent.AfterOpaque);
        if (IsOrthographic && image == null)
            DrawAmongWidgets(transparent, queue.Count);
        else
            Painter.Draw(queue, transparent, queue.Count, replacement);
        Run(CameraEvent.AfterTransparent);
        Gpu.SetScissor(null);
        if (image?.Depth is { } depth)
            Shader.Globals.Set(DepthTexture, depth);
        Mark(DrawPart.Transparent);
    }

    private void Run(CameraEvent cameraEvent)
    {
        for (var i = 0; i < commandBuffers.Count; i++)
        {
            if (commandBuffers[i].Moment == cameraEvent)
                commandBuffers[i].List.Run();
        }
    }

    private int CountFilters()
    {
        var count = 0;
        var components = Object.Components;
        for (var i = 0; i < components.Count; i++)
            count += components[i] is IImageFilter && components[i].IsActiveAndEnabled ? 1 : 0;
        return count;
    }

    private void Notify(Action<ICameraListener, Camera> call)
    {
        var components = Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ICameraListener listener || !components[i].IsActiveAndEnabled)
                continue;
            try
            {
                call(listener, this);
            }
            catch (Exception error)
            {
                Lifecycle.Report(error, components[i]);
            }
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
            RenderTexture.Bind(null);
            RenderTexture.TrimPool();
        }
        Camera.SortByDepth();
        RenderWorld.UpdateBounds();
        Lights.Collect();
        // A snapshot, because callbacks may enable and disable cameras.
        Now.Clear();
        for (var i = 0; i < Camera.All.Count; i++)
            Now.Add(Camera.All[i]);
        foreach (var camera in Now)
        {
            if (!camera.IsActiveAndEnabled)
                continue;
            try
            {
                camera.Draw();
            }
            catch (Exception error)
            {
                Lifecycle.Report(error, camera);
            }
        }
        RenderWorld.UpdateVisibility();
        if (Gpu.IsPresent)
            RenderTexture.Bind(null);
    }
}
