namespace Engine;

public enum TextAlign
{
    /// <summary>As the pivot stands.</summary>
    Automatic,
    Left,
    Center,
    Right,
}

public enum TextEffect { None, Shadow, Outline }

/// <summary>
/// Shows a text, by default with colour tags (see <see cref="RichText"/>). Sizes that follow the text are right as soon as it is set.
/// </summary>
public class Label : Widget
{
    private Font? _font;
    private TextLayout? _layout;
    private bool _isOld = true;
    private string _text = "";
    private bool _bold, _hasTags = true, _ellipsis;
    private float _fontSize = 16, _spacingX, _spacingY;
    private int _maxLines, _shown = -1;
    private TextOverflow _overflow;
    private TextAlign _align;
    private TextEffect _effect;
    private Color _effectColor = new(0, 0, 0, 0.7f);
    private Vector2 _effectDistance = Vector2.One;

    [Authored] public string Text { get => _text; set => Set(ref _text, value ?? ""); }

    /// <summary>Null is the interface's own.</summary>
    [Authored] public Font? Font { get => _font; set { if (_font != value) { _layout = null; Set(ref _font, value); } } }
    [Authored] public float FontSize { get => _fontSize; set => Set(ref _fontSize, value); }
    [Authored] public bool Bold { get => _bold; set { if (_bold != value) { _layout = null; Set(ref _bold, value); } } }

    /// <summary>Off where a text is shown exactly as it stands.</summary>
    [Authored] public bool HasTags { get => _hasTags; set => Set(ref _hasTags, value); }
    [Authored] public TextOverflow Overflow { get => _overflow; set => Set(ref _overflow, value); }
    [Authored] public bool Ellipsis { get => _ellipsis; set => Set(ref _ellipsis, value); }
    [Authored] public TextAlign Align { get => _align; set => Set(ref _align, value); }

    /// <summary>0 for no limit.</summary>
    [Authored] public int MaxLines { get => _maxLines; set => Set(ref _maxLines, value); }
    [Authored] public float SpacingX { get => _spacingX; set => Set(ref _spacingX, value); }
    [Authored] public float SpacingY { get => _spacingY; set => Set(ref _spacingY, value); }
    [Authored] public TextEffect Effect { get => _effect; set => Set(ref _effect, value); }
    [Authored] public Color EffectColor { get => _effectColor; set => Set(ref _effectColor, value); }

    /// <summary>Where a shadow falls, right and down; how thick an outline is.</summary>
    [Authored] public Vector2 EffectDistance { get => _effectDistance; set => Set(ref _effectDistance, value); }

    /// <summary>How many characters show, for texts that appear bit by bit; −1 for all.</summary>
    public int ShownCharacters
    {
        get => _shown;
        set
        {
            if (_shown == value)
                return;
            _shown = value;
            Rebuild();
        }
    }

    /// <summary>Without tags. Character indices count in it.</summary>
    public string PlainText => Layout.Text;

    /// <summary>The same with a line break wherever a line ends.</summary>
    public string WrappedText
    {
        get
        {
            var layout = Layout;
            return string.Join('\n', layout.Lines.Select(line => layout.Text[Math.Min(line.Start, layout.Text.Length)..Math.Min(line.End, layout.Text.Length)]));
        }
    }

    public int LineCount => Layout.Lines.Count;

    /// <summary>Of the text alone, in units.</summary>
    public Vector2 PrintedSize => new(Layout.Width, Layout.Height);

    /// <summary>The letters' size after shrinking.</summary>
    public float FinalFontSize => Layout.Size;

