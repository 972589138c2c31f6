using System.Text;

namespace Engine;

/// <summary>
/// A text box with caret, selection, clipboard and IME support. It shows its value in a child label, whose authored text becomes the
/// placeholder.
/// </summary>
public partial class InputField : Component
{
    private string value = "", hint = "";
    private Color hintColor, textColor;
    private bool isReady;
    private int start, end;

    /// <summary>Null for the first label below this object.</summary>
    [Authored] public Label? Label { get; set; }

    /// <summary>0 for no limit.</summary>
    [Authored] public int CharacterLimit { get; set; }
    [Authored] public bool IsPassword { get; set; }
    [Authored] public TextRule Rule { get; set; }
    [Authored] public bool IsMultiLine { get; set; }

    /// <summary>In a multi-line field, Enter submits and Ctrl+Enter inserts a line break. False swaps the two.</summary>
    [Authored] public bool EnterSubmits { get; set; }
    [Authored] public bool SelectsAllOnFocus { get; set; }
    [Authored] public Color ActiveColor { get; set; } = new(0.94f, 0.96f, 0.99f);
    [Authored] public Color CaretColor { get; set; } = new(1, 0.72f, 0.15f);
    [Authored] public Color SelectionColor { get; set; } = new(0.34f, 0.75f, 1, 0.35f);

    /// <summary>Persists the value under this preferences key.</summary>
    [Authored] public string SavedAs { get; set; } = "";

    /// <summary>The Tab target when the object has no <see cref="KeyNavigation"/>.</summary>
    [Authored] public SceneObject? Next { get; set; }

    /// <summary>A custom validator: takes text, position and character, and returns the character to insert or 0 to reject it.</summary>
    public Func<string, int, char, char>? Check { get; set; }

    public Signal<string> Submitted { get; } = new();
    public Signal<string> Changed { get; } = new();

    /// <summary>The field whose signals are being raised.</summary>
    public static InputField? Current { get; private set; }

    /// <summary>The field that has keyboard focus.</summary>
    public static InputField? Selected => UiCamera.Selected?.Get<InputField>();

    public bool IsSelected
    {
        get => UiCamera.Selected == Object;
        set
        {
            if (value)
                UiCamera.Selected = Object;
            else if (IsSelected)
                UiCamera.Selected = null;
        }
    }

    /// <summary>Shown while the field is empty.</summary>
    [Authored]
    public string Hint
    {
        get => hint;
        set
        {
            hint = value ?? "";
            UpdateLabel();
        }
    }

    [Authored]
    public string Value
    {
        get => value;
        set
        {
            value = Accept(value ?? "");
            if (this.value == value)
                return;
            this.value = value;
            start = end = value.Length;
            if (!IsCreated)
                return;
            if (!IsSelected)
                SaveValue();
            Report();
        }
    }

    /// <summary>The insertion point; with a selection, its moving end.</summary>
    public int CaretPosition
    {
        get => Math.Min(end, value.Length);
        set
        {
            start = end = Math.Clamp(value, 0, this.value.Length);
            UpdateLabel();
        }
    }

    public int SelectionStart => Math.Min(start, value.Length);
    public int SelectionEnd => Math.Min(end, value.Length);
    private int From => Math.Min(SelectionStart, SelectionEnd);
    private int To => Math.Max(SelectionStart, SelectionEnd);
    public string Selection => value[From..To];

    public void Select(int start, int end)
    {
        this.start = Math.Clamp(start, 0, value.Length);
        this.end = Math.Clamp(end, 0, value.Length);
        UpdateLabel();
    }

    /// <summary>Filters a text through the validator and the length limit.</summary>
    public string Accept(string text)
    {
        var kept = new StringBuilder(text.Length);
        foreach (var c in text)
        {
            var checkedChar = CheckOne(kept.ToString(), kept.Length, c);
            if (checkedChar != 0)
                kept.Append(checkedChar);
        }
        if (CharacterLimit > 0 && kept.Length > CharacterLimit)
            kept.Length = CharacterLimit;
        // Never cut a surrogate pair in half.
        if (kept.Length > 0 && char.IsHighSurrogate(kept[^1]))
            kept.Length--;
        return kept.ToString();
    }

