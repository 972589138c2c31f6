using System.Collections;
using Vyr.App;
using Vyr.Battle.Actors;
using Vyr.Battle.Map;
using Vyr.Battle.Net;
using Vyr.Battle.Weapons;
using Vyr.Content;
using Vyr.Lobby;
using Vyr.Rendering;

namespace Vyr.Battle.Flow;

/// <summary>The scene of a room battle: starts HUD, camera and music once the fighters are known, ticks them, and tears all down.</summary>
[Rank(Step = StepRank.BattleScene)]
public partial class BattleScene : BattleSceneLoader
{
    private const uint PingIntervalMs = 10_000;
    private const float ReadySeconds = 1;

    /// <summary>An update may add or remove fighters.</summary>
    private readonly List<BattleCharacterBase> updating = [];

    private MsgHook? resultHook;
    private uint lastPingTime;

    /// <summary>From the moment that the director chooses the scene until its exit.</summary>
    public static BattleScene? instance { get => field.OrNull(); private set; }

    public override void OnSceneEnter()
    {
        base.OnSceneEnter();
        RakNetManager.instance.OnConnectErrorHandler.Add(onServerErrorHandler);
        if (BattleDataMgr.instance is not { } battle)
            return;
        battle.LocalInitSucceededHandler.Add(onLocalInitSucceeded);
        resultHook = battle.ShowBattleEndPanel;
        MsgM.RegisterDoneHook(Opcode.RoomBattleEnd, nameof(BattleScene), resultHook);
    }

    public override void OnSceneLoaded()
    {
        base.OnSceneLoaded();
        IBattleScreen.Current.Prepare();
        Asset.Instantiate("Battle/Campaign", null);
        Asset.Instantiate("Battle/PXNController", null);
    }

    public override IEnumerator OnSceneReadyCoroutine()
    {
        BattleDataMgr.instance?.RequestBattleInfo();
        var end = Clock.PreciseGameTime + ReadySeconds;

        // The wait has frames to spare; otherwise each gun's first shot would stall the fight to fill its pools.
        foreach (var performance in BattleDataMgr.instance?.cache?.GunfirePerformances.ToArray() ?? [])
        {
            BattleFXMgr.Instance?.Prewarm(performance);
            if (Clock.PreciseGameTime < end)
                yield return null;
        }

        // The director steps this once a frame, whatever it yields.
        while (Clock.PreciseGameTime < end)
            yield return null;
    }

    public override void OnSceneReady()
    {
        if (checkPopErrorPanel())
            closeBattleLoadingUI();
    }

    public override void OnSceneExit(NScene? nextScene)
    {
        Model.instance().isJoinedBattle = true;
        BattleRoomDataCtrl.Destroy();
        if (resultHook != null)
            MsgM.RemoveDoneHook(Opcode.RoomBattleEnd, resultHook);
        RakNetManager.instance.OnConnectErrorHandler.Remove(onServerErrorHandler);

        // The panel survives scene loads, and a battle can be left before its first round.
        closeBattleLoadingUI();
        DestroyBattle();
        RakNetManager.instance.Clear();
        instance = null;
    }

    /// <summary>The teardown that room battles and offline battles share: pages, fighters, managers, camera and pools.</summary>
    public static void DestroyBattle()
    {
        BattleMusic.Stop();
        IBattleScreen.Current.ClosePages();
        SceneObject.Destroy(BattleFXMgr.Instance?.Object);
        SceneObject.Destroy(ProjectileManager.Instance?.Object);
        BattleDataMgr.instance?.Destroy();
        BattleAudioManager.Instance?.Destroy();
        WeaponManager.Instance?.Clear();
        SkillEffectCache.Instance?.Clear();
        SceneShadowManager.Instance?.Clear();
        SceneObject.Destroy(GameCamera.Instance?.Object);
        GameCamera.Instance = null;
        TemplatePools.DestroyAllClones();
    }

    protected override void WhenCreated() => instance = this;

    protected override void EachStep()
    {
        if (BattleDataMgr.instance is not { } battle)
            return;
        if (RakNetManager.currentTime - lastPingTime > PingIntervalMs)
            startPing();
        if (BattleDataMgr.battleRoomData is not { } room || battle.BattleHero is not { } hero)
            return;
        if (battle.IsLocalInitSucceeded)
        {
            hero.Update();
            updating.Clear();
            updating.AddRange(battle.mapCharacters.Values);
            foreach (var fighter in updating)
                fighter.Update();
        }
        if (room.MapMode == BattleMode.RoomBombMode && hero.agent.IsAlive())
            battle.IsHeroInBombSetArea = hero.HeroType != E_HeroType.Mecha && IsAtSite(hero.agent.Position, room, battle.roomBombData);
    }

    /// <summary>Once the bomb is planted, only its own site counts.</summary>
    private static bool IsAtSite(Vector3 place, BattleRoomData room, RoomBombData? bomb)
    {
        if (room.BombSiteAt(place) is not { } site)
            return false;
        return bomb?.Status != E_RoomBombStatus.Put || (room.BombSiteAt(bomb.position) ?? site) == site;
    }

    private void startPing()
    {
        lastPingTime = RakNetManager.currentTime;
        BattleDataMgr.instance?.SendPing();
    }

    private void onLocalInitSucceeded()
    {
        if (checkPopErrorPanel())
        {
            closeBattleLoadingUI();
            return;
        }
        if (BattleDataMgr.instance?.BattleHero is not { } hero || BattleDataMgr.battleRoomData is not { } room)
        {
            Log.Write(LogLevel.ERROR, "Battle Hero data not received or initialize failed!");
            return;
        }
        hero.InitModel();
        IBattleScreen.Current.OpenPages(room);
        GameCamera.Instance?.StartAt(hero.agent?.Object);
        BattleMusic.Play(LevelId);
        startPing();
    }

    /// <summary>Each of the scene's routines runs at most once at a time.</summary>
    private void Restart(ref Routine? routine, IEnumerator body)
    {
        routine?.Stop();
        routine = StartRoutine(body);
    }
}
