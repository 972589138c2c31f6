using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Rendering;
using Vyr.Ui;

namespace Vyr.Tutorial;

/// <summary>A tutorial's battle. It places the map's entities and the hero; from there on the tutorial's script leads.</summary>
[Rank(Step = StepRank.BattleScene)]
public sealed class NewbieScene : NewbieSceneLoader
{
    private static readonly int[] PickUps = [(int)MapEntityType.smallMedicalBox, (int)MapEntityType.smallGrenadeBox];

    /// <summary>The launcher of this run; by the time of the teardown another may have taken its place.</summary>
    private SceneObject? launcher;

    /// <summary>Null unless a tutorial runs.</summary>
    public static NewbieScene? Instance { get => field.OrNull(); private set; }

    /// <summary>Null until the scene is ready, and after its teardown.</summary>
    public BattleCharacterBase? hero { get; private set; }

    private static NewbieBattleDataMgr Tutorial => NewbieBattleDataMgr.Instance;

    public override void OnSceneReady()
    {
        base.OnSceneReady();
        Tutorial.InitMapEntity();
        Tutorial.InitMapTrigger(PickUps);
        var input = TakeSeat(0);
        FollowWithCamera(hero!);
        CUIRoot.instance?.SetTouchEnable(true);
        GuideUI.ShowFrame();
        CUIPage.ShowPage<CUIJoyStickPanel>();
        CUIPage.ShowPage<CUIFloatNumber>();
        foreach (var entity in BattleDataMgr.instance!.mapEntities.Values)
            entity.renderCtrl?.onProjectileHitTrigger += OnProjectileHitTriggerHandler;
        (NewbieBehaviourMgr.Instance ?? throw new InvalidOperationException("The tutorial has no script.")).Init(input);
    }

    public void OnProjectileHitTriggerHandler(SceneObject invoker, MapEntityCtrl entity)
    {
        if (hero is { IsDead: false })
            Tutorial.OnTrigger(invoker, entity);
    }

    public void PlayerPosition(Vector3 pos) => hero?.Teleport(pos);

    /// <summary>The player goes on as the hero of another seat, in the same place.</summary>
    public void ChangeHero(int index)
    {
        var old = Tutorial.ChangeHero();
        var input = TakeSeat(index);
        BattleDataMgr.instance!.ChangeHeroEvent(old);
        input.ResetStatus(old.position);
        // From wherever the view is: it glides on if the old hero was running or aiming.
        GameCamera.Instance?.targetPlayer = hero!.agent?.Object;
        NewbieBehaviourMgr.Instance?.ResetLogic(input);
    }

    public void RebornHero()
    {
        if (hero == null)
            return;
        hero.health = hero.CHp;
        FollowWithCamera(hero);
        CUIPage.ShowPage<CUIJoyStickPanel>();
        CUIPage.ShowPage<CUIWeapon>();
    }

    public void CloseBattleHUDPage()
    {
        CUIPage.ClosePage<CUIJoyStickPanel>();
        CUIPage.ClosePage<CUIWeapon>();
    }

    protected override void WhenCreated()
    {
        Instance = this;
        launcher = NewbieUnitTest.parent;
    }

    protected override void EachStep()
    {
        base.EachStep();
        if (hero == null)
            return;
        Tutorial.SetBombArea();
        Tutorial.CountDownTriggers();
    }

    protected override void TearDown()
    {
        hero = null;
        SceneObject.DestroyNow(launcher);
        base.TearDown();
        NewbieBattleDataMgr.Clear();

        // Or widgets would wait for tips in every later battle.
        NewbieBasicData.Destroy();
    }

    private PlayerNewbieInputLogic TakeSeat(int index)
    {
        var fighter = Tutorial.InitNewbieCharacters(BattleDataMgr.battleRoomData!.Seats![index].Player!);
        var input = fighter.agent?.Get<PlayerNewbieInputLogic>() ?? throw new InvalidOperationException($"Seat {index} can't be played.");
        hero = fighter;
        return input;
    }
}
