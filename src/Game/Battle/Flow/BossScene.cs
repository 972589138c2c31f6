using System.Collections;
using Vyr.App;
using Vyr.Content;
using Vyr.Ui;

namespace Vyr.Battle;

/// <summary>The boss's map on its own, without a room, fighters or HUD.</summary>
public class BossScene : BossSceneLoader;

public class BossSceneLoader : NScene
{
    private const int Level = 813002;

    private SceneObject? tangledObj;

    public override void ShowLoadUI()
    {
        if (TangleBattleLoadingPanel.Show() is not { } panel) return;
        tangledObj = panel.Object;
        panel.Get<Widget>()?.AnchorTo(LoadPanel.instance?.Object);
        panel.Bg.Picture = Asset.Load<Texture>("Textures/UI/newbie_loading", dontDestroy: true);
        panel.LoadItem.SetLoader(this);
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
