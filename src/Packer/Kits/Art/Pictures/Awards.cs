/*
 * Paints square PNG pictures for awards and titles. Paint picks a portrait, prop or model by
 * number, while Title builds a badge from a row of the Titles table: dark disc, coloured ring,
 * then the sign on top.
 */
namespace Packer.Art;

/// <summary>Awards on the result page.</summary>
internal static class Awards
{
    private const int Size = 128;

    public static byte[] Paint(int kind) => Paper.Clear(Size, Size, canvas =>
    {
        // A kind without its own case needs a prop named "Award_" plus the number, or Prop.Find
        // throws.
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

    /// <summary>The titles that players earn in a battle.</summary>
    private static readonly (string Sign, string Tone)[] Titles =
    [
        ("Exit", "FF5A5A"), // left early
        ("Crown", "FFB826"), // the best of all
        ("Skull", "FF8A3A"), // most take-downs
        ("Bolt", "B98CFF"), // most damage
        ("Heal", "6EE28C"), // most healing
        ("Shield", "57BEFF"), // took most
        ("Friends", "4FD6C8"), // helped most
    ];

    public static int TitleCount => Titles.Length;

    /// <summary>
    /// The id is the row in Titles, from 0 to TitleCount - 1, so reordering the table changes which
    /// badge an id gets.
    /// </summary>
    public static byte[] Title(int id) => Paper.Clear(Size, Size, canvas =>
    {
        var (sign, tone) = Titles[id];
        // From here on, coordinates are on the pen's 48 unit grid, with its centre at 24, 24.
        canvas.Scale(Size / Pen.Size);
        new Pen(canvas) { Color = Color.Lerp(Color.Hex(tone), Color.Hex("0A0E16"), 0.8f) }.Disc(24, 24, 22);
        new Pen(canvas) { Color = Color.Hex(tone) }.Ring(24, 24, 20.5f, 3);
        Sign.Find(sign).Stamp(canvas, 24, 24, 30, Color.Lerp(Color.Hex(tone), Color.White, 0.6f));
    });
}
