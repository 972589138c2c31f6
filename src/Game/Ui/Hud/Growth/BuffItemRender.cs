using System.Text;
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Battle.Skills;
using Vyr.Tables;
using Vyr.Tutorial;

namespace Vyr.Ui;

/// <summary>One icon of the buff strip. While it is pressed, a tip tells what its source does.</summary>
public sealed class BuffItemRender : Component
{
    private const string lvStr = "Main_icon_bufflv";

    /// <summary>The tip's height beyond that of its text.</summary>
    private const int heigtOffSet = 46;

    public Sprite bg = null!;
    public SceneObject tipObj = null!, tipBgObj = null!, tipBorderObj = null!;
    public Label title = null!, titleContent = null!, buffContentLabel = null!;
    public ParticleSystem buffEffect = null!;

    private BuffActiveCtrl.BuffItemData? m_Data;

    public BuffActiveCtrl.BuffItemData data
    {
        set
        {
            m_Data = value;
            commitData();
        }
    }

    public bool isShowEffect => m_Data?.Data
        is SkillData { ConfigData.SkillId: NewbieBasicData.ShieldSkillId or NewbieBasicData.SpeedSkillId };

    protected override void WhenStarted() => UiEvents.Of(Object).Press.Add(ShowBuffStatus);

    // The icon is pooled: a highlight that still waits belongs to the previous source.
    protected override void WhenDisabled()
    {
        CancelCalls();
        tipObj.SetActive(false);
    }

    public void commitData()
    {
        buffEffect.Object.SetActive(false);
        var isLevel = m_Data?.SourceType == BuffSourceType.BattleLevel;
        titleContent.Object.SetActive(isLevel);
        if (isLevel)
        {
            titleContent.Text = $"{BattleDataMgr.instance?.BattleHero?.BattleLevel}";
            Show(lvStr, Language.GetValue("CUIBattleInfo_NowLevel"), ShowLvBuffContent());
        }
        else if (m_Data?.Data is TalentData { ConfigData: { } talentRow } talent)
        {
            Show(talentRow.ImgId.ToString(), talentRow.Name, showSkillEffectContent(talent.SkillEffectList));
        }
        else if (m_Data?.Data is SkillData { ConfigData: { } skillRow } skill)
        {
            Show($"Skill_{skillRow.ImgId}", skillRow.Name, showSkillEffectContent(skill.SkillEffectList));
            var tip = skillRow.SkillId == NewbieBasicData.ShieldSkillId ? NewbieBasicData.shieldBuff : NewbieBasicData.accelerateBuff;
            if (isShowEffect)
                NewbieBasicData.Instance().PlayAfterTip(tip, this, PlayEffect);
        }
    }

    public string ShowLvBuffContent() =>
        string.Concat(m_Data?.BattleLVData.Values.Select(talent => showSkillEffectContent(talent.SkillEffectList)) ?? []);

    /// <summary>A line for each effect that has a description and applies to the local fighter.</summary>
    public string showSkillEffectContent(List<SkillEffectData>? effects)
    {
        var lines = new StringBuilder();
        foreach (var effect in effects ?? [])
        {
            if (effect.ConfigData?.Intro is not { Length: > 0 } intro || intro == "0")
                continue;
            if (effect.Owner is TalentData talent)
            {
                if (m_Data?.SourceType != BuffSourceType.BattleLevel && AppendUpgradedSkills(lines, talent))
                    continue;
            }
            else if (!ReachesLocalHero(effect))
            {
                continue;
            }
            lines.Append(intro).Append('\n');
        }
        return lines.ToString();
    }

    public void PlayEffect()
    {
        buffEffect.Object.SetActive(true);
        buffEffect.Play();
    }

    public void ShowBuffStatus(SceneObject go, bool isPress_) => tipObj.SetActive(isPress_);

    private void Show(string icon, string name, string description)
    {
        bg.SpriteName = icon;
        title.Text = name;
        buffContentLabel.Text = description.TrimEnd('\n');
        calTipContentHeight();
    }

    private void calTipContentHeight()
    {
        var height = (buffContentLabel.Text == "" ? 0 : buffContentLabel.Height) + heigtOffSet;
        tipBgObj.Get<Widget>()!.Height = height;
        tipBorderObj.Get<Widget>()!.Height = height;
    }

    /// <summary>A talent that upgrades a skill is described at that skill's level.</summary>
    private static bool AppendUpgradedSkills(StringBuilder lines, TalentData talent)
    {
        if (talent.ConfigData is not { } row || BattleDataMgr.instance?.BattleHero is not { } hero)
            return false;
        var before = lines.Length;
        foreach (var skill in hero.SkillList.Values)
        {
            if (skill.ConfigData?.TalentId != row.TalentId)
                continue;
            if (SkillEffectCfgMgr.instance.GetConfig(row.Effect1Id, skill.Level) is { } effect)
                lines.Append(effect.Intro).Append('\n');
        }
        return lines.Length > before;
    }

    private static bool ReachesLocalHero(SkillEffectData effect)
    {
        if (effect.TargetCamp < E_SkillEffectTargetCamp.Friend)
            return true;
        var source = (effect.Owner as SkillData)?.Owner;
        if ((source as BattleCharacterBase ?? (source as MapEntity)?.Creator) is not { } caster)
            return false;
        return effect.TargetCamp == (caster.IsEnemy ? E_SkillEffectTargetCamp.Enemy : E_SkillEffectTargetCamp.Friend);
    }
}
