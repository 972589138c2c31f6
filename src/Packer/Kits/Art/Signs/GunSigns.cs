using SkiaSharp;

namespace Packer.Art;

/// <summary>White side views of the guns, rendered from their models.</summary>
internal static class GunSigns
{
    private const int Width = 96, Height = 40;

    private static readonly (int Id, string Model)[] All =
    [
        (113011, "rifle_rail"), (113012, "rifle_pulse"), (113021, "mg_anchor"),
        (113022, "smg_spark"), (113023, "pistol_comet"), (113024, "smg_whisper"),
        (113025, "smg_fang"), (113026, "cannon_atlas"), (113031, "sniper_long"),
        (113032, "sniper_owl"), (113041, "shotgun_breaker"), (113042, "shotgun_rivet"),
        (113051, "flame_ember"), (113061, "crossbow_reef"), (113071, "arc_lantern"), (113081, "launcher_burr"), (113091, "funnel_wasp"),
    ];

    public static void AddTo(AtlasPainter painter) =>
        painter.AddShots(
            Width, Height, All.Select(gun => ($"{gun.Id} Gun_{gun.Id}", (Paper.Painter)((canvas, size) => Draw(canvas, gun.Model, size)))));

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
