namespace Vyr.Tests;

/// <summary>The real tables, a room clock that the test owns, and no battle. Tests add rows of their own under free ids.</summary>
public abstract class BattleWorld : IDisposable
{
    protected const int Nova = 300000, Juno = 300005, Atlas = 300100;
    protected const int RailGun = 113011, Shotgun = 113041;

    protected BattleWorld()
    {
        foreach (var (name, table) in ConfigDataManager.instance.configTypeDic)
            table.Init(SourceTree.Table("Database/" + name));
        // Fixed figures for the tests; the game's own change with every balancing.
        HeroCfgMgr.instance[Nova]!.Hp = 1000;
        HeroCfgMgr.instance[Nova]!.Def = 30;
        var gun = GunCfgMgr.instance[RailGun]!;
        gun.Dam = 38;
        gun.FireSpd = 80;
        gun.BoxMagazine = 30;
        gun.Accu = 90;
        gun.Recoil = 82;
        gun.Range = 26;
        gun.Reload = 1.8f;
        GunCfgMgr.instance[Shotgun]!.FireSpd = 12;
        Now = 100_000;
    }

    protected LoggedLines Logged { get; } = [];

    protected static uint Now
    {
        get => RakNetManager.currentTime;
        set => RakNetManager.RoomTime = value;
    }

    public void Dispose()
    {
        StaticState.Reset();
        Logged.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>A hero with its own gun in hand, as the room server sets it up.</summary>
    protected static BattleHero Hero(int id = Nova)
    {
        var hero = new BattleHero(1, default, HeroCfgMgr.instance[id]);
        SetUp(hero);
        return hero;
    }

    protected static void SetUp(BattleCharacterBase fighter)
    {
        var row = fighter.configData!;
        fighter.HpBase = row.Hp;
        fighter.SpdBase = row.Spd / 50;
        fighter.DefBase = row.Def;
        fighter.RefreshProperties();
        Arm(fighter, row.GunId);
        fighter.health = fighter.CHp;
        fighter.owner = new OtherPlayer { CurrentHero = fighter, matchId = 7 };
    }

    protected static GunData Arm(BattleCharacterBase fighter, int gunId)
    {
        var gun = GunData.Create((uint)gunId, gunId, 1)!;
        fighter.EquippedWeapons!.AddGun(gun);
        fighter.SetCurrentWeapon(gun.Id);
        gun.RefullMagzine();
        return gun;
    }

    protected static SkillEffectData Effect(
        SkillEffectType type, float amount = 0, bool isPercent = false, int level = 1, int only = 0, int id = 990001)
    {
        SkillEffectCfgMgr.instance.ItemTable[id] = [.. (SkillEffectCfgMgr.instance[id] ?? []).Where(row => row.Lv != level), new()
        {
            EffectId = id, Lv = level, EffectType = (int)type, EffectBase = amount, EffectVarType = isPercent ? 1 : 0, EffectCanmuti = only,
        }];
        return new((uint)id, id, level);
    }

    protected static SkillData Skill(int id, Action<SkillVo> change, int level = 1)
    {
        var row = new SkillVo { SkillId = id, Lv = level };
        change(row);
        SkillCfgMgr.instance.ItemTable[id] = [.. SkillCfgMgr.instance[id] ?? [], row];
        SkillCfgMgr.instance.sortComboSkill();
        return new((uint)id, id, 1);
    }

    protected static void Say(BattleCharacterBase fighter, CHARACTER_ACTION action, object? data = null, Vector3 place = default) =>
        fighter.HandleInputs(new(Now, default, place, action, 0, data));
}
