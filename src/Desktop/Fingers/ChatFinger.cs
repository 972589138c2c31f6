using Vyr.Controls;
using Vyr.Ui;

namespace Vyr.Desktop;

/// <summary>
/// Opens the battle's chat for its key, and closes it after the line. Both take several taps, each in a frame after the one before has had
/// its effect.
/// </summary>
internal sealed class ChatFinger(Commands commands, Situation situation)
{
    private const string Panel = "TeamInfoTips/TeamInfoSelectListPanel";
    private const string Line = Panel + "/ChatBtnPanel/Keyboard/InputPanel/Input";

    private readonly VirtualFinger finger = new();
    private NextStep next;

    private enum NextStep { None, Select, Close }

    /// <summary>True if this frame's keys are the chat's.</summary>
    public bool Update()
    {
        var wasDown = finger.IsDown;
        finger.Lift();
        if (situation.Hero == null)
            next = NextStep.None;
        else if (next != NextStep.None && !wasDown)
            GoOn();
        else if (!situation.KeysCount)
            WatchTyping();
        else if (commands.WentDown(BattleCommand.Chat) && !wasDown)
            Open();
        else
            return false;
        return true;
    }

    public bool Close() => Tap(Panel);

    private bool Tap(string path) => finger.TryPress(Situation.Find<CUIOperatePanel>(path));

    private void Open()
    {
        if (!Tap(Line) && Tap("TeamInfoTips/TeamInfoBtn"))
            next = NextStep.Select;
    }

    private void GoOn()
    {
        if (next == NextStep.Select)
            Tap(Line);
        else
            Close();
        next = NextStep.None;
    }

    /// <summary>The input field takes the key first: Enter sends the line, Escape drops it.</summary>
    private void WatchTyping()
    {
        if (InputField.Selected == null || InputField.Selected.Object != Situation.Find<CUIOperatePanel>(Line))
            return;
        if (Input.WentDown(Key.Enter) || Input.WentDown(Key.KeypadEnter) || Input.WentDown(Key.Escape))
            next = NextStep.Close;
    }
}
