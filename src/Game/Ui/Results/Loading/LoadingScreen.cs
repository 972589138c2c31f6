using Vyr.App;
using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Content;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>
/// Covers a battle while it loads. It lies on the loading panel, so it outlives the scene switch until the loader destroys it.
/// </summary>
public abstract class LoadingScreen : Component, ILoadingScreen
{
    public virtual void Complete(string playerId) { }

    public void Close()
    {
        if (this.IsAlive())
            EngineExtends.Destroy(Object);
    }

    protected static T? Show<T>(string template) where T : LoadingScreen
    {
        var screen = Asset.Instantiate(template, LoadPanel.instance?.Object, dontDestroy: true);
        screen?.SetActive(true);
        screen?.Get<UiRect>()!.Alpha = 0;
        return screen?.Get<T>();
    }

    protected abstract void SetUp();

    /// <summary>
    /// Grids and anchors take their places as they start, which is a frame after the screen was made. Here that is a long one: the map loads.
    /// </summary>
    protected sealed override void WhenStarted()
    {
        SetUp();
        Get<UiRect>()!.Alpha = 1;
    }

    /// <summary>To the edges of the screen and a little beyond, so that rounding leaves no gap.</summary>
    protected static void Cover(Widget background) => background.AnchorTo(null, left: -1, bottom: -2, right: 3);
}

/// <summary>A loading screen with a card for each seat.</summary>
public abstract class SeatsLoadingScreen<TCard> : LoadingScreen where TCard : LoadingCard
{
    [NotAuthored] public BattleRoomData.SeatData[]? m_Data;

    /// <summary>Writing builds the cards.</summary>
    public BattleRoomData.SeatData[]? Data
    {
        get => m_Data;
        set
        {
            m_Data = value;
            commitData();
        }
    }

    /// <summary>In seat order; null until the seats are known.</summary>
    public List<TCard>? LoadItemRenders { get; private set; }

    public TCard? GetItemRenderById(string? id) => LoadItemRenders?.Find(card => card.data?.Player?.Id == id);

    public override void Complete(string playerId) => GetItemRenderById(playerId)?.SetToLoadComplete();

    public virtual void commitData()
    {
        if (m_Data == null)
            return;
        LoadItemRenders = [];
        foreach (var seat in m_Data)
        {
            if (seat == null || MakeCard(seat) is not { } card)
                continue;
            card.data = seat;
            LoadItemRenders.Add(card);
        }
    }

    /// <summary>Placed, but not filled yet. Null for a seat that gets no card.</summary>
    protected abstract TCard? MakeCard(BattleRoomData.SeatData seat);
}

/// <summary>A loading screen whose cards stand in grids, above a tip for the battle's mode.</summary>
public abstract class GridLoadingScreen : SeatsLoadingScreen<PlayerLoadItemRender>
{
    protected const string RoomPicture = "Textures/UI/UI_TeamRoom_Bg";

    public TextureWidget m_Bg = null!;
    public Label m_TipTitle = null!;
    public Label m_TipContent = null!;

    protected virtual float CardScale => 1;

    public override void commitData()
    {
        base.commitData();
        if (m_Data != null)
            ShowTip();
    }

    /// <summary>Null for a camp that has no place on this screen.</summary>
    protected abstract Grid? GridOf(uint camp);

    protected override PlayerLoadItemRender? MakeCard(BattleRoomData.SeatData seat)
    {
        if (seat.Status == (uint)SeatStatus.Free)
            return null;
        if (Asset.Instantiate("UIs/PlayerBattleLoad", null, dontDestroy: true) is not { } card)
            return null;
        var grid = GridOf(seat.Player?.Camp ?? 0);
        PrefabHelper.AddChild(grid?.Object ?? Object, card);
        card.SetActive(true);

        // Still a child of this screen, so that it is destroyed with it.
        card.LocalScale = new Vector3(grid == null ? 0 : CardScale);
        return card.Get<PlayerLoadItemRender>();
    }

    protected override void SetUp()
    {
        m_TipTitle.Text = Language.GetValue("LoadingUI_02");
        Cover(m_Bg);
    }

    private void ShowTip()
    {
        var mode = BattleDataMgr.battleRoomData?.MapConfigData?.ModeType;
        var tips = LoadingTipsCfgMgr.instance.ItemTable.Values.Where(tip => tip.ModeType == mode).ToList();
        if (tips.Count > 0)
            m_TipContent.Text = tips[Random.Shared.Next(tips.Count)].Word;
    }
}
