using System.Collections;
using Vyr.App;
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Weapons;
using Vyr.Content;
using Vyr.Rendering;
using Vyr.Ui;

namespace Vyr.Tutorial;

/// <summary>
/// What tutorials and the training camp share: a battle without a room server, from the loading screen to the teardown.
/// </summary>
public abstract class OfflineScene : NScene
{
    private const string LoadingPicture = "Textures/UI/newbie_loading";

    private TangleBattleLoadingPanel? loadingPanel;
    private bool isEntered;

    /// <summary>Null until the scene is ready.</summary>
    public SceneObject? Campaign { get; private set; }

    protected static int LevelId => (int)(BattleDataMgr.battleRoomData?.MapKey ?? 0);

    /// <summary>The local player's camp.</summary>
    protected abstract CAMP_ENUM HeroCamp { get; }

    public override void ShowLoadUI()
    {
        loadingPanel = TangleBattleLoadingPanel.Show();
        loadingPanel?.Bg.Picture = Asset.Load<Texture>(LoadingPicture, dontDestroy: true);
        loadingPanel?.LoadItem.SetLoader(this);
    }

    public override void CloseLoadUI()
    {
        // The panel's own routine, because this scene may be gone before it ends.
        if (loadingPanel.IsAlive())
            loadingPanel.StartRoutine(CloseWhenSmooth(loadingPanel));
        loadingPanel = null;
    }

    // Not earlier: the scene before may be a battle too, and its exit clears the room and the battle's state.
    public override void OnSceneEnter()
    {
        isEntered = true;
        BattleDataMgr.instance ??= new();
        BattleDataMgr.instance.HeroCampId = (uint)HeroCamp;
        OpenRoom();
        sceneName = "Level_" + LevelId;
    }

    public override IEnumerator OnLoadCoroutine()
    {
        var level = LevelLoader.Open(sceneName) ?? throw new InvalidOperationException($"The map {sceneName} can't be loaded.");
        return level.Build(Preload());
    }

    public override void OnSceneLoaded() => Asset.Unload(LevelLoader.DescriptionPath(sceneName));

    /// <summary>Derived scenes call this first, then place entities and hero.</summary>
    public override void OnSceneReady()
    {
        CUIRoot.InitRoot();
        Campaign = Asset.Instantiate("Battle/Campaign", null);
        BattleMusic.Play(LevelId);
        if (DamageManager.Instance == null)
            DamageManager.Create();
    }

    public override void OnSceneExit(NScene? nextScene) => DestroyScene();

    /// <summary>The account is logged in, so there is a lobby to go to.</summary>
    public override void OnLoadFailed() => Load<MainScene>();

    /// <summary>A second call does nothing, so that it can't harm the battle that follows.</summary>
    public void DestroyScene()
    {
        if (!isEntered)
            return;
        isEntered = isLoaded = false;
        TearDown();
    }

    /// <summary>Sets <see cref="BattleDataMgr.battleRoomData"/>; its <c>MapKey</c> names the level.</summary>
    protected abstract void OpenRoom();

    /// <summary>A cache with its lists filled, which the loader then preloads.</summary>
    protected abstract BaseBattleSceneCache CreateCache();

    /// <summary>Runs once. Derived scenes stop what is theirs first.</summary>
    protected virtual void TearDown()
    {
        SceneObject.DestroyNow(Campaign);
        BattleScene.DestroyBattle();
        BattleRoomDataCtrl.Destroy();
    }

    /// <summary>Skills recharge in the hero's update.</summary>
    protected override void EachStep()
    {
        if (isEntered)
            BattleDataMgr.instance?.BattleHero?.Update();
    }

    protected static void FollowWithCamera(BattleCharacterBase hero) => GameCamera.Instance?.StartAt(hero.agent?.Object);

    private static IEnumerator CloseWhenSmooth(TangleBattleLoadingPanel panel)
    {
        while (Rendering.Campaign.Instance is { IsWarmingUp: true })
            yield return null;
        EngineExtends.Destroy(panel.Object);
    }

    private IEnumerator Preload()
    {
        var cache = CreateCache();
        for (var steps = cache.Cache(); steps.MoveNext();)
            yield return steps.Current;
        BattleDataMgr.instance?.cache = cache;
    }
}
