using System.Globalization;

namespace Engine;

// Focus, typed text and the keys that edit it.
public partial class InputField
{
    private int selectedInFrame, readFrame = -1;

    /// <summary>What an IME has not committed yet.</summary>
    private string composition = "";

    protected internal virtual void OnSelect(bool selected)
    {
        composition = "";
        selectedInFrame = Clock.FrameNumber;
        if (selected)
        {
            start = SelectsAllOnFocus ? 0 : value.Length;
            end = value.Length;
        }
        else
        {
            SaveValue();
        }
        UpdateLabel();
    }

    protected internal virtual void OnKey(Key key)
    {
        if (!Enabled || selectedInFrame == Clock.FrameNumber)
            return;
        // Apply the characters typed in this frame before the key.
        ReadTyped();
        switch (key)
        {
            case Key.Enter or Key.KeypadEnter when composition != "":
                break; // The IME uses Enter to commit.
            case Key.Enter or Key.KeypadEnter when IsMultiLine && Input.Control == EnterSubmits:
                Insert("\n");
                break;
            case Key.Enter or Key.KeypadEnter:
                Submit();
                break;
            case Key.Escape:
                IsSelected = false;
                break;
            case Key.Tab when Next is { ActiveInTree: true } && Object.Get<KeyNavigation>() == null:
                UiCamera.Selected = Next;
                break;
        }
    }

    protected internal override void EachFrame()
    {
        if (!IsSelected || selectedInFrame == Clock.FrameNumber)
            return;
        ReadTyped();
        Blink();
    }

    private void ReadTyped()
    {
        if (readFrame == Clock.FrameNumber)
            return;
        readFrame = Clock.FrameNumber;
        if (Input.Typed.Length > 0 && !Input.Control)
            Insert(Input.Typed.ToString());
        if (composition != Input.Composition)
        {
            composition = Input.Composition;
            UpdateLabel();
        }
        if (composition == "")
            ReadEditingKeys();
    }

    private void ReadEditingKeys()
    {
        if (Input.WentDownOrRepeated(Key.Backspace))
            Remove(Input.Control ? WordBefore(SelectionEnd) : Before(SelectionEnd));
        else if (Input.WentDownOrRepeated(Key.Delete))
            Remove(Input.Control ? WordAfter(SelectionEnd) : After(SelectionEnd));
        else if (Input.WentDownOrRepeated(Key.Left))
            MoveCaret(From < To && !Input.Shift ? From : Input.Control ? WordBefore(end) : Before(SelectionEnd));
        else if (Input.WentDownOrRepeated(Key.Right))
            MoveCaret(From < To && !Input.Shift ? To : Input.Control ? WordAfter(end) : After(SelectionEnd));
        else if (Input.WentDownOrRepeated(Key.Home))
            MoveCaret(0);
        else if (Input.WentDownOrRepeated(Key.End))
            MoveCaret(value.Length);
        else if (IsMultiLine && Label.IsAlive() && (Input.WentDownOrRepeated(Key.Up) || Input.WentDownOrRepeated(Key.Down)))
            MoveCaretByLine(Label, up: Input.WentDownOrRepeated(Key.Up));
        if (!Input.Control)
            return;
        if (Input.WentDown(Input.KeyOf('A')))
            Select(0, value.Length);
        else if (Input.WentDownOrRepeated(Input.KeyOf('V')))
            Insert(Input.Clipboard.Replace("\r", ""));
        else if ((Input.WentDown(Input.KeyOf('C')) || Input.WentDown(Input.KeyOf('X'))) && From < To && !IsPassword)
        {
            Input.Clipboard = Selection;
            if (Input.WentDown(Input.KeyOf('X')))
                Remove(SelectionEnd);
        }
    }

    private void MoveCaretByLine(Label label, bool up)
    {
        var toMiddleOfLine = new Vector2(0, label.LineHeight * (up ? 0.5f : -1.5f));
        MoveCaret(label.IndexAt(label.PositionOf(SelectionEnd) + toMiddleOfLine));
    }

    private void MoveCaret(int position)
    {
        end = Math.Clamp(position, 0, value.Length);
        if (!Input.Shift)
            start = end;
        UpdateLabel();
    }

    // Steps by grapheme cluster; an inline symbol counts as one.
    private int After(int position)
    {
        if (position >= value.Length)
            return value.Length;
        var symbolLength = IsPassword ? 0 : Label.OrNull()?.Font.OrNull()?.SymbolLengthAt(value, position) ?? 0;
        return position + (symbolLength > 0 ? symbolLength : StringInfo.GetNextTextElementLength(value.AsSpan(position)));
    }

    private int Before(int position)
    {
        var at = 0;
        for (var next = After(0); next < position; next = After(at))
            at = next;
        return position <= 0 ? 0 : at;
    }

    private int WordBefore(int position)
    {
        position = Math.Min(position, value.Length);
        while (position > 0 && char.IsWhiteSpace(value[position - 1]))
            position--;
        while (position > 0 && !char.IsWhiteSpace(value[position - 1]))
            position--;
        return position;
    }

    private int WordAfter(int position)
    {
        while (position < value.Length && !char.IsWhiteSpace(value[position]))
            position++;
        while (position < value.Length && char.IsWhiteSpace(value[position]))
            position++;
        return position;
    }
}
