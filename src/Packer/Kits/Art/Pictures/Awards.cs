using SkiaSharp;

namespace Packer;

/// <summary>What a battle brings, on the page of its result, and the mark of who left early.</summary>
internal static class Awards
{
    private const int Size = 128;

    public static byte[] Paint(int kind) => Paper.Clear(Size, Size, canvas =>
    {
        switch (kind)
        {
            case 103:
                Portraits.Round(canvas, Sitter.Find("nova"), Size, 1.5f);
                break;
            case 104:
                Prop.Find("Award_skin").Draw(canvas, Size);
                break;
            case 105:
                Prop.Show(canvas, new Studio().Add("rifle_pulse"), Size, 62, 14);
                break;
            default:
                Prop.Find($"Award_{kind}").Draw(canvas, Size);
                break;
        }
    });

    public static byte[] Deserter() => Paper.Clear(Size, Size, canvas =>
    {
        canvas.Scale(Size / Pen.Size);
        new Pen(canvas) { Color = Color.Hex("3A1416") }.Disc(24, 24, 22);
        new Pen(canvas) { Color = Color.Hex("FF5A5A") }.Ring(24, 24, 20.5f, 3);
        canvas.Translate(8.5f, 8.5f);
        canvas.Scale(0.65f);
        Sign.Find("Exit").Draw(new(canvas) { Color = Color.Hex("FFD0CC") });
    });
}
