using Packer.Art;
using SkiaSharp;

namespace Packer.Maps;

/// <summary>
/// Draws a map and what lies around it from above, north up. A dimmed render gives orientation, and lighter shapes mark the obstacles.
/// </summary>
internal static class MapPicture
{
    // All maps lie by the sea, so where there is no ground there is water.
    private static readonly SKColor Water = new(0x3C, 0x8E, 0x9E), Dim = new(0x14, 0x1E, 0x32, 0x80), Outside = Dim.WithAlpha(0x18),
        Low = new(0xB4, 0xC6, 0xE0, 0x48), High = new(0xC8, 0xD8, 0xF0, 0x78), Edge = new(0xF0, 0xF5, 0xFC, 0x90);

    /// <param name="metres">How much of the world it shows, around the origin.</param>
    public static byte[] Draw(IReadOnlyList<MapSolid> solids, IEnumerable<ModelData> models, float pixelsPerMetre, Vector2 metres)
    {
        using var bitmap = new SKBitmap((int)(metres.X * pixelsPerMetre), (int)(metres.Y * pixelsPerMetre));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(Water);
        var studio = new Studio
        {
            StudioLights = new()
            {
                KeyPitch = -24,
                KeyYaw = 20,
                Key = new(0.95f, 0.88f, 0.76f),
                Sky = new(0.36f, 0.42f, 0.52f),
                RimLeft = default,
                RimRight = default,
            },
            Reach = new(metres.X / 2, 30, metres.Y / 2),
        };
        foreach (var model in models)
            studio.Add(new PosedModel(model, Matrix4x4.Identity));
        canvas.Show(studio.RenderLit(bitmap.Width, bitmap.Height, new(Vector3.Zero, metres.Y, 180, 90)));
        canvas.DrawColor(Dim, SKBlendMode.SrcOver);
        canvas.Translate(bitmap.Width / 2f, bitmap.Height / 2f);
        canvas.Scale(pixelsPerMetre, -pixelsPerMetre);
        using var fill = new SKPaint { IsAntialias = true };
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1.2f / pixelsPerMetre, Color = Edge };
        var floor = solids.First(solid => solid.Tag == Site.Ground).Size / 2;
        // Darken the area outside the playable floor.
        canvas.Save();
        canvas.ClipRect(new(-floor.X, -floor.Z, floor.X, floor.Z), SKClipOperation.Difference);
        canvas.DrawColor(Outside, SKBlendMode.SrcOver);
        canvas.Restore();
        foreach (var solid in solids.Where(solid => solid.Layer != Site.NeverHit && solid.Tag != Site.Ground).OrderBy(Top))
        {
            if (Math.Abs(solid.Center.X) > floor.X || Math.Abs(solid.Center.Z) > floor.Z || solid.Size.X >= floor.X * 2)
                continue;
            fill.Color = Top(solid) >= MapRules.TallCoverMin ? High : Low;
            canvas.Save();
            canvas.Translate(solid.Center.X, solid.Center.Z);
            canvas.RotateDegrees(-solid.Euler.Y);
            var area = SKRect.Create(-solid.Size.X / 2, -solid.Size.Z / 2, solid.Size.X, solid.Size.Z);
            canvas.DrawRoundRect(area, 0.15f, 0.15f, fill);
            canvas.DrawRoundRect(area, 0.15f, 0.15f, line);
            canvas.Restore();
        }
        canvas.DrawRect(-floor.X, -floor.Z, floor.X * 2, floor.Z * 2, line);
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    private static float Top(MapSolid solid) => solid.Center.Y + solid.Size.Y / 2;
}
