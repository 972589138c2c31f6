// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Collections;
using Vyr.App;
using Vyr.Content;

namespace Vyr.Battle.Flow;

/// <summary>The boss's map on its own, without a room, fighters or HUD.</summary>
public class BossScene : BossSceneLoader;

public class BossSceneLoader : NScene
{
    private const int Level = 813002;

    private ILoadingScreen? loading;

    public override void ShowLoadUI() => loading = IBattleScreen.Current.ShowLoading(this, "Textures/UI/newbie_loading");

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
        loading?.Close();
        loading = null;
    }
}
