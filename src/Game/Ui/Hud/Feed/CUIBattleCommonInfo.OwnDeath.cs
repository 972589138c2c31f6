using Vyr.Battle;

namespace Vyr.Ui;

// Why the player died: the feed's line about it stands large over the count-down to the revival, and the killer stays marked.
public sealed partial class CUIBattleCommonInfo
{
    /// <summary>How long the line stays when no revival follows, until the view moves on to a team mate.</summary>
    private const float OwnDeathSeconds = 3;

    private SceneObject youDeathObj = null!;
    private UIEmotionLabel ownDeathLine = null!;
    private BattleCharacterBase? ownKiller;
    private float ownDeathSeconds;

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
        ownDeathSeconds = OwnDeathSeconds;
        ownKiller = killer;
    }

    /// <summary>Until the revival.</summary>
    private void HoldOwnDeath(int seconds)
    {
        if (seconds <= 0) ForgetOwnDeath();
        else if (ownDeathSeconds > 0) ownDeathSeconds = seconds;
    }

    private void StepOwnDeath()
    {
        if (ownDeathSeconds <= 0) return;
        // Again in every frame: the fallen hero's sights let go of their target, which was often this enemy.
        ownKiller?.agent.OrNull()?.Highlight(true);
        if ((ownDeathSeconds -= Clock.FrameTime) <= 0) ForgetOwnDeath();
    }

    private void ForgetOwnDeath()
    {
        youDeathObj.SetActive(false);
        ownDeathSeconds = 0;
        ownKiller?.agent.OrNull()?.Highlight(false);
        ownKiller = null;
    }
}
