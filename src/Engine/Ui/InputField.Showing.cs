namespace Engine;

// What the field shows: the part of the text that fits, caret and selection.
public partial class InputField
{
    private readonly List<Sprite> _marks = [];
    private Sprite? _caret;
    private float _nextBlink;
    private int _firstShown;

    /// <summary>The first character that a long one-line text shows.</summary>
    public int FirstShown => _firstShown;

    public virtual void UpdateLabel()
    {
        MakeReady();
        if (!_isReady || !Label.IsAlive())
            return;
        var label = Label;
        var shown = IsPassword ? new string('*', _value.Length) : _value;
        var caret = SelectionEnd;
        if (IsSelected && _composition != "")
        {
            shown = shown.Insert(caret, _composition);
            caret += _composition.Length;
        }
        // The hint stays until something is typed: a page may open with the caret in here.
        var isEmpty = shown == "";
        label.Color = isEmpty ? _hintColor : _textColor;
        if (isEmpty)
            shown = _hint;
        _firstShown = IsMultiLine || !IsSelected || isEmpty ? 0 : FirstToShow(label, shown, caret);
        ShowText(shown[_firstShown..]);
        ShowCaret(label, caret);
    }

    /// <summary>Puts the visible part of the text on the page.</summary>
    protected virtual void ShowText(string text) => Label!.Text = text;

    // The text moves only as far as the caret needs it.
    private int FirstToShow(Label label, string shown, int caret)
    {
        var whole = label.FirstThatFits(shown);
        if (whole == 0)
            return 0;
        var first = Math.Min(Math.Min(_firstShown, whole), caret);
        return Math.Max(first, label.FirstThatFits(shown[..caret]));
    }

    private void ShowCaret(Label label, int caret)
    {
        if (!IsSelected)
        {
            Cleanup();
            return;
        }
        if (!_caret.IsAlive())
            _caret = AddMark(label, "Caret", CaretColor);
        _caret.Object.SetActive(true);
        _nextBlink = Clock.RealTime + 0.5f;
        var at = label.PositionOf(caret - _firstShown);
        _caret.Size = new(2, label.LineHeight * 0.84f);
        // Before the first letter, behind the last one, or between two: it must not stand on any.
        var aside = caret == _firstShown ? 2 : caret - _firstShown == label.PlainText.Length ? 0 : 1;
        _caret.Object.LocalPosition = new(MathF.Round(at.X) - aside, MathF.Round(at.Y - label.LineHeight * 0.08f), 0);
        if (UiCamera.For(Object.Layer) is { } camera)
            Input.CaretPosition = camera.WorldToScreen(label.Object.ToWorld(new(at.X, at.Y - label.LineHeight, 0)));

        var used = 0;
        if (From < To && _composition == "")
        {
            int from = Math.Max(From - _firstShown, 0), to = To - _firstShown;
            for (var line = label.LineOf(from); line <= label.LineOf(to); line++)
            {
                var (start, end) = label.LineRange(line);
                Vector2 a = label.PositionOf(Math.Max(from, start)), b = label.PositionOf(Math.Min(to, end));
                // The end of a wrapped line has the place of the next one's start.
                var right = b.Y == a.Y ? b.X : label.LineRight(line);
                if (right <= a.X)
                    continue;
                if (used == _marks.Count)
                    _marks.Add(AddMark(label, "Selection", SelectionColor));
                var mark = _marks[used++];
                mark.Object.SetActive(true);
                mark.Size = new(Math.Min(right, label.LocalRect.Right) - a.X, label.LineHeight);
                mark.Object.LocalPosition = new(a.X, a.Y, 0);
            }
        }
        for (; used < _marks.Count; used++)
            _marks[used].Object.SetActive(false);
    }

    private static Sprite AddMark(Label label, string name, Color color)
    {
        var mark = new SceneObject(name, label.Object).Add<Sprite>();
        (mark.SpriteName, mark.Color, mark.Pivot, mark.Depth) = ("White", color, Pivot.TopLeft, label.Depth);
        return mark;
    }

    private void Blink()
    {
        if (!_caret.IsAlive() || Clock.RealTime < _nextBlink)
            return;
        _nextBlink = Clock.RealTime + 0.5f;
        _caret.Object.SetActive(!_caret.Object.ActiveSelf);
    }

    /// <summary>Takes caret and selection away.</summary>
    public virtual void Cleanup()
    {
        _caret.OrNull()?.Object.SetActive(false);
        foreach (var mark in _marks)
            mark.Object.SetActive(false);
    }

    protected internal override void WhenDisabled() => Cleanup();
}
