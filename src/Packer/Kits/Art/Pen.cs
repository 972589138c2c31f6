using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Packer.Art;

/// <summary>
/// Draws icons in one style: a 48 by 48 grid, y down, one stroke weight, rounded corners, and a gap around each shape in front. Shapes are
/// SVG paths.
/// </summary>
internal sealed partial class Pen(SKCanvas canvas)
{
    public const float Size = 48, Weight = 4.4f;

    /// <summary>The opacity of secondary shapes.</summary>
    public const float Quiet = 0.5f;

    private const float Gap = 2.2f, Corner = 1.2f;

    public Color Color { get; set; } = Color.White;

    public void Fill(string path, float tone = 1) => Draw(path, 0, tone);

    public void Line(string path, float width = Weight, float tone = 1) => Draw(path, width, tone);

    /// <summary>A shape in front, which cuts a gap into those behind it.</summary>
    public void Front(string path, float tone = 1, float gap = Gap)
    {
        Erase(path, 0, gap);
        Draw(path, 0, tone);
    }

    public void FrontLine(string path, float width = Weight, float tone = 1, float gap = Gap)
    {
        Erase(path, width, gap);
        Draw(path, width, tone);
    }

    public void Cut(string path) => Erase(path, 0, 0);

    public void CutLine(string path, float width = Gap) => Erase(path, width, 0);

    public void Disc(float x, float y, float radius, float tone = 1) => Fill(Circle(x, y, radius), tone);

    public void FrontDisc(float x, float y, float radius, float tone = 1) => Front(Circle(x, y, radius), tone);

    public void CutDisc(float x, float y, float radius) => Cut(Circle(x, y, radius));

    public void Ring(float x, float y, float radius, float width = Weight, float tone = 1) => Line(Circle(x, y, radius), width, tone);

    /// <summary>Draws in a translated, rotated and scaled space.</summary>
    public void At(float x, float y, float degrees, float scale, Action draw)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(degrees);
        canvas.Scale(scale);
        draw();
        canvas.Restore();
    }

    /// <summary>Draws a whole icon scaled down, centred on a point.</summary>
    public void Small(float x, float y, float scale, Action draw) => At(x - Size / 2 * scale, y - Size / 2 * scale, 0, scale, draw);

    /// <summary>Rotates about the grid's centre.</summary>
    public void Turned(float degrees, Action draw)
    {
        canvas.Save();
        canvas.RotateDegrees(degrees, Size / 2, Size / 2);
        draw();
        canvas.Restore();
    }

    /// <summary>Draws twice: as written, and mirrored about the centre line.</summary>
    public void BothSides(Action draw)
    {
        draw();
        canvas.Save();
        canvas.Translate(Size, 0);
        canvas.Scale(-1, 1);
        draw();
        canvas.Restore();
    }

    public static string Circle(float x, float y, float r) =>
        string.Create(CultureInfo.InvariantCulture, $"M{x - r} {y} a{r} {r} 0 1 1 {r * 2} 0 a{r} {r} 0 1 1 {-r * 2} 0 Z");

    /// <summary>A star: its vertices alternate between two radii.</summary>
    public static string Star(int points, float x, float y, float outer, float inner, float turn = 0)
    {
        var path = new StringBuilder();
        for (var i = 0; i < points * 2; i++)
        {
            var (sin, cos) = MathF.SinCos((turn + i * 180f / points) * Mathx.Deg2Rad);
            var radius = i % 2 == 0 ? outer : inner;
            path.Append(CultureInfo.InvariantCulture, $"{(i == 0 ? 'M' : 'L')}{x + sin * radius:0.##} {y - cos * radius:0.##} ");
        }
        return path.Append('Z').ToString();
    }

    private void Draw(string path, float width, float tone)
    {
        using var shape = Outline(path, width, 0);
        using var paint = new SKPaint { IsAntialias = true, Color = UiTheme.ToSkia(Color, tone) };
        canvas.DrawPath(shape, paint);
    }

    private void Erase(string path, float width, float margin)
    {
        using var shape = Outline(path, width, margin);
        using var paint = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.DstOut };
        canvas.DrawPath(shape, paint);
    }

    /// <summary>The outline of a stroked path, or without a width the filled shape with slightly rounded corners.</summary>
    private static SKPath Outline(string path, float width, float margin)
    {
        using var line = SKPath.ParseSvgPathData(path) ?? throw new FormatException($"'{path}' is no path");
        using var paint = new SKPaint { Style = SKPaintStyle.Stroke, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
        paint.StrokeWidth = (width > 0 ? width : Corner) + margin * 2;
        var rim = paint.GetFillPath(line)!;
        if (width > 0)
            return rim;
        using (rim)
            return line.Op(rim, SKPathOp.Union)!;
    }
}
