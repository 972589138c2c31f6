using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Content;

namespace Vyr.Ui;

/// <summary>The strip of buff icons: one for each skill or talent that acts on the local fighter, and one for all battle levels.</summary>
public sealed class BuffActiveCtrl : Component
{
    private const string IconTemplate = "UIs/GamePlayUI/UI_BuffItemRender";
    private const int PoolSize = 5;

    public Grid buffItemGrid = null!;

    private readonly Dictionary<(BuffSourceType Source, uint OwnerId), BuffItemData> m_BuffSourceDic = [];
    private ResourceCache m_BuffItemPool = null!;

    /// <summary>Binds an icon to its source.</summary>
    public sealed class BuffItemData
    {
        public required BuffSourceType SourceType { get; init; }
        public required BuffItemRender ItemRender { get; init; }

        /// <summary>The skill or talent; null for the battle levels.</summary>
        public BaseObject? Data { get; init; }

        /// <summary>The active talents that battle levels have granted.</summary>
        public OrderedDictionary<uint, TalentData> BattleLVData { get; } = [];
    }

    /// <summary>Writing replaces all icons.</summary>
    public List<SkillEffectData>? data
    {
        get;
        set
        {
            field = value;
            commitData();
        }
    }

    protected override void WhenCreated() => m_BuffItemPool = new(IconTemplate, PoolSize);

    public void commitData()
    {
        clearData();
        foreach (var buff in data ?? [])
            BuffActiveHandler(buff);
    }

    public void clearData()
    {
        foreach (var item in m_BuffSourceDic.Values)
            returnToPool(item.ItemRender.Object);
        m_BuffSourceDic.Clear();
    }

    public void BuffActiveHandler(SkillEffectData buff)
    {
        var key = KeyOf(buff);
        if (key.Source == BuffSourceType.None)
            return;
        if (buff.Owner is SkillData skill && skill.getSkillEffectById(buff.ConfigData?.EffectId ?? 0) == null)
            return;
        var isLevel = key.Source == BuffSourceType.BattleLevel;
        if (!m_BuffSourceDic.TryGetValue(key, out var item))
        {
            if (requestBuffItem() is not { } icon)
                return;
            m_BuffSourceDic[key] = item = new() { SourceType = key.Source, ItemRender = icon, Data = isLevel ? null : buff.Owner };
            buffItemGrid.Reposition();
        }
        else if (!isLevel)
        {
            return;
        }
        if (isLevel)
            item.BattleLVData.TryAdd(buff.Owner!.Id, (TalentData)buff.Owner);
        item.ItemRender.data = item;
    }

    /// <summary>The first effect of a source that ends takes its icon away.</summary>
    public void BuffDeactiveHandler(SkillEffectData buff)
    {
        var key = KeyOf(buff);
        if (!m_BuffSourceDic.TryGetValue(key, out var item))
            return;
        item.BattleLVData.Remove(buff.Owner!.Id);
        if (item.BattleLVData.Count > 0)
        {
            item.ItemRender.data = item;
            return;
        }
        m_BuffSourceDic.Remove(key);
        returnToPool(item.ItemRender.Object);
        buffItemGrid.Reposition();
    }

    private static (BuffSourceType Source, uint OwnerId) KeyOf(SkillEffectData buff) => buff.Owner switch
    {
        SkillData skill => (BuffSourceType.Skill, skill.Id),
        TalentData { TalentSourceType: E_TalentSourceType.PassiveSkill } talent => (BuffSourceType.Talent, talent.Id),
        TalentData { TalentSourceType: E_TalentSourceType.IOTalent } talent => (BuffSourceType.IOTalent, talent.Id),
        TalentData { TalentSourceType: E_TalentSourceType.BattleLevel } => (BuffSourceType.BattleLevel, 0),
        _ => (BuffSourceType.None, 0),
    };

    private BuffItemRender? requestBuffItem()
    {
        if (m_BuffItemPool.Get() is not { } icon)
            return null;
        icon.SetParent(buffItemGrid.Object, keepWorld: false);
        icon.SiblingIndex = buffItemGrid.Object.ChildCount - 1;
        Utils.ResetTransformation(icon);
        icon.SetLayer(buffItemGrid.Object.Layer);
        icon.SetActive(true);
        return icon.Get<BuffItemRender>();
    }

    private void returnToPool(SceneObject go)
    {
        go.SetActive(false);
        m_BuffItemPool.Return(go);
    }
}
