using Vyr.Battle.Net;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>One card of the talent choice. A tap plays its effect, and the choice is sent when that has ended.</summary>
public sealed class TalentItem : Component
{
    public Sprite talentIcon = null!;
    public Label talentTitle = null!, talentIntro = null!;
    public SceneObject effect = null!;

    /// <summary>Which of the row's two options the card offers, 1 or 2. Set it before the row.</summary>
    [NotAuthored] public int index;

    private ParticleSystem? effectParticle;
    private bool isPlay;

    public FightHeroGrowVo? ConfigData
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            commitData();
        }
    }

    protected override void WhenStarted()
    {
        UiEvents.Of(Object).Click.Add(SelTalent);
        effectParticle = effect.GetInChildren<ParticleSystem>(includeInactive: true);
    }

    protected override void EachFrame()
    {
        if (!isPlay || effectParticle is { IsStopped: false })
            return;
        isPlay = false;
        RequestSelTalent();
    }

    public void SelTalent(SceneObject go)
    {
        effect.SetActive(true);
        isPlay = true;
    }

    public void RequestSelTalent()
    {
        if (ConfigData == null)
            return;
        RakNetManager.instance.SendServerPackage(new InChoiceGrowAltTalent { expLv = (byte)ConfigData.Level, talentIndex = (byte)index });
    }

    private void commitData()
    {
        var option = index == 1 ? ConfigData?.TalentGrow1 : ConfigData?.TalentGrow2;
        if (!Object.IsAlive() || option?.Split(':') is not [var id, _, ..] || !int.TryParse(id, out var talentId))
            return;
        // A tap on the previous level's card must not choose for this level.
        isPlay = false;
        effect.SetActive(false);
        Object.SetActive(true);
        if (TalentCfgMgr.instance.GetConfig(talentId) is not { } talent)
            return;
        talentIcon.SpriteName = talent.ImgId.ToString();
        talentTitle.Text = talent.Name;
        talentIntro.Text = talent.Intro;
    }
}
