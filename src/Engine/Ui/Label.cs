namespace Engine;

public enum TextAlign
{
    /// <summary>Follows the pivot.</summary>
    Automatic,
    Left,
    Center,
    Right,
}

public enum TextEffect { None, Shadow, Outline }

/// <summary>
/// Shows a text, by default with colour tags (see <see cref="RichText"/>). A size that depends on the text is valid as soon as the text is
/// set.
/// </summary>
public class Label : Widget
{
    private Font? font;
    private TextLayout? layout;
    private bool isLayoutDirty = true;
    private string text = "";
    private bool bold, hasTags = true, ellipsis;
    private float fontSize = 16, spacingX, spacingY;
    private int maxLines, shown = -1;
    private TextOverflow overflow;
    private TextAlign align;
    private TextEffect effect;
    private Color effectColor = new(0, 0, 0, 0.7f);
    private Vector2 effectDistance = Vector2.One;

    [Authored] public string Text { get => text; set => Set(ref text, value ?? ""); }

    /// <summary>Null for the default font.</summary>
    [Authored]
    public Font? Font
    {
        get => font;
        set
        {
            if (font == value)
                return;
            layout = null;
            Set(ref font, value);
        }
    }

    [Authored] public float FontSize { get => fontSize; set => Set(ref fontSize, value); }

    [Authored]
    public bool Bold
    {
        get => bold;
        set
        {
            if (bold == value)
                return;
            layout = null;
            Set(ref bold, value);
        }
    }

    /// <summary>False shows the text literally, without parsing colour tags.</summary>
    [Authored] public bool HasTags { get => hasTags; set => Set(ref hasTags, value); }
    [Authored] public TextOverflow Overflow { get => overflow; set => Set(ref overflow, value); }
    [Authored] public bool Ellipsis { get => ellipsis; set => Set(ref ellipsis, value); }
    [Authored] public TextAlign Align { get => align; set => Set(ref align, value); }

    /// <summary>0 for no limit.</summary>
    [Authored] public int MaxLines { get => maxLines; set => Set(ref maxLines, value); }
    [Authored] public float SpacingX { get => spacingX; set => Set(ref spacingX, value); }
    [Authored] public float SpacingY { get => spacingY; set => Set(ref spacingY, value); }
    [Authored] public TextEffect Effect { get => effect; set => Set(ref effect, value); }
    [Authored] public Color EffectColor { get => effectColor; set => Set(ref effectColor, value); }

    /// <summary>A shadow's offset, right and down; or in x, an outline's thickness.</summary>
    [Authored] public Vector2 EffectDistance { get => effectDistance; set => Set(ref effectDistance, value); }

    /// <summary>The number of visible characters, for a typewriter effect; −1 for all.</summary>
    public int ShownCharacters
    {
        get => shown;
        set
        {
            if (shown == value)
                return;
            shown = value;
            Rebuild();
        }
    }

    /// <summary>The text without tags, to which all character indices refer.</summary>
    public string PlainText => Layout.Text;

    /// <summary>The plain text with a line feed at every wrap.</summary>
    public string WrappedText
    {
        get
        {
            var layout = Layout;
            var end = layout.Text.Length;
            return string.Join('\n', layout.Lines.Select(line => layout.Text[Math.Min(line.Start, end)..Math.Min(line.End, end)]));
        }
    }

    public int LineCount => Layout.Lines.Count;

    /// <summary>The size of the laid-out text, in units.</summary>
    public Vector2 PrintedSize => new(Layout.Width, Layout.Height);

    /// <summary>The font size after shrinking.</summary>
    public float FinalFontSize => Layout.Size;