    protected char CheckOne(string text, int position, char c)
    {
        if (c == '\n' && !IsMultiLine || c < ' ' && c != '\n')
            return '\0';
        return Check?.Invoke(text, position, c) ?? Rule.Check(text, position, c);
    }

    /// <summary>Replaces the selection with typed or pasted text.</summary>
    public virtual void Insert(string text)
    {
        string left = value[..From], right = value[To..];
        var builder = new StringBuilder(left);
        for (var i = 0; i < text.Length; i++)
        {
            var length = char.IsHighSurrogate(text[i]) && i + 1 < text.Length ? 2 : 1;
            if (CharacterLimit > 0 && builder.Length + right.Length + length > CharacterLimit)
                break;
            if (CheckOne(builder.ToString(), builder.Length, text[i]) is not '\0' and var c)
                builder.Append(c).Append(text, i + 1, length - 1);
            i += length - 1;
        }
        start = end = builder.Length;
        value = builder.Append(right).ToString();
        Report();
    }

    /// <summary>Deletes the selection, or else what lies between the caret and a position.</summary>
    private void Remove(int position)
    {
        int from = From, to = To;
        if (from == to)
            (from, to) = (Math.Min(from, position), Math.Max(to, position));
        if (from == to)
            return;
        value = value.Remove(from, to - from);
        start = end = from;
        Report();
    }

    public void Submit()
    {
        if (!Object.ActiveInTree)
            return;
        Raise(Submitted);
        SaveValue();
    }

    private void Report()
    {
        UpdateLabel();
        Raise(Changed);
    }

    protected void Raise(Signal<string> signal)
    {
        var outer = Current;
        Current = this;
        signal.Raise(value);
        Current = outer;
    }

    private void SaveValue()
    {
        // Passwords are never written to the preferences.
        if (SavedAs == "" || IsPassword)
            return;
        if (value == "")
            Preferences.Delete(SavedAs);
        else
            Preferences.Set(SavedAs, value);
    }

    protected internal override void WhenCreated()
    {
        Object.GetOrAdd<TouchArea>().KeepsDrags = true;
        MakeReady();
        if (value == "" && SavedAs != "" && !IsPassword)
            value = Accept(Preferences.GetText(SavedAs));
        UpdateLabel();
    }

    private void MakeReady()
    {
        if (isReady || (Label = Label.OrNull() ?? Object.GetInChildren<Label>(includeInactive: true)) is not { } label)
            return;
        isReady = true;
        if (hint == "")
            hint = label.Text;
        hintColor = label.Color;
        textColor = ActiveColor;
        label.HasTags = false;
        if (!IsMultiLine)
        {
            label.MaxLines = 1;
            label.Overflow = TextOverflow.Clamp;
        }
    }

    // Pointer

    protected internal virtual void OnPress(bool down)
    {
        var hasSelectedAll = SelectsAllOnFocus && selectedInFrame == Clock.FrameNumber;
        if (down && Enabled && !hasSelectedAll && CharacterUnderFinger() is { } index)
            Select(Input.Shift ? start : index, index);
    }

    protected internal virtual void OnDrag(Vector2 delta)
    {
        if (Enabled && CharacterUnderFinger() is { } index)
            Select(start, index);
    }

    protected internal virtual void OnDoubleClick() => Select(WordBefore(SelectionEnd), WordAfter(SelectionEnd));

    protected int? CharacterUnderFinger()
    {
        if (!Label.IsAlive() || value == "" || UiCamera.CurrentTouch is not { Camera: { } camera } touch)
            return null;
        var point = Label.Object.ToLocal(camera.ScreenToWorld(touch.Position));
        return firstShown + Label.IndexAt(new(point.X, point.Y));
    }
}
