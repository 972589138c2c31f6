using Vyr.Battle.Flow;
using Vyr.Controls;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>
/// The map in the corner of the screen. Its picture scrolls under the local player; team mates beyond its edge show as arrows on
/// the border, and enemies only while they are near and in the open. It also opens and closes the world map.
/// </summary>
public sealed partial class MiniMapCtr : MapView
{
    /// <summary>Folds the mini map away, and unfolds it.</summary>
    public Button closeMinimapBtn = null!;

    public Button openWorldmapBtn = null!;
    public Button closeWorldmapBtn = null!;

    /// <summary>Its widget gives the mini map's size.</summary>
    public SceneObject minimapPanel = null!;

    public SceneObject worldmapPanel = null!;

    /// <summary>The picture.</summary>
    public SceneObject miniMap = null!;

    public Sprite? miniMapBg;

    /// <summary>The inactive original of a lettered marker.</summary>
    public SceneObject resPoint = null!;

    /// <summary>The mini map is shown, and follows the battle.</summary>
    public bool bEnableUpdate = true;

    public static MiniMapCtr? instance { get => field.OrNull(); private set; }

    public bool isWorldMapShow { get; private set; }

    protected override float CorpseSeconds => GlobalVarCfgMgr.CORPSE_TIME;

    protected override void WhenCreated()
    {
        if (instance != null)
            EngineLog.Error("Instance of MiniMapCtr already exists!");
        else
            instance = this;
    }

    protected override void WhenStarted()
    {
        base.WhenStarted();
        MeasurePanel(minimapPanel.Get<Widget>()!.Size);
        var model = Model.instance();
        model.UpdateMiniMapInvestigateStatus.Add(SetBuffStatus);
        model.BattleRoundEnd.Add(RoundEnd);
        model.ShowTeamFastCommandTitleWord.Add(ShowPlayerFastCommandState);
        Map.Init();
        ShowPicture(miniMap, "Textures/Map/map_");
        UiEvents.Of(closeMinimapBtn.Object).Click.Set(OnCloseOrOpenMinimapClick);
        UiEvents.Of(openWorldmapBtn.Object).Click.Set(OnOpenWorldmapClick);
        UiEvents.Of(closeWorldmapBtn.Object).Click.Set(OnCloseWorldmapClick);
    }

    protected override void WhenDestroyed()
    {
        base.WhenDestroyed();
        var model = Model.instance();
        model.UpdateMiniMapInvestigateStatus.Remove(SetBuffStatus);
        model.BattleRoundEnd.Remove(RoundEnd);
        model.ShowTeamFastCommandTitleWord.Remove(ShowPlayerFastCommandState);
        // The next battle's mini map may have started already.
        if (instance != null && instance != this)
            return;
        Map.OnDestroy();
        instance = null;
    }

    protected override void EachFrame()
    {
        if (!bEnableUpdate || LocalHero is not { } hero)
            return;
        miniMap.LocalPosition = Map.ConvertPosition(hero.model!.Position, MapModel.MapCtrType.Mini, false);
        BuildLetters();
        UpdateMarkers(hero);
        _UpdateFastCommandSenderState();
    }

    public void OnCloseOrOpenMinimapClick(SceneObject? clicked)
    {
        bEnableUpdate = !bEnableUpdate;
        minimapPanel.SetActive(bEnableUpdate);
        closeMinimapBtn.Object.Find("Icon")?.LocalEuler = new(0, 0, bEnableUpdate ? 0 : 180);
    }

    /// <summary>The fighter stands still while the player reads the map.</summary>
    public void OnOpenWorldmapClick(SceneObject? clicked)
    {
        ShowWorldMap(true);
        Model.instance().OpenWorldMap.Dispatch();
        PlayerInputAdapter.GetInstance().Pause(true);
    }

    public void OnCloseWorldmapClick(SceneObject? clicked)
    {
        ShowWorldMap(false);
        PlayerInputAdapter.GetInstance().Pause(false);
    }

    public void RoundEnd(byte winningCamp)
    {
        if (isWorldMapShow)
            OnCloseWorldmapClick(null);
    }

    protected override Vector3 ToMap(Vector3 position) =>
        Map.ConvertPosition(position, MapModel.MapCtrType.Mini, true) + miniMap.LocalPosition;

    private void ShowWorldMap(bool show)
    {
        isWorldMapShow = show;
        worldmapPanel.SetActive(show);
    }

    /// <summary>The areas arrive from the server some time after the page has opened.</summary>
    private void BuildLetters()
    {
        if (Map.mResPoint != null)
            return;
        if (Mode == BattleMode.ResourcesMode && BattleDataMgr.instance!.ResourceModeData is not { FixedOccupyAreaTriggers.Count: > 0 })
            return;
        Map.InitResourcesPos(resPoint, miniMap, out var markers, MapModel.MapCtrType.Mini);
        Map.mResPoint = markers;
    }
}