    public bool IsCut => Layout.IsCut;

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        isLayoutDirty = true;
        Rebuild();
        if (overflow >= TextOverflow.Free)
            UiLayout.Invalidate();
    }

    internal TextLayout Layout
    {
        get
        {
            if (isLayoutDirty || layout == null)
                Arrange();
            return layout!;
        }
    }

    private void Arrange()
    {
        isLayoutDirty = false;
        var font = this.font.OrNull() ?? Font.Default;
        layout ??= new(font, bold);
        var own = Size;
        var alignment = align switch { TextAlign.Automatic => Pivot.Normalized().X, TextAlign.Left => 0, TextAlign.Center => 0.5f, _ => 1 };
        layout.Set(text, hasTags, new(fontSize, own.X, own.Y, overflow, spacingX, spacingY, maxLines, ellipsis, alignment));
        if (overflow == TextOverflow.Free)
            base.SetSize((int)MathF.Ceiling(layout.Width), (int)MathF.Ceiling(layout.Height));
        else if (overflow == TextOverflow.ResizeHeight)
            base.SetSize((int)own.X, (int)MathF.Ceiling(layout.Height));
    }

    private protected override void Measure()
    {
        if (isLayoutDirty && overflow >= TextOverflow.Free)
            Arrange();
    }

    private protected override void SetSize(int width, int height)
    {
        base.SetSize(width, height);
        isLayoutDirty = true;
    }

    // Character positions

    /// <summary>The upper left corner of the text block in the label's space.</summary>
    private Vector2 Origin
    {
        get
        {
            var box = LocalRect;
            var height = Layout.Height;
            return new(box.X, box.Top - (box.Height - height) * (1 - Pivot.Normalized().Y));
        }
    }

    /// <summary>
    /// The upper left corner of a character, or of the end of the text, in the label's space. Those of one line have the same y.
    /// </summary>
    public Vector2 PositionOf(int character) => Origin + Layout.PositionOf(character);

    /// <summary>A character's quad in the geometry of <see cref="Widget.Built"/>. Spaces have no quad, and a symbol has one.</summary>
    public int QuadIndexOf(int character) => Layout.DrawnBefore(character);

    public int LineOf(int character) => Layout.LineOf(character);
    internal (int Start, int End) LineRange(int line) => (Layout.Lines[line].Start, Layout.Lines[line].End);
    internal float LineRight(int line) => Origin.X + Layout.Lines[line].X + Layout.Lines[line].Width;
    public float LineHeight => Layout.LineHeight;

    /// <summary>The character boundary that is nearest to a point in the label's space.</summary>
    public int IndexAt(Vector2 point) => Layout.IndexAt(point - Origin);

    /// <summary>The first character from which the rest of a one-line text fits the label's width.</summary>
    public int FirstThatFits(string text)
    {
        var layout = new TextLayout(font.OrNull() ?? Font.Default, bold);
        layout.Set(text, false, new(fontSize, 0, 0, TextOverflow.Free, spacingX));
        return layout.FirstThatFits(Width);
    }

    // Drawing

    internal override Texture Texture => GlyphAtlas.Texture;
    internal override Texture? SecondTexture => font.OrNull()?.Atlas?.Texture;
    internal override bool SnapsToPixels => true;

    private protected override void Build(UiGeometry geometry, uint color)
    {
        Pen.Shared.Begin(this, geometry, color);
        Layout.Place(Pen.Shared, static (pen, glyph, at) => pen.Add(glyph, at));
    }

    /// <summary>Snaps glyphs to the pixel grid. The panel snaps the label as a whole.</summary>
    private sealed class Pen
    {
        public static readonly Pen Shared = new();

        private Label label = null!;
        private UiGeometry geometry = null!;
        private float unit;
        private Vector2 origin;
        private uint effect, own, color;
        private int span;

        public void Begin(Label label, UiGeometry geometry, uint color)
        {
            this.label = label;
            this.geometry = geometry;
            own = color;
            this.color = color;
            span = 0;
            unit = UiRoot.PixelSizeAt(label.Object);
            origin = label.Origin;
            effect = label.effectColor.WithAlpha(label.effectColor.A * (color >> 24) / 255f).ToRgba8();
        }

        public void Add(Glyph glyph, Vector2 at)
        {
            if (label.shown >= 0 && glyph.Start >= label.shown)
                return;
            var spans = label.layout!.Spans;
            for (; span < spans.Count && spans[span].Start <= glyph.Start; span++)
                color = spans[span].Color is { } own ? own.ToRgba8() & 0xFFFFFF | WithAlpha(own.A) : this.own;
            at += origin;
            var size = label.layout.Size;
            if (glyph.Face == Glyph.Symbol)
            {
                AddSymbol(glyph, at, size);
                return;
            }
            if (label.effect == TextEffect.Shadow)
                AddLetter(glyph, at + new Vector2(label.effectDistance.X, -label.effectDistance.Y), size, effect, 0, under: true);
            else if (label.effect == TextEffect.Outline)
                AddLetter(glyph, at, size, effect, label.effectDistance.X, under: true);
            AddLetter(glyph, at, size, color, 0, under: false);
        }

        private uint WithAlpha(float alpha) => (uint)((own >> 24) * alpha + 0.5f) << 24;

        private void AddLetter(in Glyph glyph, Vector2 at, float size, uint color, float outline, bool under)
        {
            // Quarter-pixel positions keep the spacing even; baselines stay on whole pixels.
            var quarters = MathF.Round(at.X / unit * 4);
            var x = MathF.Floor(quarters / 4);
            var y = MathF.Round(at.Y / unit);
            var entry = GlyphAtlas.Get(label.bold, glyph.Face, glyph.Id, size / unit, (int)(quarters - x * 4), outline / unit);
            const float w = GlyphAtlas.Width, h = GlyphAtlas.Height;
            geometry.Add(
                new((x + entry.Left) * unit, (y + entry.Bottom) * unit, entry.Width * unit, entry.Height * unit),
                new(entry.X / w, 1 - (entry.Y + entry.Height) / h, entry.Width / w, entry.Height / h), color, 0, under);
        }

        private void AddSymbol(in Glyph glyph, Vector2 at, float size)
        {
            var font = label.font!;
            if (font.Atlas?.Find(font.Symbols[glyph.Id].Sprite) is not { } sprite)
                return;
            var height = font.SymbolSize * size;
            var bottom = at.Y + (size - height - size * Font.Descent) / 2;
            geometry.Add(new(at.X, bottom, glyph.Advance * size, height), sprite.Uv, own, 1);
        }
    }
}
