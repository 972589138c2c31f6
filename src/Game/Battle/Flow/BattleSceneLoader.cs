using System.Collections;
using Vyr.App;
using Vyr.Content;

namespace Vyr.Battle.Flow;

/// <summary>
/// Loads a room's map behind the loading panel of its mode. The panel outlasts the load: it closes when the round starts.
/// </summary>
public class BattleSceneLoader : NScene
{
    private ILoadingScreen? loading;

    public enum E_LoadingPanel
    {
        None = 0,
        NormalTeamMode = 1,
        NormalTangleMode = 2,
        TeamTangleMode = 3,
        BossMode = 4,
    }

    protected static int LevelId => BattleDataMgr.battleRoomData?.MapConfigData?.MapId ?? 0;

    public override void ShowLoadUI()
    {
        IBattleScreen.Current.ClearDialogs();
        if (BattleDataMgr.battleRoomData is not { } room)
        {
            Log.Write(LogLevel.ERROR, "Battle Room Data is null!");
            return;
        }
        loading = IBattleScreen.Current.ShowLoading(this, room);
    }

    public override void OnSceneEnter() => sceneName = "Level_" + LevelId;

    public override IEnumerator OnLoadCoroutine()
    {
        var level = LevelLoader.Open(sceneName) ?? throw new InvalidOperationException($"The map {sceneName} can't be loaded.");
        return level.Build(Preload(), LevelLoader.Options.Battle);
    }

    public override void OnSceneLoaded() => Asset.Unload(LevelLoader.DescriptionPath(sceneName));

    public void closeBattleLoadingUI()
    {
        loading?.Close();
        loading = null;
    }

    /// <summary>Another player has finished loading.</summary>
    public void SetLoadingSliderById(string id) => loading?.Complete(id);

    internal static E_LoadingPanel checkLoadingPanelMode(BattleRoomData room) => room switch
    {
        { MapMode: BattleMode.IOMode or BattleMode.NewbieMode } => E_LoadingPanel.NormalTangleMode,
        { MapMode: BattleMode.TeamIOMode } => E_LoadingPanel.TeamTangleMode,
        { HasBosses: true } => E_LoadingPanel.BossMode,
        { MapMode: BattleMode.HeadMode or BattleMode.ResourcesMode or BattleMode.RoomBombMode } => E_LoadingPanel.NormalTeamMode,
        _ => E_LoadingPanel.None,
    };

    /// <summary>Runs in the middle of the map's load, so that the managers, which are placed last, find the cache ready.</summary>
    private static IEnumerator Preload()
    {
        var cache = new BattleSceneCache();
        if (cache.LoadConfig(LevelId))
            for (var steps = cache.Cache(); steps.MoveNext();)
                yield return steps.Current;
        BattleDataMgr.instance?.cache = cache;
    }
}
