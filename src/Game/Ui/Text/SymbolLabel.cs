namespace Vyr.Ui;

/// <summary>
/// A label in which codes between bars, such as |smile|, appear as emojis, each centred in the space of one glyph.
/// An unknown code stays as text.
/// </summary>
public sealed class SymbolLabel : Component
{
    /// <summary>The text's font. Symbols that it holds itself keep the size of the letters.</summary>
    public Font? font;

    /// <summary>The font that holds the emojis.</summary>
    public Font? emojiFont;
    public int fontSize = 26, symbolSize = 15, spacingX, spacingY, width = 100, depth, maxLine;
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

    /// <summary>Scales the emojis' quads to their own size after each layout.</summary>
    public void SymbolOffset(Widget widget, UiGeometry geometry)
    {
        if (!emojiFont.IsAlive())
            return;
        var corners = geometry.Vertices;
        var written = labelText.PlainText;
        var scale = symbolSize / (float)fontSize;
        for (var at = 0; at < written.Length; at++)
        {
            if (emojiFont.SymbolLengthAt(written, at) is not (> 0 and var length))
                continue;
            var first = GetIndex(at) * 4;
            at += length - 1;
            if (first + 4 > corners.Length)
                return;
            var picture = corners.Slice(first, 4);
            if (picture[0].Sheet == 0)
                continue;
            var middle = (picture[0].Position + picture[2].Position) / 2;
            foreach (ref var corner in picture)
                corner.Position = middle + (corner.Position - middle) * scale;
        }
    }

    /// <summary>The index of the quad that a character begins; spaces have none.</summary>
    public int GetIndex(int itemIndex) => labelText.QuadIndexOf(itemIndex);

    private Label Make()
    {
        var made = new SceneObject("textLabel", Object).Add<Label>();
        made.Font = Font.Join(emojiFont.OrNull(), font.OrNull());
        made.FontSize = fontSize;
        made.SpacingX = spacingX;
        made.SpacingY = spacingY;
        made.Overflow = overflowMethod;
        made.Align = alignment;
        made.Pivot = pivot;
        made.MaxLines = maxLine;
        made.Effect = effect;
        made.EffectColor = effectColor;
        made.EffectDistance = effectDis;
        made.Width = width;
        made.Depth = depth;
        made.Color = colorTint;
        if (overflowMethod == TextOverflow.Clamp)
        {
            made.Height = (int)MathF.Ceiling(fontSize * Font.LineHeight);
            made.Ellipsis = true;
        }
        made.Built.Add(SymbolOffset);
        return made;
    }
}
