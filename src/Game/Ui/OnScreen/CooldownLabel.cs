namespace Vyr.Ui;

/// <summary>Counts the seconds down on a skill button's cover. The text changes once a second, not every frame.</summary>
internal sealed class CooldownLabel : Component
{
    public SkillBtnItemRender button = null!;

    private int shownSeconds = -1;

    protected override void AfterFrame()
    {
        var seconds = (button.TimeLeftMs + 999) / 1000;
        if (seconds == shownSeconds)
            return;
        shownSeconds = seconds;
        Get<Label>()!.Text = seconds > 0 ? $"{seconds}" : "";
    }
}
