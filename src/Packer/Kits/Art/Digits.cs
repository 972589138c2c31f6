using SkiaSharp;

namespace Packer.Art;

/// <summary>The digits of damage and healing numbers: plain "0", critical "_0", healing "__0" and "+", and "red0" for fly texts.</summary>
internal static class Digits
{
    private const int Width = 28, Height = 40;

    public static void AddTo(AtlasPainter painter)
    {
        foreach (var (prefix, top, bottom) in (ReadOnlySpan<(string, string, string)>)[("", "FFFFFF", "DCE6F2"),
            ("_", "FFE27A", "FF9E1E"), ("__", "C9FFD6", "5BD97C"), ("red", "FF9A8C", "F0352B")])
        {
            foreach (var digit in "0123456789")
                Add(prefix + digit, digit, top, bottom);
        }
        Add("+", '+', "C9FFD6", "5BD97C");

        void Add(string name, char letter, string top, string bottom) => painter.Add(name, Width, Height, canvas =>
        {
            const float height = 30;
            using var shape = Lettering.Shape(letter.ToString(), height);
            canvas.Translate((Width - shape.Bounds.Width) / 2 - shape.Bounds.Left, (Height - height) / 2);
            using var rim = new SKPaint
            {
                IsAntialias = true,
                Style = SKPaintStyle.Stroke,
                StrokeWidth = 4.4f,
                StrokeJoin = SKStrokeJoin.Round,
                Color = Paper.Ink("0A0E16", 0.8f),
            };
            canvas.DrawPath(shape, rim);
            using var paint = new SKPaint { IsAntialias = true };
            paint.Shader =
                SKShader.CreateLinearGradient(new(0, 0), new(0, height), [Paper.Ink(top), Paper.Ink(bottom)], SKShaderTileMode.Clamp);
            canvas.DrawPath(shape, paint);
        });
    }
}
