namespace Vyr;

/// <summary>
/// A text in which words between bars, such as |smile|, appear as pictures. Each picture takes the room of a letter; a word that
/// names none stays as it stands.
/// </summary>
public sealed class SymbolLabel : Component
{
    /// <summary>For letters, if the emoji font's own are not wanted.</summary>
    public Font? font;

    /// <summary>Lists the pictures.</summary>
    public Font? emojiFont;
    public int fontSize = 26, spacingX, spacingY, width = 100, depth, maxLine;
    public TextOverflow overflowMethod = TextOverflow.ResizeHeight;
    public TextAlign alignment;
    public Pivot pivot = Pivot.TopLeft;
    public TextEffect effect;
    public Color effectColor = Color.White, colorTint = Color.White;
    public Vector2 effectDis;

    private Label? label;

    public int height => labelText.Height;

    /// <summary>Letters and pictures are drawn by one label.</summary>
    public Label labelText => label.OrNull() ?? (label = Make());
    public Label labelSymbol => labelText;

    public string text
    {
        get => labelText.Text;
        set => labelText.Text = value;
    }

    protected override void WhenCreated() => _ = labelText;

    private Label Make()
    {
        var made = new SceneObject("textLabel", Object).Add<Label>();
        (made.Font, made.FontSize, made.SpacingX, made.SpacingY) = (emojiFont.OrNull() ?? font, fontSize, spacingX, spacingY);
        (made.Overflow, made.Align, made.Pivot, made.MaxLines) = (overflowMethod, alignment, pivot, maxLine);
        (made.Effect, made.EffectColor, made.EffectDistance) = (effect, effectColor, effectDis);
        (made.Width, made.Depth, made.Color) = (width, depth, colorTint);
        if (overflowMethod == TextOverflow.Clamp) (made.Height, made.Ellipsis) = ((int)MathF.Ceiling(fontSize * Font.LineHeight), true);
        return made;
    }
}
