using Vyr.Tables;
using static Vyr.Servers.Battle.BattleTables;

namespace Vyr.Servers.Battle;

/// <summary>The named tuning values that rooms use, parsed once.</summary>
internal sealed class BattleSettings(IReadOnlyDictionary<string, GlobalVarVo> values)
{
    public int EntryProtectionEffect { get; } = Whole(values["IN_PROTECT_EFFECT"].VString);
    public int RespawnProtectionEffect { get; } = Whole(values["REBORN_PROTECT_EFFECT"].VString);
    public float MaxSpeed { get; } = Whole(values["MAX_MOVESPEED"].VString) / TableUnits.Speed;
    public int GunSwitchMs { get; } = Whole(values["GUN_SWITCH_TIME"].VString);
    public int ShotgunPellets { get; } = Whole(values["SHOTGUN_PELLETS"].VString);
    public int SniperAimMs { get; } = Whole(values["SNIPER_AIM_MAX_PARAM"].VString);
    public int MechaLeaveDelayMs { get; } = Whole(values["VEHICLE_DESTROY_DELAY_TIME"].VString);

    /// <summary>By difficulty, from 1: the percent of health and damage with which a bot meets people who have gained everything.</summary>
    public float[] BotGrowth { get; } = Numbers(values["BOT_GROWTH"].VString);

    public int BombTrigger { get; } = Whole(values["BOMB_TRIGGER"].VString);
    public int BombFuseMs { get; } = Whole(values["BOMB_TIME"].VString);
    public float BombThrowDistance { get; } = Numbers(values["BOMB_THROW_DIS"].VString)[0];

    public (int Id, int Amount)[] DefaultItems { get; } = [.. Pairs(values["DEFAULT_FIGHT_ITEM"].VString)];
    public Dictionary<int, int> CarryLimits { get; } = Pairs(values["MAX_CARRY_NUM"].VString).ToDictionary();

    public int RegenPerSecond { get; } = (int)Numbers(values["HERO_LIFE_REGEN"].VString)[0];
    public int RegenDelayMs { get; } = (int)Numbers(values["HERO_LIFE_REGEN"].VString)[1];

    /// <summary>Clients accept no healing and no shorter cooldown without a source; these talents serve as one.</summary>
    public int RegenTalent { get; } = Whole(values["LIFE_REGEN_TALENT"].VString);
    public int CooldownTalent { get; } = Whole(values["COOLDOWN_TALENT"].VString);

    /// <summary>Moves running cooldowns forward by a step.</summary>
    public int CooldownEffect { get; } = Whole(values["COOLDOWN_EFFECT"].VString);
}
