using Vyr.Battle.Skills;

namespace Vyr.Battle.Actors;

/// <summary>
/// The fighter's buffs. <see cref="AgentsAttributeManager"/> adds and removes them together with their attribute changes.
/// </summary>
public partial class Character
{
    /// <summary>
    /// Bit n forbids the actions of kind n, an <see cref="E_InterruptActionType"/>. A bit, not a count: the first buff that ends
    /// frees the action.
    /// </summary>
    public int MuteStates;

    /// <summary>Raised for an instant effect.</summary>
    public readonly OnVoidHandler<SkillEffectData> SkillEffectActiveTrigger = new();

    /// <summary>Raised before the buff is added.</summary>
    public readonly OnVoidHandler<SkillEffectData> SkillBuffEffectActiveTrigger = new();

    /// <summary>Raised before the buff is removed.</summary>
    public readonly OnVoidHandler<SkillEffectData> SkillBuffEffectDeactiveTrigger = new();

    private readonly List<SkillEffectData> buffs = [];

    /// <summary>By the effect's own id, in order of adding.</summary>
    public OrderedDictionary<uint, SkillEffectData> buffList { get; } = [];

    public void AddSkillEffect(SkillEffectData skillEffectData) => SkillEffectActiveTrigger.Raise(skillEffectData);

    public void AddBuff(SkillEffectData buff)
    {
        if (buffList.ContainsKey(buff.Id))
        {
            Log.Write(LogLevel.WARN, "Already Have a same Id buff {0} on character {1}!", buff.Id, Id);
            RemoveBuff(buff.Id);
        }
        SkillBuffEffectActiveTrigger.Raise(buff);
        foreach (var kind in buff.SkillEffectForbiddens ?? [])
            MuteStates |= 1 << kind;
        buffList[buff.Id] = buff;
    }

    public void RemoveBuff(uint buffId)
    {
        if (!buffList.TryGetValue(buffId, out var buff))
            return;
        SkillBuffEffectDeactiveTrigger.Raise(buff);
        foreach (var kind in buff.SkillEffectForbiddens ?? [])
            MuteStates &= ~(1 << kind);
        buff.Destroy();
        buffList.Remove(buffId);
    }

    public void RemoveAllBuff()
    {
        foreach (var id in buffList.Keys.ToArray())
            RemoveBuff(id);
    }

    /// <summary>A snapshot of the buffs, or null for none. The next call reuses the list.</summary>
    public List<SkillEffectData>? GetBuffList()
    {
        if (buffList.Count == 0)
            return null;
        buffs.Clear();
        foreach (var buff in buffList.Values)
            buffs.Add(buff);
        return buffs;
    }

    public SkillEffectData? GetBuffById(uint id) => buffList.GetValueOrDefault(id);

    public SkillEffectData? GetBuffByEffectId(int effectId)
    {
        foreach (var buff in buffList.Values)
            if (buff.ConfigData?.EffectId == effectId)
                return buff;
        return null;
    }

    public bool CheckHasBuffByEffectType(SkillEffectType type)
    {
        foreach (var buff in buffList.Values)
            if (buff.ConfigData != null && buff.EffectType == type)
                return true;
        return false;
    }

    private void ForgetBuffs()
    {
        SkillEffectActiveTrigger.Clear();
        SkillBuffEffectActiveTrigger.Clear();
        SkillBuffEffectDeactiveTrigger.Clear();
        RemoveAllBuff();
        MuteStates = 0;
    }
}
