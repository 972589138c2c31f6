using SkiaSharp;

namespace Packer.Art;

/// <summary>White side views of the guns, rendered from their models.</summary>
internal static class GunSigns
{
    private const int Width = 96, Height = 40;

    public static void AddTo(AtlasPainter painter) =>
        painter.AddShots(
            Width, Height, GunModels.Pictured.Where(gun => KitModels.Has(gun.Value))
                .Select(gun => ($"{gun.Key} Gun_{gun.Key}", (Paper.Painter)((canvas, size) => Draw(canvas, gun.Value, size)))));

    private static void Draw(SKCanvas canvas, string model, int size)
    {
        var studio = new Studio().Add(model);
        // Long guns are foreshortened, or they would shrink to a line.
        var length = studio.Bounds.Size.Z;
        studio = new Studio().Add(model, Matrix4x4.CreateScale(1, 1, Math.Min(MathF.Sqrt(0.7f / length), 1)));
        var room = studio.Bounds;
        // A bow shows its arms only from above.
        var isBow = model.StartsWith("crossbow", StringComparison.Ordinal);
        var height = Math.Max(room.Size.Z / (Width - 3) * Height, room.Size.Y * (isBow ? 2.7f : 1.06f));
        canvas.Show(studio.Outline(size, size * Height / Width, new(room.Center, height, 90, isBow ? 40 : 0)));
    }
}
