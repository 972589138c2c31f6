using System.Collections;

namespace Vyr.Battle;

/// <summary>The boss's map on its own, without a room, fighters or HUD.</summary>
public class BossScene : BossSceneLoader;

public class BossSceneLoader : NScene
{
    private const int Level = 813002;

    private SceneObject? tangledObj;

    public override void ShowLoadUI()
    {
        var screen = LoadPanel.instance?.Object;
        tangledObj = Asset.Instantiate("UIs/GamePlayUI/UI_TangledLoadingPanel", screen, dontDestroy: true);
        if (tangledObj == null) return;
        tangledObj.Get<Widget>()?.AnchorTo(screen);
        tangledObj.Find("panel/Bg")?.Get<TextureWidget>()?.Picture = Asset.Load<Texture>("Textures/UI/newbie_loading", dontDestroy: true);
        tangledObj.GetInChildren<TanglePlayerLoadItemRender>()?.SetLoader(this);
    }

    public override void OnSceneEnter()
    {
        sceneName = "Level_" + Level;
        BattleDataMgr.battleRoomData = new() { Seats = [], MapKey = Level, MapId = Level };
    }

    public override IEnumerator OnLoadCoroutine() =>
        LevelLoader.Open(sceneName)?.Build(options: LevelLoader.Options.Boss) ?? base.OnLoadCoroutine();

    public override void OnSceneLoaded() => Asset.Unload(LevelLoader.DescriptionPath(sceneName));

    public override void CloseLoadUI()
    {
        SceneObject.Destroy(tangledObj.OrNull());
        tangledObj = null;
    }
}
