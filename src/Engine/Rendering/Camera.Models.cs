namespace Engine;

// 3D models in the UI. Widgets need no anti-aliasing but models do, so each run of models is rendered offscreen, anti-aliased, and
// composited between the widgets.
public sealed partial class Camera
{
    private void DrawAmongWidgets(int from, int to)
    {
        while (from < to)
        {
            var isModel = queue[from].Material.Shader.IsLit;
            var end = from + 1;
            while (end < to && queue[end].Material.Shader.IsLit == isModel)
                end++;
            if (!isModel)
                Painter.Draw(queue, from, end, replacement);
            else if (ScreenBoundsOf(from, end) is { Width: > 0, Height: > 0 } area)
                DrawModels(from, end, area);
            from = end;
        }
    }

    private void DrawModels(int from, int to, (int X, int Y, int Width, int Height) area)
    {
        var target = RenderTexture.Current;
        var image = RenderTexture.Rent(FullWidth, FullHeight, hasDepth: true, samples: PostProcessing.Samples);
        // The anti-aliasing filter samples slightly outside the area, where a pooled texture holds stale pixels.
        const int margin = 4;
        BindArea(image, (area.X - margin, area.Y - margin, area.Width + 2 * margin, area.Height + 2 * margin));
        Gpu.Clear(Color.Clear, depth: true);
        Painter.Draw(queue, from, to, replacement);
        BindArea(target, area);
        PostProcessing.Draw(image, target, glow: null, isOverlay: true, isAntialiased: false);
        Gpu.SetScissor(null);
        RenderTexture.Return(image);

        void BindArea(RenderTexture? next, (int, int, int, int) part)
        {
            RenderTexture.Bind(next);
            Painter.SetViewport(Area);
            Gpu.SetScissor(part);
        }
    }

    /// <summary>The pixel rectangle that a range of draw items covers, with a margin for anti-aliasing.</summary>
    private (int X, int Y, int Width, int Height) ScreenBoundsOf(int from, int to)
    {
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        for (var i = from; i < to; i++)
        {
            if (queue[i].Owner is not { } owner)
                continue;
            var bounds = owner.WorldBounds;
            for (var corner = 0; corner < 8; corner++)
            {
                var side = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
                var pixel = WorldToScreen(bounds.Center + bounds.Extents * side);
                low = Vector2.Min(low, new(pixel.X, pixel.Y));
                high = Vector2.Max(high, new(pixel.X, pixel.Y));
            }
        }
        int x = Math.Max((int)low.X - 3, 0), y = Math.Max((int)low.Y - 3, 0);
        return (x, y, Math.Min((int)high.X + 4, FullWidth) - x, Math.Min((int)high.Y + 4, FullHeight) - y);
    }
}
