using Vyr.Battle.Actors;
using Vyr.Battle.Weapons;
using Vyr.Lobby;
using Vyr.Tables;
using static Vyr.Battle.SkillEffectType;

namespace Vyr.Battle.Skills;

/// <summary>
/// Applies effects and buffs to fighters and their guns, and removes buffs again. A buff remembers its change, so it is
/// undone on the gun that it was applied to, even after a gun switch.
/// </summary>
public static class AgentsAttributeManager
{
    // Server positions are in centimetres, reload times in milliseconds.
    private const float Centimetres = 100;
    private const float Milliseconds = 1000;

    public enum ParamModifierType
    {
        Percent,
        RealNum,
    }

    /// <param name="serverData">The server's values: the new health and the amount, a level, or a place.</param>
    /// <param name="isBuff">The effect lasts. Damage and healing over time then do nothing: each tick comes separately.</param>
    public static void UpdateAgentAttribute(
        BaseObject? caster, SkillEffectData skillEffectData, BattleCharacterBase effector, List<int>? serverData, bool isBuff,
        TalentData? talent)
    {
        if (skillEffectData.ConfigData is not { } row)
            return;
        var isPercent = row.EffectVarType > 0;
        var gun = effector.EquippedWeapons?.CurrentGunInfo;
        AttributeChange? change = null;
        switch (skillEffectData.EffectType)
        {
            case Damage or ItemDamage:
            case MultiDamage or DetachHp when !isBuff:
                if (serverData is not [var left, ..])
                    break;
                effector.health = left;
                if (serverData.Count > 1)
                    effector.OnDamage(skillEffectData, caster, serverData[1], default, "", 1, 1);
                break;
            case Heal or ItemHeal:
            case MultiHeal when !isBuff:
                if (serverData is not [var healed, ..])
                    break;
                effector.health = healed;
                if (serverData.Count > 1)
                    effector.OnHeal(skillEffectData, caster, serverData[1], default, 1, 1);
                break;

            case Defense: change = Change(row, effector, (int)E_CharacterParmID.Def); break;
            case MoveSpeed: change = Change(row, effector, (int)E_CharacterParmID.Spd, TableUnits.Speed); break;
            case MaxHpUp:
                var full = effector.CHp;
                change = Change(row, effector, (int)E_CharacterParmID.Hp);
                effector.health += effector.CHp - full;
                break;
            case ShootSpeed: change = Change(row, gun, (int)E_GunParamID.FireSpd); break;
            case Accurate: change = Change(row, gun, (int)E_GunParamID.Accu); break;
            case SkillEffectType.Recoil: change = Change(row, gun, (int)E_GunParamID.Recoil); break;
            case ShootRange: change = Change(row, gun, (int)E_GunParamID.Range); break;
            case ReloadSpeedPlus: change = Change(row, gun, (int)E_GunParamID.Reload, Milliseconds); break;
            case MagazineCapacityPlus:
                change = Change(row, gun, (int)E_GunParamID.BoxMagazine);
                effector.EquippedWeapons?.PlusBullets(row.EffectBase, isPercent);
                break;

            case BulletPlus: effector.EquippedWeapons?.PlusBullets(row.EffectBase, isPercent); break;
            case MagazineReload:
                foreach (var each in effector.EquippedWeapons?.guns ?? [])
                {
                    effector.refreshEffectBullets(each.GunEffectId, (int)each.Magazine);
                    effector.EffectBulletRemain = each.Magazine;
                }
                break;
            case SkillLevel when serverData is [var level, ..]: effector.UpdateAllSkillLevel(level); break;
            case CDTimeReduce: effector.ReduceSkillCdTime((int)row.EffectBase, isPercent); break;
            case Transport or Grab or AttractiveForce when serverData is [var x, var z, ..]: effector.position = Place(x, z); break;

            case Shield: effector.Shield = effector.MaxShield = (int)row.EffectBase; break;
            case Blind:
                effector.IsBlind = true;
                if (serverData is [var castX, var castZ, ..])
                    skillEffectData.CastPosition = Place(castX, castZ);
                break;
            case Investigate or Invincible or Invisible or Hide: Mark(skillEffectData.EffectType, effector, true); break;
        }
        if (isBuff)
            skillEffectData.Change = change;
    }

    /// <summary>Applies an instant effect.</summary>
    public static void UpdateAgentSkillAttribute(
        BaseObject? caster, SkillEffectData skillEffectData, BattleCharacterBase effector, List<int>? serverData, bool isBuff)
    {
        UpdateAgentAttribute(caster, skillEffectData, effector, serverData, isBuff, null);
        effector.AddSkillEffect(skillEffectData);
    }

