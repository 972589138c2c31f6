using System.Globalization;

namespace Vyr.Tables;

/// <summary>The game's named tuning values, each parsed when it is read. Most have a default; the others must be in the table.</summary>
public sealed class GlobalVarCfgMgr : CfgMgrTemplate1<GlobalVarCfgMgr, string, GlobalVarVo>
{
    // Plain fields, because scripts set them too.
    public static string SkillActionProcessPrefix = "Process";
    public static uint GRENADE_ITEMID = 250001;
    public static uint FLASHBOMB_ITEMID = 250002;
    public static uint MAGZINEBOX_ITEMID = 270001;
    public static uint BATTLE_LEVELUP_EFFECTID = 55001;
    public static uint CHANGE_HERO_EFFECTID = 104100;

    private LookUp<Dictionary<uint, uint>> CarryLimits => field ??= LookUp(() => MAX_CARRY_NUM.Split(',')
        .Select(limit => limit.Split(':'))
        .ToDictionary(parts => Parse<uint>(parts[0]), parts => Parse<uint>(parts[1])));

    private LookUp<DefaultFightItemInfo[]> FightItems => field ??= LookUp(ReadFightItems);

    public static int IN_PROTECT_EFFECT => Whole<int>("IN_PROTECT_EFFECT");
    public static int REBORN_PROTECT_EFFECT => Whole<int>("REBORN_PROTECT_EFFECT");

    public static string GUN_SELL_VAR => Required("GUN_SELL_VAR");
    public static string GUN_PART_SELL_VAR => Required("GUN_PART_SELL_VAR");
    public static string GUN_SWAL_EXP => Required("GUN_SWAL_EXP");
    public static string GUN_PART_SWAL_EXP => Required("GUN_PART_SWAL_EXP");

    public static float FIRE_LOW_SPEED => Number("FIRE_LOW_SPEED") / 100;
    public static float BOMB_THROW_DIS => Number("BOMB_THROW_DIS");
    public static float BOMB_TIME => Number("BOMB_TIME");

    public static string DEFAULT_FIGHT_ITEM => Text("DEFAULT_FIGHT_ITEM");
    public static string MAX_CARRY_NUM => Text("MAX_CARRY_NUM");
    public static int NAME_CARD => Whole<int>("NAME_CARD");
    public static uint BULLET_BOX => Whole<uint>("BULLET_BOX");

    public static int SNIPER_AIM_MAX_PARAM => Whole<int>("SNIPER_AIM_MAX_PARAM");
    public static float SNIPER_AIM_TIME_PARAM => Number("SNIPER_AIM_TIME_PARAM");
    public static float WEAK_LOCK_ANGLE => Number("WEAK_LOCK_ANGLE");
    public static float WEAK_LOCK_ANGLE_SNIPER => Number("WEAK_LOCK_ANGLE_SNIPER");
    public static float NEWBIE_WEAK_LOCK_ANGLE_SNIPER => Number("WEAK_LOCK_ANGLE_SNIPER_NEW");

    public static int CORPSE_TIME => Whole<int>("CORPSE_TIME");
    public static int TEAM_DEAD_TIME => Whole<int>("TEAM_DEAD_TIME");
    public static int LIGHT_DAM_HIT_RECOVER => Whole<int>("LIGHT_DAM_HIT_RECOVER");
    public static int HEAVY_DAM_HIT_RECOVER => Whole<int>("HEAVY_DAM_HIT_RECOVER");

    public static uint GUN_SWITCH_TIME => Whole<uint>("GUN_SWITCH_TIME");
    public static float WEAPON_RECOIL_MAX => Number("RECOIL_MAX");
    public static float WEAPON_RECOIL_PARAM => Number("RECOIL_PARAM");
    public static float WEAPON_ACCU_PARAM => Number("ACCU_PARAM");
    public static uint MELEE_ATTACK_SKILL => Whole<uint>("MELEE_ATTACK_SKILL");
    public static float MAX_MOVESPEED => Number("MAX_MOVESPEED", 400) / TableUnits.Speed;

    public static uint WARNING_CONTROLMODE => Whole<uint>("WARNING_CONTROLMODE");
    public static uint WARNING_KILLMODE => Whole<uint>("WARNING_KILLMODE");

    public static string NoviceTrainingRefreshLTime => Text("NOVICE_TRAINING_REFRESH_L_TIME");
    public static string NoviceTrainingRefreshNTime => Text("NOVICE_TRAINING_REFRESH_N_TIME");
    public static string NoviceTrainingRefreshLNumber => Text("NOVICE_TRAINING_REFRESH_L_NUMBER");
    public static string NoviceTrainingRefreshNNumber => Text("NOVICE_TRAINING_REFRESH_N_NUMBER");
    public static uint NoviceTrainingPointsNumber => Whole<uint>("NOVICE_TRAINING_POINTS_NUMBER");
    public static uint NoviceTrainingPointsTime => Whole<uint>("NOVICE_TRAINING_POINTS_TIME");

    /// <summary>How many of an item a fighter can carry.</summary>
    public static Dictionary<uint, uint> MAX_CARRYNUM_DIC => GlobalVarCfgMgr.instance.CarryLimits.Value;

    public static uint MAX_CARRY_MAGZINEBOX_NUM => MAX_CARRYNUM_DIC[MAGZINEBOX_ITEMID];
    public static uint MAX_CARRY_GRENADE_NUM => MAX_CARRYNUM_DIC[GRENADE_ITEMID];
    public static uint MAX_BULLETS => BULLET_BOX * MAX_CARRY_MAGZINEBOX_NUM;

    /// <summary>What a fighter carries at the start of a life; null when that is nothing.</summary>
    public DefaultFightItemInfo[]? DefaultFightItems => DEFAULT_FIGHT_ITEM == "" ? null : FightItems.Value;

    private static DefaultFightItemInfo[] ReadFightItems()
    {
        var entries = DEFAULT_FIGHT_ITEM.Split(',');
        var items = new DefaultFightItemInfo[entries.Length];
        for (var i = 0; i < entries.Length; i++)
        {
            var parts = entries[i].Split(':');
            // Read in the middle of a battle, so a bad entry must not throw; it names no item.
            if (parts.Length < 2 || !int.TryParse(parts[0], CultureInfo.InvariantCulture, out var id))
                continue;
            if (int.TryParse(parts[1], CultureInfo.InvariantCulture, out var amount))
                items[i] = new() { ItemId = id, ItemAmount = amount };
        }
        return items;
    }

    private static string? Find(string key) => GlobalVarCfgMgr.instance.GetConfig(key)?.VString;

    private static string Text(string key) => Find(key) ?? "";

    private static string Required(string key) => Find(key) ?? throw new KeyNotFoundException($"global_var has no {key}");

    private static T Whole<T>(string key) where T : struct, IBinaryInteger<T> => Find(key) is { } text ? Parse<T>(text) : default;

    private static float Number(string key, float missing = 0) =>
        Find(key) is { } text ? float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture) : missing;

    private static T Parse<T>(string text) where T : IBinaryInteger<T> => T.Parse(text, CultureInfo.InvariantCulture);

    public struct DefaultFightItemInfo
    {
        public int ItemId;
        public int ItemAmount;
    }
}