    public bool IsCut => Layout.IsCut;

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _isOld = true;
        Rebuild();
        if (_overflow >= TextOverflow.Free)
            UiLayout.Touch();
    }

    internal TextLayout Layout
    {
        get
        {
            if (_isOld || _layout == null)
                Arrange();
            return _layout!;
        }
    }

    private void Arrange()
    {
        _isOld = false;
        var font = _font.OrNull() ?? Font.Default;
        _layout ??= new(font, _bold);
        var own = Size;
        var part = _align switch { TextAlign.Automatic => Pivot.Part().X, TextAlign.Left => 0, TextAlign.Center => 0.5f, _ => 1 };
        _layout.Set(_text, _hasTags, new(_fontSize, own.X, own.Y, _overflow, _spacingX, _spacingY, _maxLines, _ellipsis, part));
        if (_overflow == TextOverflow.Free)
            base.SetSize((int)MathF.Ceiling(_layout.Width), (int)MathF.Ceiling(_layout.Height));
        else if (_overflow == TextOverflow.ResizeHeight)
            base.SetSize((int)own.X, (int)MathF.Ceiling(_layout.Height));
    }

    private protected override void Measure()
    {
        if (_isOld && _overflow >= TextOverflow.Free)
            Arrange();
    }

    private protected override void SetSize(int width, int height)
    {
        base.SetSize(width, height);
        _isOld = true;
    }

    // Characters and their places

    /// <summary>The upper left corner of the text block in the label's space.</summary>
    private Vector2 Origin
    {
        get
        {
            var box = LocalRect;
            var height = Layout.Height;
            return new(box.X, box.Top - (box.Height - height) * (1 - Pivot.Part().Y));
        }
    }

    /// <summary>The upper left corner of a character, or of the end of the text, in the label's space. Those of one line have the same y.</summary>
    public Vector2 PositionOf(int character) => Origin + Layout.PositionOf(character);

    /// <summary>Which of the pieces in <see cref="Widget.Built"/> a character is: spaces have none, a picture is one.</summary>
    public int PieceOf(int character) => Layout.DrawnBefore(character);

    public int LineOf(int character) => Layout.LineOf(character);
    internal (int Start, int End) LineRange(int line) => (Layout.Lines[line].Start, Layout.Lines[line].End);
    internal float LineRight(int line) => Origin.X + Layout.Lines[line].X + Layout.Lines[line].Width;
    public float LineHeight => Layout.LineHeight;

    /// <summary>The character boundary that is nearest to a point in the label's space.</summary>
    public int IndexAt(Vector2 point) => Layout.IndexAt(point - Origin);

    /// <summary>The first character from which the rest of a one-line text fits the label's width.</summary>
    public int FirstThatFits(string text)
    {
        var layout = new TextLayout(_font.OrNull() ?? Font.Default, _bold);
        layout.Set(text, false, new(_fontSize, 0, 0, TextOverflow.Free, _spacingX));
        return layout.FirstThatFits(Width);
    }

    // Drawing

    internal override Texture Texture => GlyphAtlas.Texture;
    internal override Texture? SecondTexture => _font.OrNull()?.Atlas?.Texture;
    internal override bool SnapsToPixels => true;

    private protected override void Build(UiGeometry geometry, uint color)
    {
        Pen.Shared.Begin(this, geometry, color);
        Layout.Place(Pen.Shared, static (pen, glyph, at) => pen.Add(glyph, at));
    }

    /// <summary>Puts glyphs on the grid of the screen's pixels; the label as a whole is put there too.</summary>
    private sealed class Pen
    {
        public static readonly Pen Shared = new();

        private Label _label = null!;
        private UiGeometry _geometry = null!;
        private float _unit;
        private Vector2 _origin;
        private uint _effect, _own, _color;
        private int _span;

        public void Begin(Label label, UiGeometry geometry, uint color)
        {
            (_label, _geometry, _own, _color, _span) = (label, geometry, color, color, 0);
            _unit = UiRoot.PixelSizeAt(label.Object);
            _origin = label.Origin;
            _effect = label._effectColor.WithAlpha(label._effectColor.A * (color >> 24) / 255f).ToRgba8();
        }

        public void Add(Glyph glyph, Vector2 at)
        {
            if (_label._shown >= 0 && glyph.Start >= _label._shown)
                return;
            var spans = _label._layout!.Spans;
            for (; _span < spans.Count && spans[_span].Start <= glyph.Start; _span++)
                _color = spans[_span].Color is { } own ? own.ToRgba8() & 0xFFFFFF | WithAlpha(own.A) : _own;
            at += _origin;
            var size = _label._layout.Size;
            if (glyph.Face == Glyph.Symbol)
            {
                AddSymbol(glyph, at, size);
                return;
            }
            if (_label._effect == TextEffect.Shadow)
                AddLetter(glyph, at + new Vector2(_label._effectDistance.X, -_label._effectDistance.Y), size, _effect, 0, under: true);
            else if (_label._effect == TextEffect.Outline)
                AddLetter(glyph, at, size, _effect, _label._effectDistance.X, under: true);
            AddLetter(glyph, at, size, _color, 0, under: false);
        }

        private uint WithAlpha(float alpha) => (uint)((_own >> 24) * alpha + 0.5f) << 24;

        private void AddLetter(in Glyph glyph, Vector2 at, float size, uint color, float outline, bool under)
        {
            // Quarters of a pixel keep the letters' distances even; baselines stay on whole ones.
            var quarters = MathF.Round(at.X / _unit * 4);
            var x = MathF.Floor(quarters / 4);
            var y = MathF.Round(at.Y / _unit);
            var entry = GlyphAtlas.Get(_label._bold, glyph.Face, glyph.Id, size / _unit, (int)(quarters - x * 4), outline / _unit);
            const float w = GlyphAtlas.Width, h = GlyphAtlas.Height;
            _geometry.Add(
                new((x + entry.Left) * _unit, (y + entry.Bottom) * _unit, entry.Width * _unit, entry.Height * _unit),
                new(entry.X / w, 1 - (entry.Y + entry.Height) / h, entry.Width / w, entry.Height / h), color, 0, under);
        }

        private void AddSymbol(in Glyph glyph, Vector2 at, float size)
        {
            var font = _label._font!;
            if (font.Atlas?.Find(font.Symbols[glyph.Id].Sprite) is { } sprite)
                _geometry.Add(new(at.X, at.Y - size * Font.Descent / 2, glyph.Advance * size, size), sprite.Uv, _own, 1);
        }
    }
}
