using SkiaSharp;

namespace Packer.Art;

/// <summary>A white icon, with all the sprite names under which the game uses it.</summary>
internal sealed record Sign(string Names, Action<Pen> Draw)
{
    public static readonly Sign[] All =
        [.. HeroSkills.All, .. CommonSkills.All, .. Talents.All, .. InterfaceSigns.All, .. BattleSigns.All, .. Relations.All];

    public static Sign Find(string name) =>
        Array.Find(All, sign => sign.Names.Split(' ').Contains(name)) ?? throw new ArgumentException($"there is no sign '{name}'");

    /// <summary>Draws the icon over another image, centred on a point.</summary>
    public void Stamp(SKCanvas canvas, float x, float y, float size, Color color)
    {
        canvas.Save();
        canvas.Translate(x - size / 2, y - size / 2);
        canvas.Scale(size / Pen.Size);
        canvas.SaveLayer();
        Draw(new(canvas) { Color = color });
        canvas.Restore();
        canvas.Restore();
    }

    public static void AddTo(AtlasPainter painter)
    {
        foreach (var sign in All)
            painter.Add(sign.Names, (int)Pen.Size, (int)Pen.Size, canvas => sign.Draw(new(canvas)));
    }
}
