using SkiaSharp;

namespace Packer;

/// <summary>The map as players see it in a corner of the screen: 80 by 60 metres from above, north up, drawn from the solids.</summary>
internal static class MapPicture
{
    private const float Width = 80, Depth = 60;

    private static readonly SKColor Outside = new(0x12, 0x1A, 0x2A), Around = new(0x24, 0x30, 0x46), Floor = new(0x36, 0x47, 0x63), Low = new(0x6E, 0x82, 0xA3), High = new(0x8F, 0xA3, 0xC2), Edge = new(0xF0, 0xF5, 0xFC, 0x50);

    public static byte[] Draw(IReadOnlyList<MapSolid> solids, float pixelsPerMetre)
    {
        using var bitmap = new SKBitmap((int)(Width * pixelsPerMetre), (int)(Depth * pixelsPerMetre));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(Outside);
        canvas.Translate(bitmap.Width / 2f, bitmap.Height / 2f);
        canvas.Scale(pixelsPerMetre, -pixelsPerMetre);
        using var fill = new SKPaint { IsAntialias = true };
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1.2f / pixelsPerMetre, Color = Edge };
        // The floor first, then from low to high.
        var floor = solids.First(solid => solid.Tag != "").Size / 2;
        foreach (var solid in solids.Where(solid => solid.Layer != Site.NeverHit).OrderBy(solid => solid.Tag == "" ? Top(solid) : float.MinValue))
        {
            var isFloor = solid.Tag != "";
            var isInside = Math.Abs(solid.Center.X) < floor.X && Math.Abs(solid.Center.Z) < floor.Z;
            fill.Color = isFloor ? Floor : !isInside ? Around : Top(solid) > 2 ? High : Low;
            canvas.Save();
            canvas.Translate(solid.Center.X, solid.Center.Z);
            canvas.RotateDegrees(-solid.Euler.Y);
            var area = SKRect.Create(-solid.Size.X / 2, -solid.Size.Z / 2, solid.Size.X, solid.Size.Z);
            var round = isFloor ? 0 : 0.15f;
            canvas.DrawRoundRect(area, round, round, fill);
            canvas.DrawRoundRect(area, round, round, line);
            canvas.Restore();
        }
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    private static float Top(MapSolid solid) => solid.Center.Y + solid.Size.Y / 2;
}