    /// <summary>Starts a buff. Of two that don't stack, the higher level stays.</summary>
    public static void UpdateAgentBuffAttribute(
        BaseObject? caster, SkillEffectData skillEffectData, BattleCharacterBase? effector, List<int>? serverData, TalentData? talent)
    {
        if (effector == null)
            return;
        // A talent has one record for all its buffs, but each buff needs its own id, undo record and particles.
        if (skillEffectData.Owner is TalentData)
            skillEffectData = Utils.Clone(skillEffectData);
        var row = skillEffectData.ConfigData;
        if (talent == null && row != null && effector.GetBuffByEffectId(row.EffectId) is { ConfigData.EffectCanmuti: > 0 } old)
        {
            if (skillEffectData.Level < old.Level)
            {
                Log.Write(LogLevel.DEBUG, "There is a same buff on effector with a higher level named {0}!", row.EffectName);
                return;
            }
            RemoveAgentBuffAttribute(old.Id, effector, null);
        }
        // A buff id that comes again replaces the first, whose change must be undone.
        if (effector.GetBuffById(skillEffectData.Id) != null)
            RemoveAgentBuffAttribute(skillEffectData.Id, effector, null);
        UpdateAgentAttribute(caster, skillEffectData, effector, serverData, true, talent);
        effector.AddBuff(skillEffectData);
        Log.Write(LogLevel.DEBUG, "[Effect]Add {0}({2}) buff id {3} on effector of id {1}!",
            row?.EffectName, effector.fightId, row?.EffectId, skillEffectData.Id);
    }

    /// <summary>Ends a buff and undoes its change.</summary>
    public static void RemoveAgentBuffAttribute(uint buffId, BattleCharacterBase effector, TalentData? talent)
    {
        if (effector.GetBuffById(buffId) is not { } buff)
        {
            Log.Write(LogLevel.ERROR, "Can not find Buff with id :{0} on Character of id :{1}", buffId, effector.fightId);
            return;
        }
        Undo(buff, effector);
        effector.RemoveBuff(buffId);
        Log.Write(LogLevel.DEBUG, "[Effect]Remove {0} buff id {2} on effector of id {1}!",
            buff.ConfigData?.EffectName, effector.fightId, buffId);
    }

    public static void RemoveAllBuff(BattleCharacterBase effector, TalentData? talent)
    {
        foreach (var buffId in effector.buffList.Keys.ToArray())
            RemoveAgentBuffAttribute(buffId, effector, talent);
    }

    public static void RefreshAgentProperties(Character effector) => effector.RefreshProperties();

    public static void UpdateWeaponAttribute(GunData gun) => gun.RefreshProperties();

    public static void CalcAgentProperty(Character effector, E_CharacterParmID id) => effector.RefreshAttribute((int)id);

    public static void CalcWeaponProperty(GunData gun, E_GunParamID id) => gun.RefreshAttribute((int)id);

    public static void AddAgentProperty(Character agent, E_CharacterParmID paramId, FuncParamType paramType, float value) =>
        agent.Attributes.Add((int)paramId, paramType, value);

    public static void CalSelectedWeaponProperty(GunData? gun, E_GunParamID paraId, float floatParam, ParamModifierType modifierType)
    {
        if (gun != null)
            new AttributeChange(gun, (int)paraId, InputOf(modifierType), floatParam).Apply();
    }

    /// <param name="unit">How much of the table's value makes 1 of the attribute; percentages have no unit.</param>
    private static AttributeChange? Change(SkillEffectVo row, IAttributed? target, int attribute, float unit = 1)
    {
        if (target == null)
            return null;
        var change = row.EffectVarType > 0
            ? new AttributeChange(target, attribute, InputOf(ParamModifierType.Percent), row.EffectBase)
            : new AttributeChange(target, attribute, InputOf(ParamModifierType.RealNum), row.EffectBase / unit);
        change.Apply();
        return change;
    }

    private static FuncParamType InputOf(ParamModifierType modifierType) =>
        modifierType == ParamModifierType.Percent ? FuncParamType.PARAM3 : FuncParamType.PARAM2;

    private static void Undo(SkillEffectData buff, BattleCharacterBase effector)
    {
        var full = effector.CHp;
        buff.Change?.Undo();
        buff.Change = null;
        switch (buff.EffectType)
        {
            // Losing the extra health never kills: only the server does.
            case MaxHpUp: effector.health = Math.Max(effector.health + effector.CHp - full, Math.Min(effector.health, 1)); break;
            case MagazineCapacityPlus: effector.EquippedWeapons?.PlusBullets(0, false); break;
            case Shield: effector.Shield = effector.MaxShield = 0; break;
            // Another buff of the kind may outlast this one, which is still in the list.
            default: Mark(buff.EffectType, effector, effector.buffList.Values.Count(other => other.EffectType == buff.EffectType) > 1); break;
        }
    }

    private static void Mark(SkillEffectType type, BattleCharacterBase effector, bool on)
    {
        switch (type)
        {
            case Invincible: effector.IsInvincible = on; break;
            case Invisible: effector.IsInvisible = on; break;
            case Blind: effector.IsBlind = on; break;
            case Hide: effector.IsInHideZone = on; break;
            case Investigate when effector is BattleHero: Model.instance().UpdateMiniMapInvestigateStatus.Raise(on); break;
        }
    }

    private static Vector3 Place(int x, int z) => new(x / Centimetres, 0, z / Centimetres);
}
