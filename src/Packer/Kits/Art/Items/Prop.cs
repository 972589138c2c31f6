using SkiaSharp;

namespace Packer.Art;

/// <summary>An item that is modelled only for its icon. It is rendered from the front, rotated to its best side.</summary>
/// <param name="Names">The sprite names that show it.</param>
internal sealed record Prop(string Names, Vector3 Turn, Action<Sculpt> Build)
{
    public const int Size = 72;

    public static readonly Prop[] All = [.. GunParts.All, .. Belongings.All, .. Boxes.All];

    public static Prop Find(string name) =>
        Array.Find(All, prop => prop.Names.Split(' ').Contains(name)) ?? throw new ArgumentException($"there is no thing '{name}'");

    public static void AddTo(AtlasPainter painter) =>
        painter.AddShots(Size, Size, All.Select(prop => (prop.Names, (Paper.Painter)prop.Draw)));

    public void Draw(SKCanvas canvas, int size) => Show(canvas, new Studio().Add(Build, Turn), size);

    /// <summary>Renders a studio's contents, scaled to fit.</summary>
    public static void Show(SKCanvas canvas, Studio studio, int size, float yaw = 0, float pitch = 0)
    {
        var room = studio.Bounds;
        var height = Math.Max(Math.Max(room.Size.X, room.Size.Z * MathF.Abs(MathF.Sin(yaw * Mathx.Deg2Rad))), room.Size.Y) * 1.06f;
        canvas.Show(studio.RenderLit(size, size, new(room.Center, height, yaw, pitch)));
    }
}
