namespace Engine;

// Display: the visible part of the text, the caret and the selection.
public partial class InputField
{
    private readonly List<Sprite> marks = [];
    private Sprite? caret;
    private float nextBlink;
    private int firstShown;

    public virtual void UpdateLabel()
    {
        MakeReady();
        if (!isReady || !Label.IsAlive())
            return;
        var label = Label;
        var shown = value;
        var caret = SelectionEnd;
        if (IsSelected && composition != "")
        {
            shown = shown.Insert(caret, composition);
            caret += composition.Length;
        }
        if (IsPassword)
            shown = new string('*', shown.Length);
        // The hint stays while the field is focused and empty, since a page may open with the focus here.
        var isEmpty = shown == "";
        label.Color = isEmpty ? hintColor : textColor;
        if (isEmpty)
            shown = hint;
        firstShown = IsMultiLine || !IsSelected || isEmpty ? 0 : FirstToShow(label, shown, caret);
        ShowText(shown[firstShown..]);
        ShowCaret(label, caret);
    }

    /// <summary>Writes the visible part of the text to the label.</summary>
    protected virtual void ShowText(string text) => Label!.Text = text;

    // Scrolls only as far as is needed to keep the caret in view.
    private int FirstToShow(Label label, string shown, int caret)
    {
        var whole = label.FirstThatFits(shown);
        if (whole == 0)
            return 0;
        var first = Math.Min(Math.Min(firstShown, whole), caret);
        return Math.Max(first, label.FirstThatFits(shown[..caret]));
    }

    private void ShowCaret(Label label, int caret)
    {
        if (!IsSelected)
        {
            Cleanup();
            return;
        }
        if (!this.caret.IsAlive())
            this.caret = AddMark(label, "Caret", CaretColor);
        this.caret.Object.SetActive(true);
        nextBlink = Clock.RealTime + 0.5f;
        var at = label.PositionOf(caret - firstShown);
        this.caret.Size = new(2, label.LineHeight * 0.84f);
        // Nudge the caret so that it overlaps no glyph: at the start, at the end, or between two.
        var aside = caret == firstShown ? 2 : caret - firstShown == label.PlainText.Length ? 0 : 1;
        this.caret.Object.LocalPosition = new(MathF.Round(at.X) - aside, MathF.Round(at.Y - label.LineHeight * 0.08f), 0);
        if (UiCamera.For(Object.Layer) is { } camera)
            Input.CaretPosition = camera.WorldToScreen(label.Object.ToWorld(new(at.X, at.Y - label.LineHeight, 0)));

        var used = 0;
        if (From < To && composition == "")
        {
            int from = Math.Max(From - firstShown, 0), to = To - firstShown;
            for (var line = label.LineOf(from); line <= label.LineOf(to); line++)
            {
                var (start, end) = label.LineRange(line);
                Vector2 a = label.PositionOf(Math.Max(from, start)), b = label.PositionOf(Math.Min(to, end));
                // The end of a wrapped line has the same index as the start of the next.
                var right = b.Y == a.Y ? b.X : label.LineRight(line);
                if (right <= a.X)
                    continue;
                if (used == marks.Count)
                    marks.Add(AddMark(label, "Selection", SelectionColor));
                var mark = marks[used++];
                mark.Object.SetActive(true);
                mark.Size = new(Math.Min(right, label.LocalRect.Right) - a.X, label.LineHeight);
                mark.Object.LocalPosition = new(a.X, a.Y, 0);
            }
        }
        for (; used < marks.Count; used++)
            marks[used].Object.SetActive(false);
    }

    private static Sprite AddMark(Label label, string name, Color color)
    {
        var mark = new SceneObject(name, label.Object).Add<Sprite>();
        mark.SpriteName = "White";
        mark.Color = color;
        mark.Pivot = Pivot.TopLeft;
        mark.Depth = label.Depth;
        return mark;
    }

    private void Blink()
    {
        if (!caret.IsAlive() || Clock.RealTime < nextBlink)
            return;
        nextBlink = Clock.RealTime + 0.5f;
        caret.Object.SetActive(!caret.Object.ActiveSelf);
    }

    /// <summary>Hides the caret and the selection.</summary>
    public virtual void Cleanup()
    {
        caret.OrNull()?.Object.SetActive(false);
        foreach (var mark in marks)
            mark.Object.SetActive(false);
    }

    protected internal override void WhenDisabled() => Cleanup();
}
