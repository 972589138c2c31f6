using Vyr.Battle.Actors;

namespace Vyr.Ui;

// Why the player died: the feed's line about it stands large over the count-down to the respawn, and the killer stays marked.
public sealed partial class CUIBattleCommonInfo
{
    /// <summary>How long the line stays when no respawn follows, until the view moves on to a team mate.</summary>
    private const float OwnDeathSeconds = 3;

    /// <summary>Until then the fallen hero's own sights may still let go of the enemy they were on.</summary>
    private const float KillerMarkDelay = 0.2f;

    /// <summary>The ground fades to both sides of the line, and covers no more of the killer than it must.</summary>
    private const int OwnDeathMargin = 150;

    private SceneObject youDeathObj = null!;
    private UIEmotionLabel ownDeathLine = null!;
    private BattleCharacterBase? ownKiller;
    private float ownDeathSeconds, secondsSinceOwnDeath;
    private bool isKillerMarked;

    private void FindDeathWidgets()
    {
        youDeathObj = Child("DeathWord");
        ownDeathLine = Child<UIEmotionLabel>("DeathWord/Line");
        Translate("DeathWord/DeathWordTxt", "CUIBattleInfo_YouDeathStr");
    }

    private void ShowOwnDeath(string line, BattleCharacterBase? killer)
    {
        ForgetOwnDeath();
        youDeathObj.SetActive(true);
        ownDeathLine.Text = line;
        ownDeathLine.ShowEmotionLabel();
        Child<Sprite>("DeathWord/Ground").Width = ownDeathLine.Width + OwnDeathMargin;
        ownDeathSeconds = OwnDeathSeconds;
        secondsSinceOwnDeath = 0;
        ownKiller = killer;
    }

    /// <summary>Until the respawn.</summary>
    private void HoldOwnDeath(int seconds)
    {
        if (seconds <= 0)
            ForgetOwnDeath();
        else if (ownDeathSeconds > 0)
            ownDeathSeconds = seconds;
    }

    private void StepOwnDeath()
    {
        if (ownDeathSeconds <= 0)
            return;
        secondsSinceOwnDeath += Clock.FrameTime;
        // One who has hidden is not given away.
        MarkKiller(secondsSinceOwnDeath > KillerMarkDelay && Agent.IsValidTarget(ownKiller?.agent));
        if ((ownDeathSeconds -= Clock.FrameTime) <= 0)
            ForgetOwnDeath();
    }

    private void ForgetOwnDeath()
    {
        youDeathObj.SetActive(false);
        ownDeathSeconds = 0;
        MarkKiller(false);
        ownKiller = null;
    }

    private void MarkKiller(bool on)
    {
        if (on == isKillerMarked)
            return;
        isKillerMarked = on;
        ownKiller?.agent.OrNull()?.Highlight(on);
        ownKiller?.agent.OrNull()?.SetTargetIndicator(on);
    }
}
