using Vyr.Content;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The assistant's button: every half minute it plays an animation and shows a tip.</summary>
public sealed class GameHelperBtnCtr : Component
{
    private const string Moving = "animation";

    /// <summary>Of a tip in its bubble: left and right together, and above and below.</summary>
    private static readonly Vector2 Margins = new(30, 20);

    public int effectid = 1017;
    public int time = 30, showTime = 10;
    public Sprite tipsBg = null!;
    public Label tipsLab = null!;

    /// <summary>The assistant's animated figure.</summary>
    public Animator? gamehelperskeleton;
    [NotAuthored] public ParticleSystem? effectObj;

    // The language may have changed while the lobby was out of sight.
    protected override void WhenEnabled() => CloseTips();

    protected override void WhenStarted()
    {
        if (UiModelEffectCfgMgr.instance.GetConfig(effectid) is not { } row)
            return;
        if (PrefabHelper.GetPrefabNameByPerformanceId(row.PerformanceId) is not { Length: > 0 } name)
            return;
        if (Asset.Instantiate("UIs/Effects/" + name, Object) is not { } effect)
            return;
        effectObj = effect.GetInChildren<ParticleSystem>(includeInactive: true);
        effectObj?.Stop();
        CallEvery(time, time, PlayEffect);
    }

    public void PlayEffect()
    {
        if (!effectObj.IsAlive())
            return;
        if (effectObj.IsPlaying)
            effectObj.Stop();
        effectObj.Object.SetActive(true);
        gamehelperskeleton.OrNull()?.Play(Moving);
        effectObj.Play();
        CallLater(1, ShowTips);
    }

    public void ShowTips()
    {
        var count = GameHelperWordCfgMgr.instance.ItemTable.Count;
        if (GameHelperWordCfgMgr.instance.GetConfig(Rand.Range(1, count + 1)) is not { } tip)
            return;
        tipsLab.Text = tip.Word;
        tipsBg.Size = tipsLab.PrintedSize + Margins;
        tipsBg.Object.SetActive(true);
        CallLater(showTime, CloseTips);
    }

    public void CloseTips() => tipsBg.Object.SetActive(false);
}
