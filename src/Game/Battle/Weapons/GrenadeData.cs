using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>Grenades of one kind, and the skill with which they are thrown.</summary>
public sealed class GrenadeData(uint id, ItemVo config) : ItemData(id, config)
{
    /// <summary>Taken into the battle.</summary>
    public int carried;

    public int remained;

    /// <summary>The destination of the last throw.</summary>
    public Vector3 DestPos;

    public SkillData? CurrentSkill { get; private set; }

    public ItemVo ItemConfig => configData;
    public int BombConfigId => configData.Id;
    public int SkillId => configData.SkillRelated;
    public bool IsSkillRelated => SkillId > 0;

    /// <summary>Setting it gives the owner's fighter the throwing skill.</summary>
    public OtherPlayer? Owner
    {
        get;
        set
        {
            field = value;
            commitData();
        }
    }

    /// <summary>Null, with a line in the log, for an item that doesn't exist.</summary>
    public static GrenadeData? Create(uint id, int configId, int carried, int remained)
    {
        if (id == 0 || configId <= 0)
            return null;
        if (ItemCfgMgr.instance.GetConfig(configId) is { } row)
            return new(id, row) { carried = carried, remained = remained };
        Log.Write(LogLevel.ERROR, "Cannot find item config id {0}!", configId);
        return null;
    }

    public void commitData()
    {
        if (Owner?.CurrentHero is not { } hero)
            return;
        if (IsSkillRelated)
            hero.AddSkill(SkillId);
        CurrentSkill = hero.GetSkillBySkillId((uint)SkillId);
        if (CurrentSkill != null)
            CurrentSkill.IsItemSkill = true;
    }
}
