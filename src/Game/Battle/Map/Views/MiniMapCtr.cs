using Vyr.Battle.Flow;
using Vyr.Controls;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>
/// The map in the corner of the screen. Its picture scrolls under the local player, until its edge is reached; team mates beyond the panel
/// show as arrows on the border, and enemies only while they are near and in the open. It also opens and closes the world map.
/// </summary>
public sealed partial class MiniMapCtr : MapView
{
    /// <summary>Half a letter, and the panel's frame.</summary>
    private const float LetterMargin = 16;

    public Button? closeMinimapBtn;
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

    /// <summary>The lettered markers, each with its place on the picture.</summary>
    private (SceneObject Marker, Vector3 Place)[] letters = [];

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
        if (closeMinimapBtn != null)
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
        Scroll(hero.model!.Position);
        BuildLetters();
        KeepLettersInside();
        UpdateMarkers(hero);
        _UpdateFastCommandSenderState();
    }

    /// <summary>The player stands in the middle, except where half of the panel would be empty.</summary>
    private void Scroll(Vector3 player)
    {
        var picture = miniMap.Get<Widget>()!.Size * miniMap.LocalScale.AsVector2();
        var reach = new Vector3(Vector2.Max(picture - m_MinMapRect.Size, Vector2.Zero) / 2, 0);
        miniMap.LocalPosition = Vector3.Clamp(Map.ConvertPosition(player, MapModel.MapCtrType.Mini, false), -reach, reach);
        playerArrow.LocalPosition = fastCommandState.LocalPosition = ToMap(player);
    }

    public void OnCloseOrOpenMinimapClick(SceneObject? clicked)
    {
        bEnableUpdate = !bEnableUpdate;
        minimapPanel.SetActive(bEnableUpdate);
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
        letters = [.. miniMap.Children.Select(marker => (marker, marker.LocalPosition))];
    }

    /// <summary>The goals stay in sight: beyond the panel's edge a letter waits whole at that edge.</summary>
    private void KeepLettersInside()
    {
        var view = miniMap.Parent!;
        var reach = new Vector3(m_MinMapRect.Width / 2 - LetterMargin, m_MinMapRect.Height / 2 - LetterMargin, 0);
        foreach (var (marker, place) in letters)
        {
            var inside = Vector3.Clamp(view.ToLocal(miniMap.ToWorld(place)), -reach, reach);
            marker.LocalPosition = miniMap.ToLocal(view.ToWorld(inside));
        }
    }
}
