namespace Showcase.Scenes;

/// <summary>A battle without a server: the battle's camera, managers and pools over a flat floor, and real fighters on it.</summary>
internal static class DrillYard
{
    public const uint Ours = 1, Theirs = 2;

    /// <summary>The local hero stands at the origin, in the middle of the picture.</summary>
    public static BattleHero Open()
    {
        AtOnce.LoadTables();
        BattleDataMgr.instance = new() { HeroCampId = Ours, cache = new() };
        BattleDataMgr.instance.cache.addNewPoolItem(BaseBattleSceneCache.PrefabEnum.Effect, "IndicatorTarget", isAddMissing: true);
        Asset.Instantiate("Battle/CameraRig", null);
        Asset.Instantiate("Battle/Managers", null);
        Solid("Floor", new(0, -1, 0), new(80, 1, 80), "8E8676");
        var hero = BattleDataMgr.instance.BattleHero = new(1, default, HeroCfgMgr.instance[300000]) { isNetObject = false };
        Enlist(hero, Ours);
        GameCamera.Instance!.targetPlayer = hero.model;
        return hero;
    }

    public static void Solid(string name, Vector3 foot, Vector3 size, string color) =>
        Blocks.Add(name, foot, size, Color.Hex(color)).Add<BoxCollider>().Size = size;

    /// <summary>A hero that waits for the server's inputs.</summary>
    public static ServerCharacter Remote(SkinVo skin, uint camp, Vector3 at)
    {
        var fighter = new ServerCharacter(0, at, HeroCfgMgr.instance[skin.HeroId]) { usedSkinId = (uint)skin.Id };
        Enlist(fighter, camp);
        return fighter;
    }

    /// <summary>A turret or drone that tracks a fighter and fires at it.</summary>
    public static Npc Machine(int npcId, uint camp, Vector3 at, BattleCharacterBase target)
    {
        var npc = new Npc(0, at, NpcHeroCfgMgr.instance[npcId]![0]) { campId = camp, HpBase = 100, owner = new(), lockedTarget = target };
        npc.RefreshProperties();
        npc.health = npc.CHp;
        npc.InitModel();
        return npc;
    }

    public static void Tell(BattleCharacterBase fighter, CHARACTER_ACTION action, Vector3 way = default, Vector3 place = default) =>
        fighter.HandleInputs(new(RakNetManager.currentTime, Utils.ToVec2(way), place, action, 0, null));

    private static void Enlist(BattleCharacterBase fighter, uint camp)
    {
        var row = fighter.configData!;
        fighter.campId = camp;
        fighter.owner = new() { CurrentHero = fighter };
        fighter.HpBase = row.Hp;
        fighter.SpdBase = row.Spd / 50f;
        fighter.RefreshProperties();
        fighter.health = fighter.CHp;
        var outfitsGun = fighter.CurrentSkinConfig!.GunEffectId;
        var gun = GunData.Create(1, GunCfgMgr.instance.Has(outfitsGun) ? outfitsGun : row.GunId, 1)!;
        fighter.EquippedWeapons!.AddGun(gun);
        fighter.SetCurrentWeapon(gun.Id);
        gun.RefullMagzine();
        fighter.InitModel();
    }
}
