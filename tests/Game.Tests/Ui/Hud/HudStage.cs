namespace Vyr.Tests;

/// <summary>
/// A battle state without a server or a map: ten fighters whose agents carry nothing but an HP bar, and the pages of a map row's mode.
/// The showcase and the HUD's tests both play on it.
/// </summary>
internal sealed class HudStage : IDisposable
{
    private const int FirstHeroId = 300000, Heroes = 8;

    private static readonly string[] Names =
        ["Marina", "Lumen", "Echo", "海风", "น้ำฝน", "Viper", "Cog", "Nguyễn An", "WWWWWWWWWWWW", "Rook"];

    /// <summary>The tables must be loaded.</summary>
    public HudStage(int mapRow, uint ownCamp = 1)
    {
        Battle = BattleDataMgr.instance = new() { cache = new(), HeroCampId = ownCamp };
        var room = BattleDataMgr.battleRoomData = new() { MapId = mapRow };
        room.LimitRound = (uint)room.MapConfigData!.MatchRound;
        Battle.cache.CacheHudPools();
        foreach (var effect in Battle.resBattleUIEffectConst.battleUIEffect.Values)
            Battle.cache.addNewPoolItem(BaseBattleSceneCache.PrefabEnum.UIEffect, Path.GetFileName(effect), false);
        TemplatePools.Instance.CreateAllPools();
        Assets.Find<Template>("Battle/CameraRig")!.Instantiate();
        new SceneObject(nameof(FlyTextManager)).Add<FlyTextManager>();
        CUIRoot.InitRoot();
        CUIRoot.instance!.SetTouchEnable(true);
        Fighters = [.. Enumerable.Range(0, Names.Length).Select(Join)];
        room.Seats = [.. Fighters.Select(Seat)];
        Model.instance().player = new(1) { fightId = Hero.fightId };
        GameCamera.Instance!.targetPlayer = Hero.agent!.Object;
        GameCamera.Instance.Enabled = true;
    }

    public BattleDataMgr Battle { get; }

    /// <summary>The local fighter first; with two camps, the first five are blue.</summary>
    public BattleCharacterBase[] Fighters { get; }

    public BattleHero Hero => Battle.BattleHero!;

    public static StatsCharacterBase Stats(BattleCharacterBase fighter) => BattleDataMgr.mapStatsCharacters[fighter.fightId];

    public static T Show<T>() where T : CUIPage, new()
    {
        CUIPage.ShowPage<T>();
        return (T)CUIPage.allPages[typeof(T).Name];
    }

    public static void Hit(BattleCharacterBase victim, BattleCharacterBase attacker, int damage, bool isCrit = false)
    {
        victim.health = Math.Max(victim.health - damage, 1);
        var dir = attacker.position - victim.position;
        victim.ActionHandler.Dispatch(new AgentActionInjury { damage = damage, isCrit = isCrit, attacker = attacker, dir = dir });
    }

    /// <summary>Raises what the battle state raises for a kill with a gun. The victim stays on its feet.</summary>
    public static void Kill(BattleCharacterBase killer, BattleCharacterBase victim, byte inARow = 1)
    {
        Stats(killer).killsCount++;
        Stats(killer).CurKillsCount++;
        Stats(victim).DeathsCount++;
        var model = Model.instance();
        model.UpdateBattleScore.Dispatch(victim, killer);
        if (inARow > 1)
            model.ShowTitleWord.Dispatch((TitleWordEnum)inARow, killer.unitId, victim.unitId, killer is BattleHero);
        model.ShowBattleMessage.Dispatch(new()
        {
            type = ChatItemRenderData.ChatType.KillInfo,
            eventers = [killer, victim, null],
            itemType = SERVER_OBJECT_TYPE.Gun,
            multiKillTimes = inARow,
        });
    }

    public Npc AddBoss(int npcId, int health)
    {
        var boss = new Npc(99, default, NpcHeroCfgMgr.instance.GetConfig(npcId, 1)!) { fightId = $"0_{npcId}", campId = 2, CHp = health };
        boss.health = health;
        Battle.mapCharacters[boss.Id] = boss;
        Model.instance().Boss.Dispatch(boss);
        return boss;
    }

    public void Dispose()
    {
        CUIPage.CloseAllPage();
        Battle.UnRegMsg();
        BattleDataMgr.instance = null;
        BattleDataMgr.battleRoomData = null;
        BattleDataMgr.mapStatsCharacters.Clear();
        Model.instance().player = null;
    }

    private static BattleRoomData.SeatData Seat(BattleCharacterBase fighter) =>
        new() { Player = new() { Id = fighter.fightId, Camp = fighter.campId, HeroId = fighter.configData!.Id } };

    private BattleCharacterBase Join(int seat)
    {
        var id = (uint)seat + 1;
        var row = HeroCfgMgr.instance[FirstHeroId + seat % Heroes]!;
        var place = seat == 0 ? Vector3.Zero : new Vector3(10 - seat * 2.2f, 0, seat % 3 * 3.5f - 4.5f);
        BattleCharacterBase fighter = seat == 0 ? new BattleHero(id, place, row) : new ServerCharacter(id, place, row);
        fighter.owner = new() { playerName = Names[seat], fightId = $"1_{id}", matchId = id, CurrentHero = fighter };
        fighter.fightId = fighter.owner.fightId;
        fighter.unitId = id;
        var camp = HudRoom.Mode == BattleMode.TeamIOMode ? (uint)seat % 3 + 1 : HudRoom.IsFreeForAll ? id : (uint)seat / 5 + 1;
        fighter.campId = BattleDataMgr.SeenCamp(camp);
        fighter.HpBase = row.Hp;
        fighter.RefreshProperties();
        fighter.health = fighter.CHp;
        fighter.EquippedWeapons!.AddGun(GunData.Create((uint)row.GunId, row.GunId, 1)!);
        fighter.SetCurrentWeapon((uint)row.GunId);
        if (fighter is BattleHero hero)
            Battle.BattleHero = hero;
        else
            Battle.mapCharacters[id] = fighter;
        BattleDataMgr.mapStatsCharacters[fighter.fightId] = new(1, fighter.fightId)
        {
            playerName = Names[seat],
            heroId = row.Id,
            campId = fighter.campId,
            status = StatsCharacterBase.Present,
            countryImgId = 1,
        };

        var agent = new SceneObject(row.Icon) { Position = place }.Add<Dummy>();
        agent.agentLogicData = fighter;
        agent.AgentHeight = 1.8f;
        fighter.agent = agent;
        agent.Object.Add<Health>().Activate();
        return fighter;
    }

    private sealed class Dummy : Agent
    {
        public override bool IsOwner => agentLogicData is BattleHero;
        public override bool IsAlive => true;
        public override bool IsVisible => true;
        public override bool IsInvulnerable => false;
        public override Vector3 ChestPosition => Position + Vector3.UnitY;

        public override bool IsEnemy(Agent? target) => false;
        public override void KnockDown(AgentHuman? humanAttacker, Vector3 direction) { }
        public override Color GetRimColor() => Color.White;
        public override void ShowModel(bool show) { }
        public override void Highlight(bool on) { }
        public override void SetSemivisible(bool on) { }

        protected override void AfterFrame() { }
    }
}
