using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>Hold the Beach: a camp that stands alone in an area takes it, and areas earn points. Extra areas open now and then.</summary>
internal sealed class AreaMode : RoomMode
{
    /// <summary>Clients hide a taken extra area 2 s later, even if it has opened again by then.</summary>
    private const int ReopenAfterMs = 3000;

    private readonly ModeResourcemodeVo rules;
    private readonly Area[] areas;

    /// <summary>For each camp the fixed areas by distance from its start, but the middle last: it draws enough fighters anyway.</summary>
    private readonly Area[][] favourites;

    private readonly int[] points = new int[2];
    private readonly int payIntervalMs;
    private readonly int extraIntervalMs;
    private readonly float fixedStep;
    private readonly float extraStep;

    public AreaMode(Room room) : base(room)
    {
        rules = room.Tables.AreaRules[room.Map.Id];
        payIntervalMs = BattleTables.Whole(rules.ResourceUnitTime);
        extraIntervalMs = BattleTables.Whole(rules.TempCaptureCdTime);
        fixedStep = BattleTables.Whole(rules.CaptureSpd);
        extraStep = BattleTables.Whole(rules.TempCaptureSpd) * rules.CaptureSpdTime / 1000f;
        areas =
        [
            .. from spot in room.Spots
               where TriggerRules.IsArea(spot)
               let zone = new MapObject(room.NewId(), room.Tables.Triggers[spot.EntityId], spot.Place(), spot.RotatingY)
               select new Area(zone, isExtra: spot.Display == 0),
        ];
        favourites = [FavouritesOf(camp: 1), FavouritesOf(camp: 2)];
    }

    public override IReadOnlyList<int> Scores => points;

    public override void Step()
    {
        var timeMs = Room.RoundTimeMs;
        if (timeMs % rules.CaptureSpdTime == 0)
            foreach (var area in areas)
                Capture(area);
        if (timeMs % payIntervalMs == 0)
            foreach (var area in areas)
                Pay(area);
        if (timeMs % extraIntervalMs == 0)
            OpenExtraAreas();
        if (Math.Max(points[0], points[1]) >= rules.ResourceScore)
            Room.Decide(Leader);
    }

    public override bool Serve(RoomConnection client, BaseMessage request)
    {
        if (request is not InGetOccupyAreaInfo)
            return false;
        client.Send(DescribeAreas());
        return true;
    }

    public OutGetOccupyAreaInfo DescribeAreas()
    {
        var info = new OutGetOccupyAreaInfo
        {
            fixedAreas = [.. areas.Where(area => !area.IsExtra).Select(DescribeFixed)],
            tempAreas = [.. areas.Where(area => area.IsExtra).Select(DescribeExtra)],
        };
        info.points.AddRange([(uint)points[0], (uint)points[1]]);
        return info;
    }

    /// <summary>Bots go to the nearest area that isn't safely theirs. Each leans to an area of its own, so that they spread out.</summary>
    public override BotGoal? Direct(Bot bot)
    {
        const float HeldPenalty = 40, FavouriteBonus = 14, ExtraBonus = 6;
        var fighter = bot.Fighter;

        var favourite = favourites[fighter.Camp - 1][NumberOf(fighter) % favourites[0].Length];
        var best = areas[0];
        var bestCost = float.MaxValue;
        foreach (var area in areas)
        {
            if (!area.IsOpen)
                continue;
            var isSafe = area.Progress * SignOf(fighter.Camp) >= rules.CaptureValue * (area.Zone.Touches(fighter.Position, 0) ? 1 : 0.8f);
            var cost = fighter.Position.DistanceTo(area.Zone.Position) + (isSafe ? HeldPenalty : 0)
                - (area == favourite ? FavouriteBonus : 0) - (area.IsExtra ? ExtraBonus : 0);
            if (cost >= bestCost)
                continue;
            best = area;
            bestCost = cost;
        }
        return new(best.Zone.Position, best.Zone.Radius - 0.4f);
    }

    /// <summary>Progress is positive for camp 1.</summary>
    private static int SignOf(int camp) => camp == 1 ? 1 : -1;

