namespace Vyr.Ui;

/// <summary>An input field that shows emojis while the player types. Scripts append them.</summary>
public sealed class SymbolInput : InputField
{
    private TextAlign align;

    /// <summary>Shows the text; by default the one on the child "Label".</summary>
    public SymbolLabel? newLabel { get; set; }

    public string value { get => Value; set => Value = value; }
    public string text { get => Value; set => Value = value; }
    public string defaultText { get => Hint; set => Hint = value; }
    public bool isSelected { get => IsSelected; set => IsSelected = value; }
    public bool selected { get => IsSelected; set => IsSelected = value; }

    // For scripts the caret is always at the end, wherever the player has put it.
    public int cursorPosition { get => Value.Length; set { } }
    public int selectionStart { get => Value.Length; set { } }
    public int selectionEnd { get => Value.Length; set { } }

    protected override void WhenCreated()
    {
        newLabel ??= Object.FindDeep("Label")?.Get<SymbolLabel>();
        if (newLabel.IsAlive())
        {
            Label = newLabel.labelText;
            align = Label.Align;
        }
        base.WhenCreated();
    }

    protected override void WhenStarted()
    {
        if (Next.OrNull() is { } next)
        {
            Object.GetOrAdd<KeyNavigation>().Down = next;
            Next = null;
        }
        if (Value.Contains("\\n"))
            Value = Value.Replace("\\n", "\n");
    }

    /// <summary>Appends all or nothing, so that the length limit never cuts an emoji's code.</summary>
    public void Append(string _value)
    {
        if (CharacterLimit <= 0 || Value.Length + _value.Length <= CharacterLimit)
            Value += _value;
    }

    public string Validate(string val) => Accept(val);
    public char Validate(string text, int pos, char ch) => Enabled ? CheckOne(text, pos, ch) : ch;

    // The selection and the text around it

    public string GetLeftText() => Value[..Math.Min(SelectionStart, SelectionEnd)];
    public string GetRightText() => Value[Math.Max(SelectionStart, SelectionEnd)..];
    public string GetSelection() => Selection;
    public int GetCharUnderMouse() => CharacterUnderFinger() ?? 0;

    // For scripts that drive the field themselves

    public void Init() => UpdateLabel();
    public void ExecuteOnChange() => Raise(Changed);
    public void OnSelectEvent() => OnSelect(true);
    public void OnDeselectEvent() => OnSelect(false);
    public void SetPivotToLeft() => Align(TextAlign.Left);
    public void SetPivotToRight() => Align(TextAlign.Right);
    public void RestoreLabelPivot() => Align(align);

    private void Align(TextAlign side)
    {
        if (Label.IsAlive())
            Label.Align = side;
    }
}
