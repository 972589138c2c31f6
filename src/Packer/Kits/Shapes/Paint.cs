namespace Packer;

/// <summary>A surface's material values: colour, gloss, and a mark for emissive or team-coloured surfaces.</summary>
public readonly record struct Paint(Color Color, float Shine = 0.25f, float Mark = 0)
{
    /// <summary>The weight of the team colour in trim.</summary>
    public const float CampMark = 0.9f;

    public static implicit operator Paint(string hex) => new(Color.Hex(hex));

    public static Paint Metal(string hex) => new(Color.Hex(hex), 0.75f);
    public static Paint Cloth(string hex) => new(Color.Hex(hex), 0.05f);
    public static Paint Glow(string hex) => new(Color.Hex(hex), 0, 2);

    /// <summary>Trim that turns blue or red with its owner's camp.</summary>
    public static Paint Camp(string hex) => new(Color.Hex(hex), 0.3f, CampMark);

    public Paint Dark(float by = 0.7f) => this with { Color = (Color * by).WithAlpha(1) };
}
