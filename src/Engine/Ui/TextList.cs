using System.Text;

namespace Engine;

/// <summary>A scrolling log, such as a chat: shows the newest lines that fit its label.</summary>
public sealed class TextList : Component
{
    private readonly List<string> entries = [];
    private int back;

    /// <summary>Null for the label on this object.</summary>
    [Authored] public Label? Label { get; set; }

    /// <summary>Older entries are dropped.</summary>
    [Authored] public int MostEntries { get; set; } = 50;

    public void Add(string text)
    {
        entries.Add(text);
        if (entries.Count > MostEntries)
            entries.RemoveRange(0, entries.Count - MostEntries);
        // Keep the scroll position while the player reads older lines.
        if (back > 0)
            back = Math.Min(back + 1, entries.Count - 1);
        Show();
    }

    public void Clear()
    {
        entries.Clear();
        back = 0;
        Show();
    }

    internal void OnScroll(float notches)
    {
        back = Math.Clamp(back + Math.Sign(notches), 0, Math.Max(entries.Count - 1, 0));
        Show();
    }

    protected internal override void WhenCreated() => Show();

    private void Show()
    {
        if ((Label.OrNull() ?? Object.Get<Label>()) is not { } label)
            return;
        var lines = Math.Max((int)(label.Height / (label.FontSize * Font.LineHeight + label.SpacingY) + 0.1f), 1);
        label.Overflow = TextOverflow.Clamp;
        var last = entries.Count - back;
        var text = new StringBuilder();
        // From the newest up, as long as all lines of an entry fit.
        var measured = new TextLayout(label.Font.OrNull() ?? Font.Default, label.Bold);
        for (var i = last - 1; i >= 0 && lines > 0; i--)
        {
            measured.Set(entries[i], label.HasTags, new(label.FontSize, label.Width, 0, TextOverflow.ResizeHeight, label.SpacingX));
            lines -= measured.Lines.Count;
            if (lines < 0 && i < last - 1)
                break;
            text.Insert(0, entries[i] + (text.Length > 0 ? "\n" : ""));
        }
        label.Text = text.ToString();
    }
}
