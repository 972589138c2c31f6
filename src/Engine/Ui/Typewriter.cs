/*
 * Counts up the label's ShownCharacters at a steady rate and rests after line ends and sentence
 * marks. Restart takes a copy of the plain text, EachFrame advances through it and starts over if
 * the label's text has changed, and Finish shows everything and raises Finished. Enabling the
 * component restarts it only if it isn't in the middle of a text.
 */
namespace Engine;

/// <summary>Reveals the text of the label on its object character by character.</summary>
public sealed class Typewriter : Component
{
    private float shown, rest;
    private string text = "";

    [Authored] public float LettersPerSecond { get; set; } = 30;

    /// <summary>The pause after a line or sentence, in seconds.</summary>
    [Authored] public float Pause { get; set; } = 0.2f;

    public Signal Finished { get; } = new();
    public bool IsTyping { get; private set; }

    /// <summary>Starts again from the first character.</summary>
    public void Restart()
    {
        if (Object.Get<Label>() is not { } label)
            return;
        text = label.PlainText;
        shown = rest = 0;
        label.ShownCharacters = 0;
        // Set before Enabled, so that WhenEnabled doesn't call Restart again.
        IsTyping = true;
        Enabled = true;
    }

    /// <summary>Reveals the whole text immediately.</summary>
    public void Finish()
    {
        if (!IsTyping)
            return;
        IsTyping = false;
        if (Object.Get<Label>() is { } label)
            label.ShownCharacters = -1;
        Finished.Raise();
    }

    protected internal override void WhenEnabled()
    {
        if (!IsTyping)
            Restart();
    }

    protected internal override void EachFrame()
    {
        if (!IsTyping || Object.Get<Label>() is not { } label)
            return;
        if (label.PlainText != text)
            Restart();
        if ((rest -= Clock.RealFrameTime) > 0)
            return;
        var before = (int)shown;
        shown += Clock.RealFrameTime * LettersPerSecond;
        // The bound leaves out the last character, so a final full stop causes no pause before
        // Finish.
        for (var i = before; i < Math.Min((int)shown, text.Length - 1); i++)
        {
            if (text[i] is not ('\n' or '.' or '!' or '?' or '。' or '！' or '？'))
                continue;
            // Cuts the progress back to just after the mark, which also ends the loop: in "Hi.
            // Yes" it stops at 3.
            shown = i + 1;
            rest = Pause;
        }
        if (shown >= text.Length)
            Finish();
        else
            label.ShownCharacters = (int)shown;
    }
}
