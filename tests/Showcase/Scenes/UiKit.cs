using SkiaSharp;

namespace Showcase.Scenes;

/// <summary>What the interface scenes share: the pages from the templates beside them, and signs that only they need.</summary>
internal static class UiKit
{
    private const int Layer = 5;

    /// <summary>Makes the templates beside the scenes findable as "Pages/Name".</summary>
    public static void AddPages()
    {
        foreach (var file in typeof(UiKit).Assembly.GetManifestResourceNames().Where(name => name.EndsWith(".template")))
        {
            using var stream = typeof(UiKit).Assembly.GetManifestResourceStream(file)!;
            var path = Path.ChangeExtension(file, null);
            Assets.Add(path, new Template(path, new StreamReader(stream).ReadToEnd()));
        }
    }

    public static UiRoot Open()
    {
        AddPages();
        Sign("Gun", "M1.5 8 H19.5 L22.5 10 V13 H15 L14 14.5 H11.5 L9.5 19 H5.5 L7.5 13.5 H1.5 Z");
        Sign("Cross", "M12 1 A1.1 1.1 0 1 1 11.99 1 Z M12 20.8 A1.1 1.1 0 1 1 11.99 20.8 Z M2.1 10.9 A1.1 1.1 0 1 1 2.09 10.9 Z M21.9 "
            + "10.9 A1.1 1.1 0 1 1 21.89 10.9 Z M12 10.4 A1.6 1.6 0 1 1 11.99 10.4 Z");
        return UiRoot.Create(layer: Layer);
    }

    public static SceneObject Page(string name, UiRoot root) => Assets.Find<Template>("Pages/" + name)!.Instantiate(root.Object);

    private static void Sign(string name, string path) => UiTheme.Painter.Add(name, 48, 48, c =>
    {
        using var shape = SKPath.ParseSvgPathData(path);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        c.Scale(2);
        c.DrawPath(shape, paint);
    });
}
