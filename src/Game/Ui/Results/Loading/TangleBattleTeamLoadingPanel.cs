using Vyr.Battle.Flow;

namespace Vyr.Ui;

/// <summary>A card's place on the loading screen of several camps; <c>index</c> counts from 1 within its camp.</summary>
public sealed class TanglePlayerLoadItemPos
{
    public int index;
    public Vector3 itemPos;
    public bool isUsed;
}

/// <summary>The loading screen of up to four camps, each with three fixed places for cards.</summary>
public sealed class TangleBattleTeamLoadingPanel : SeatsLoadingScreen<TanglePlayerLoadItemRender>
{
    private const int SlotsPerCamp = 3;

    private static readonly Vector2[][] SlotPositions =
    [
        [new(-155, 256), new(1, 169), new(158, 256)],
        [new(321, -1), new(481, 90), new(481, -90)],
        [new(-156, -252), new(1, -164), new(156, -252)],
        [new(-454, 89), new(-454, -89), new(-299, 0)],
    ];

    public SceneObject panelBg = null!;
    public TextureWidget bg = null!;
    public SceneObject? teamLoadItemRender;

    /// <summary>The slots by seen camp, in rising order.</summary>
    private readonly SortedDictionary<uint, TanglePlayerLoadItemPos[]> teamDic = [];

    public List<TanglePlayerLoadItemRender>? LoadTeamItemRender => LoadItemRenders;

    public static TangleBattleTeamLoadingPanel? Show() => Show<TangleBattleTeamLoadingPanel>("UIs/GamePlayUI/UI_TangledTeamLoadingPanel");

    public override void commitData()
    {
        var camps = BattleDataMgr.battleRoomData?.MapConfigData?.CampAmount ?? 0;
        for (var camp = 1u; camp <= camps; camp++)
            teamDic[camp] = SlotsOf(camp);
        base.commitData();
    }

    protected override TanglePlayerLoadItemRender? MakeCard(BattleRoomData.SeatData seat)
    {
        if (teamLoadItemRender?.Clone(panelBg).Get<TanglePlayerLoadItemRender>() is not { } card)
            return null;
        TakeSlot(card, BattleDataMgr.SeenCamp(seat.Player?.Camp ?? 0));
        card.Object.SetActive(true);
        return card;
    }

    protected override void SetUp() => Cover(bg);

    private static TanglePlayerLoadItemPos[] SlotsOf(uint camp)
    {
        var positions = SlotPositions.ElementAtOrDefault((int)camp - 1) ?? new Vector2[SlotsPerCamp];
        return [.. positions.Select((position, i) => new TanglePlayerLoadItemPos { index = i + 1, itemPos = new(position, 0) })];
    }

    /// <summary>A seat without a camp takes the first free slot of any.</summary>
    private void TakeSlot(TanglePlayerLoadItemRender card, uint wantedCamp)
    {
        foreach (var (camp, slots) in teamDic)
        {
            if ((wantedCamp != 0 && wantedCamp != camp) || Array.Find(slots, slot => !slot.isUsed) is not { } free)
                continue;
            free.isUsed = true;
            card.CampId = (int)camp;
            card.Object.LocalPosition = free.itemPos;
            return;
        }
    }
}
