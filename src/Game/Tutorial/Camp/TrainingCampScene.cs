using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Battle.Weapons;
using Vyr.Lobby;
using Vyr.Tables;
using Vyr.Ui;
using static Vyr.Tutorial.NewbieBattleDataMgr;
using static Vyr.Tutorial.TrainingCampCache;

namespace Vyr.Tutorial;

/// <summary>The training camp: one hero, no server, and target marks that <see cref="TrainingCampTaskManager"/> raises in waves.</summary>
[Rank(Step = StepRank.BattleScene)]
public sealed class TrainingCampScene : TrainingCampSceneLoader
{
    private const float HeroSpeed = 5, HeroHp = 500, HeroHpPlus = 100;
    private const float GunFireSpeed = 100, GunBaseFireSpeed = 30, GunBaseAccuracy = 5;
    private const uint GunLevel = 2;
    private const int FirstBullets = 30;

    /// <summary>Hears of every projectile hit before the rounds do.</summary>
    [NotAuthored] public Action<SceneObject, MapEntityCtrl>? onTriggerHandler;

    private Dictionary<uint, MapEntity> triggerEntityDic = [];
    private ComponentPlayerOwner? heroAgent;

    /// <summary>Null unless the camp runs.</summary>
    public static TrainingCampScene? Instance { get => field.OrNull(); private set; }

    /// <summary>Null until the first round, and after the teardown.</summary>
    public static TrainingCampData? trainingCampData { get; set; }

    public BattleHero? hero { get; private set; }
    public TrainingCampSceneEnities? allEntities { get; private set; }

    private Vector3 SpawnPosition =>
        GetTrigger(allEntities!.PlayerSpawnPoint)?.position ?? throw new InvalidOperationException("The camp's map has no spawn point.");

    public ComponentPlayerOwner? GetHero() => heroAgent;

    public MapEntity? GetTrigger(uint id) => triggerEntityDic.GetValueOrDefault(id);

    public bool TryGetEntity(uint id, out MapEntity? entity) => triggerEntityDic.TryGetValue(id, out entity);

    public override void OnSceneEnter()
    {
        Instance = this;
        base.OnSceneEnter();
    }

    public override void OnSceneReady()
    {
        base.OnSceneReady();
        InitSystem();
        SpawnPlayer(HERO_ID, SpawnPosition);
        InitUI();
        BindAllTriggers();
        allEntities!.CloseAllTargets();
        StartRounds();
    }

    public void TrainingAgain()
    {
        RespawnPlayer(SpawnPosition);
        TrainingCampTaskManager.Instance.ShutdownTask();
        StartRounds();
        InitUI();
    }

    public BattleHero SpawnPlayer(int id, Vector3 pos)
    {
        var account = Model.instance().player!;
        hero = new((uint)id, pos, HeroCfgMgr.instance.GetConfig(id)) { owner = account, fightId = account.fightId };
        account.CurrentHero = hero;
        BattleDataMgr.instance!.BattleHero = hero;
        hero.SpdBase = HeroSpeed;
        hero.HpBase = hero.MaxHp = HeroHp;
        hero.HpBasePlus = HeroHpPlus;
        Equip(hero);
        hero.RefreshProperties();

        hero.isNetObject = false;
        hero.health = hero.CHp;
        hero.IsDead = false;
        hero.level = account.lv;
        hero.campId = (uint)HeroCamp;
        InitModel(hero, OwnerTag);
        FollowWithCamera(hero);
        return hero;
    }

    public void RespawnPlayer(Vector3 pos)
    {
        if (hero?.GetGunInfo() is not { } gun)
            return;
        hero.Teleport(pos);
        gun.RefullMagzine();
        hero.BulletsRemain = (uint)gun.BulletsRemain;
        hero.owner?.SetBombRemained(GrenadeId, 1);
    }

    /// <summary>A hero whose model is missing stays without an agent; the log says why.</summary>
    public void InitModel(BattleHero hero, string tag)
    {
        hero.InitModel<PlayerNewbieInputLogic>();
        hero.resetSkillStatus();
        heroAgent = hero.agent?.Get<ComponentPlayerOwner>();
    }

    /// <summary>The interface's root is the scene's, and serves every run.</summary>
    public void InitUI()
    {
        CUIRoot.instance?.SetTouchEnable(true);
        InitBattlePage();
    }

    public void InitBattlePage()
    {
        CUIPage.ShowPage<CUIJoyStickPanel>();
        // All but the first sub-skill, which is blocked offline and would show a frozen cooldown.
        CUIJoyStickPanel.instance?.ShowAllBtn();
        CUIPage.ShowPage<CUIWeapon>();
    }

    public void CloseAllPage()
    {
        CUIPage.ClosePage<CUIJoyStickPanel>();
        CUIPage.ClosePage<CUIWeapon>();
        CUIPage.ClosePage<CUITrainingCampInfo>();
    }

    public IEnumerable<MapEntityCtrl> FindAllTriggers() => Scene.All<MapEntityCtrl>();

    public void BindAllTriggers()
    {
        foreach (var view in FindAllTriggers())
            view.onProjectileHitTrigger += OnProjectileHitTriggerHandler;
    }

    public void OnProjectileHitTriggerHandler(SceneObject invoker, MapEntityCtrl entity)
    {
        onTriggerHandler?.Invoke(invoker, entity);
        if (heroAgent.IsAlive() && hero is { IsDead: false })
            TrainingCampTaskManager.Instance.TriggerHandler(invoker, entity);
    }

    protected override void TearDown()
    {
        heroAgent = null;
        TrainingCampTaskManager.Instance.Clear();
        base.TearDown();
        SceneObject.DestroyNow(allEntities);
        Instance = null;
        trainingCampData = null;
    }

    private static void Equip(BattleHero hero)
    {
        var gun = GunData.Create(WEAPON_ID, WEAPON_ID, GunLevel) ?? throw new InvalidOperationException("The camp's gun is missing.");
        gun.BulletsRemain = FirstBullets;
        hero.EquippedWeapons!.AddGun(gun);
        gun.FireSpeed = GunFireSpeed;
        gun.FireSpdBase = GunBaseFireSpeed;
        gun.AccuBase = GunBaseAccuracy;
        hero.SetCurrentWeapon(WEAPON_ID);
        hero.BulletsRemain = (uint)gun.BulletsRemain;

        // The account still holds what was left over from its last battle.
        hero.owner!.ClearAllItems();
        hero.owner.SetBombInfo(GrenadeId, carried: 1, remained: 1);
    }

    private void InitSystem()
    {
        allEntities = Object.GetOrAdd<TrainingCampSceneEnities>();
        triggerEntityDic = MapEntityFactory.CreateLocalEntities(BattleDataMgr.battleRoomData?.MapConfigData);
        allEntities.TargetMarksList.AddRange(triggerEntityDic.Values.Where(entity => entity.TriggerType == TRIGGER_TYPE.NewbieTargetMark));
    }

    private void StartRounds() => TrainingCampTaskManager.Instance.InitTask(
        heroAgent?.Get<PlayerNewbieInputLogic>() ?? throw new InvalidOperationException("The camp's hero can't be played."));
}
