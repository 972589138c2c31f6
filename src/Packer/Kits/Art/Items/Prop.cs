using SkiaSharp;
using Vyr;

namespace Packer;

/// <summary>A thing to own, modelled for its picture: seen from the front, its own turn brings it into the best light.</summary>
/// <param name="Names">All sprites that show it.</param>
internal sealed record Prop(string Names, Vector3 Turn, Action<Sculpt> Build)
{
    public const int Size = 72;

    public static readonly Prop[] All = [.. GunParts.All, .. Belongings.All, .. Boxes.All];

    public static Prop Find(string name) =>
        Array.Find(All, prop => prop.Names.Split(' ').Contains(name)) ?? throw new ArgumentException($"there is no thing '{name}'");

    public static void AddTo(AtlasPainter painter) =>
        painter.AddShots(Size, Size, All.Select(prop => (prop.Names, (Paper.Painter)prop.Draw)));

    public void Draw(SKCanvas canvas, int size) => Show(canvas, new Studio().Add(Build, Turn), size);

    /// <summary>Whatever stands in a studio, as large as it fits.</summary>
    public static void Show(SKCanvas canvas, Studio studio, int size, float yaw = 0, float pitch = 0)
    {
        var room = studio.Bounds;
        var height = Math.Max(Math.Max(room.Size.X, room.Size.Z * MathF.Abs(MathF.Sin(yaw * Mathx.Deg2Rad))), room.Size.Y) * 1.06f;
        canvas.Show(studio.Shoot(size, size, new(room.Center, height, yaw, pitch)));
    }
}
