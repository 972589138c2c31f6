using SkiaSharp;

namespace Showcase.Scenes;

/// <summary>What the interface scenes share: signs drawn by code, and pages from the templates beside them.</summary>
internal static class UiKit
{
    public static UiRoot Open()
    {
        Assets.Add("Icons", Icons().ToAtlas("Icons", Screen.Height / 750f * 2));
        foreach (var file in typeof(UiKit).Assembly.GetManifestResourceNames())
        {
            if (Path.ChangeExtension(file, null) is var path && file.EndsWith(".template"))
                Assets.Add(path, new Template(path, Read(file)));
        }
        UiTheme.Painter.Add("Pip", 13, 8, c => c.DrawCircle(4, 4, 4, Fill()));
        UiTheme.Painter.Add("RingBig", 150, 150, c => c.DrawCircle(75, 75, 73.5f, Stroke(2.6f)));
        return UiRoot.Create(layer: 5);
    }

    public static SceneObject Page(string name, UiRoot root)
    {
        var page = Assets.Find<Template>("Pages/" + name)!.Instantiate(root.Object);
        page.SetLayer(5);
        return page;
    }

    private static string Read(string name)
    {
        using var file = typeof(UiKit).Assembly.GetManifestResourceStream(name)!;
        return new StreamReader(file).ReadToEnd();
    }

    private static AtlasPainter Icons()
    {
        var p = new AtlasPainter();
        Sign("Star", "M12 2 L14.9 8.6 L22 9.3 L16.6 14 L18.2 21 L12 17.3 L5.8 21 L7.4 14 L2 9.3 L9.1 8.6 Z");
        Sign("Shield", "M12 2 L20.5 5 V12 C20.5 17 17 20.5 12 22.5 C7 20.5 3.5 17 3.5 12 V5 Z");
        Sign("Bolt", "M14 1.5 L4.5 13.5 H11 L9.5 22.5 L19.5 9.5 H12.5 Z");
        Sign("Gun", "M1.5 8 H19.5 L22.5 10 V13 H15 L14 14.5 H11.5 L9.5 19 H5.5 L7.5 13.5 H1.5 Z");
        Sign("People", "M8.5 3.5 A4 4 0 1 1 8.49 3.5 Z M1.5 20 C1.5 15 4.5 13 8.5 13 C12.5 13 15.5 15 15.5 20 Z M15.5 4.5 A3.3 3.3 0 0 1 15.5 11 Z M16.5 13.5 C20.5 13.5 22.5 16 22.5 20 H17.5 C17.5 17 17.3 15 16.5 13.5 Z");
        Sign("Fire", "M10.9 1 H13.1 V7 H10.9 Z M10.9 17 H13.1 V23 H10.9 Z M1 10.9 H7 V13.1 H1 Z M17 10.9 H23 V13.1 H17 Z M12 8.7 A3.3 3.3 0 1 1 11.99 8.7 Z");
        Sign("Cross", "M12 1 A1.1 1.1 0 1 1 11.99 1 Z M12 20.8 A1.1 1.1 0 1 1 11.99 20.8 Z M2.1 10.9 A1.1 1.1 0 1 1 2.09 10.9 Z M21.9 10.9 A1.1 1.1 0 1 1 21.89 10.9 Z M12 10.4 A1.6 1.6 0 1 1 11.99 10.4 Z");
        p.Add("Gear", 24, 24, c =>
        {
            for (var i = 0; i < 8; i++)
            {
                c.Save();
                c.RotateDegrees(i * 45, 12, 12);
                c.DrawRect(10, 1.5f, 4, 6, Fill());
                c.Restore();
            }
            c.DrawCircle(12, 12, 6, Stroke(4.4f));
        });
        p.Add("Reload", 24, 24, c =>
        {
            using var arc = SKPath.ParseSvgPathData("M6.6 6.8 A8 8 0 1 0 13 4");
            c.DrawPath(arc, Stroke(2.8f));
            using var head = SKPath.ParseSvgPathData("M2.5 11.5 L4 3 L11 8 Z");
            c.DrawPath(head, Fill());
        });
        return p;

        void Sign(string name, string path) => p.Add(name, 24, 24, c =>
        {
            using var shape = SKPath.ParseSvgPathData(path);
            c.DrawPath(shape, Fill());
        });
    }

    private static SKPaint Fill() => new() { IsAntialias = true, Color = SKColors.White };
    private static SKPaint Stroke(float width) => new() { IsAntialias = true, Color = SKColors.White, Style = SKPaintStyle.Stroke, StrokeWidth = width };
}
