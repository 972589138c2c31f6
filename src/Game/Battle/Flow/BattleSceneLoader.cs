using System.Collections;
using Vyr.App;
using Vyr.Content;
using Vyr.Ui;

namespace Vyr.Battle;

/// <summary>
/// Loads a room's map behind the loading panel of its mode. The panel outlasts the load: it closes when the round starts.
/// </summary>
public class BattleSceneLoader : NScene
{
    private TeamBattleLoadingPanel? teamLoading;
    private TangleBattleLoadingPanel? tangleLoading;
    private TangleBattleTeamLoadingPanel? tangleTeamLoading;
    private BossBattleLoadingPanel? bossLoading;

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
        PopupM.Instance?.Clear();
        if (BattleDataMgr.battleRoomData is not { } room)
        {
            Log.Write(LogLevel.ERROR, "Battle Room Data is null!");
            return;
        }
        switch (checkLoadingPanelMode(room))
        {
            case E_LoadingPanel.NormalTeamMode:
                teamLoading = TeamBattleLoadingPanel.Show();
                teamLoading?.Data = room.Seats;
                StartCards(teamLoading?.LoadItemRenders);
                break;
            case E_LoadingPanel.NormalTangleMode:
                tangleLoading = TangleBattleLoadingPanel.Show();
                tangleLoading?.LoadItem?.SetLoader(this);
                break;
            case E_LoadingPanel.TeamTangleMode:
                tangleTeamLoading = TangleBattleTeamLoadingPanel.Show();
                tangleTeamLoading?.Data = room.Seats;
                StartCards(tangleTeamLoading?.LoadTeamItemRender);
                break;
            case E_LoadingPanel.BossMode:
                bossLoading = BossBattleLoadingPanel.Show();
                bossLoading?.Data = room.Seats;
                StartCards(bossLoading?.LoadItemRenders);
                break;
        }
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
        foreach (var panel in (ReadOnlySpan<Component?>)[teamLoading, tangleLoading, tangleTeamLoading, bossLoading])
            if (panel.IsAlive()) EngineExtends.Destroy(panel.Object);
        teamLoading = null;
        tangleLoading = null;
        tangleTeamLoading = null;
        bossLoading = null;
    }

    /// <summary>Another player has finished loading.</summary>
    public void SetLoadingSliderById(string id)
    {
        teamLoading?.GetItemRenderById(id)?.SetToLoadComplete();
        tangleTeamLoading?.GetItemRenderById(id)?.SetToLoadComplete();
        bossLoading?.GetItemRenderById(id)?.SetToLoadComplete();
    }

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
            for (var steps = cache.Cache(); steps.MoveNext();) yield return steps.Current;
        BattleDataMgr.instance?.cache = cache;
    }

    private void StartCards(IEnumerable<LoadingCard>? cards)
    {
        foreach (var card in cards ?? [])
        {
            if (card.IsHero) card.SetLoader(this);
            else card.StartOtherLoading();
        }
    }
}