    private static OutFixedAreaInfo DescribeFixed(Area area) => new()
    {
        id = area.Zone.Id,
        triggerId = (uint)area.Zone.Row.TriggerId,
        campId = (byte)area.Holder,
        process = (short)area.Progress,
        locX = area.Zone.Position.X,
        locY = area.Zone.Position.Y,
        rotate = area.Zone.Yaw,
    };

    private static OutTempAreaInfo DescribeExtra(Area area) => new()
    {
        id = area.Zone.Id,
        triggerId = (uint)area.Zone.Row.TriggerId,
        active = (byte)(area.IsOpen ? 1 : 0),
        process = (short)area.Progress,
        locX = area.Zone.Position.X,
        locY = area.Zone.Position.Y,
        rotate = area.Zone.Yaw,
    };

    private Area[] FavouritesOf(int camp) =>
    [
        .. from area in areas
           where !area.IsExtra
           let place = area.Zone.Position
           orderby MathF.Abs(place.Y) descending, place.X * SignOf(camp)
           select area,
    ];

    private static bool IsIn(Area area, Fighter fighter) => fighter.IsAlive && fighter.IsPlayer && area.Zone.Touches(fighter.Position, 0);

    /// <summary>The camp that stands in the area alone; 0 if none or both do.</summary>
    private int SoleCampIn(Area area)
    {
        var camp = 0;
        foreach (var fighter in Room.Fighters)
        {
            if (!IsIn(area, fighter))
                continue;
            if (camp != 0 && camp != fighter.Camp)
                return 0;
            camp = fighter.Camp;
        }
        return camp;
    }

    private void Capture(Area area)
    {
        if (!area.IsOpen || SoleCampIn(area) is not (> 0 and var camp))
            return;
        var limit = area.IsExtra ? ModeResourcemodeVo.TemporaryAreaPoints : rules.CaptureValue;
        var progress = Math.Clamp(area.Progress + SignOf(camp) * (area.IsExtra ? extraStep : fixedStep), -limit, limit);
        if (progress == area.Progress)
            return;
        area.Progress = progress;
        Room.Send(new OutAreaOccupyProcess { id = area.Zone.Id, process = (short)progress });

        var needed = area.IsExtra ? ModeResourcemodeVo.TemporaryAreaPoints : rules.CaptureValue * rules.CaptureChangePercent / 100;
        var holder = progress >= needed ? 1 : progress <= -needed ? 2 : 0;
        if (holder == area.Holder)
            return;
        area.Holder = holder;
        if (holder == 0)
            return;

        foreach (var fighter in Room.Fighters)
            if (IsIn(area, fighter))
                fighter.Result.Objectives++;
        if (!area.IsExtra)
            return;
        area.IsOpen = false;
        area.TakenAtMs = Room.NowMs;
        Room.Send(new OutTempAreaOccupied { id = area.Zone.Id, campId = (byte)holder, point = Award(holder, rules.TempCaptureScore) });
    }

    private void Pay(Area area)
    {
        if (area.IsExtra || area.Holder == 0)
            return;
        Room.Send(new OutFixedAreaPointAdd
        {
            id = area.Zone.Id,
            campId = (byte)area.Holder,
            point = Award(area.Holder, rules.ResourceUnitSpd),
        });
    }

    /// <returns>What was added; a score stops at the winning one.</returns>
    private uint Award(int camp, int amount)
    {
        amount = Math.Min(amount, rules.ResourceScore - points[camp - 1]);
        points[camp - 1] += amount;
        return (uint)amount;
    }

    private void OpenExtraAreas()
    {
        for (var open = areas.Count(area => area.IsExtra && area.IsOpen); open < rules.TempCaptureNum; open++)
        {
            var closed = Array.FindAll(areas, area => !area.IsOpen && Room.NowMs - area.TakenAtMs >= ReopenAfterMs);
            if (closed.Length == 0)
                return;
            var area = Room.Random.Pick(closed);
            area.IsOpen = true;
            area.Progress = 0;
            area.Holder = 0;
            Room.Send(DescribeExtra(area));
        }
    }

    private sealed class Area(MapObject zone, bool isExtra)
    {
        public MapObject Zone => zone;
        public bool IsExtra { get; } = isExtra;
        public bool IsOpen { get; set; } = !isExtra;
        public float Progress { get; set; }
        public int Holder { get; set; }
        public int TakenAtMs { get; set; } = Fighter.LongAgoMs;
    }
}
