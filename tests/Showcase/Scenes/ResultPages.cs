using Newtonsoft.Json.Linq;

namespace Showcase.Scenes;

/// <summary>One of the client's own result pages, over a made-up battle. In play the scripts' views show the result instead.</summary>
public abstract class ResultScene<TPage>(int mapRow) : IShowcaseScene where TPage : ResultPage, new()
{
    public abstract string About { get; }

    public void Open()
    {
        AtOnce.LoadTables();
        var stage = new HudStage(mapRow);
        BattleDataMgr.battleRoomData!.IsMatch = true;
        var camps = BattleDataMgr.battleRoomData.MapConfigData!.CampAmount;
        var players = stage.Fighters.Select((fighter, i) => new JObject
        {
            ["PlayerOnlyId"] = fighter.fightId,
            ["Camp"] = camps > 2 ? i % camps + 1 : fighter.campId,
            ["KillNum"] = 12 - i,
            ["DeadNum"] = 3 + i % 4,
            ["AssistsTimes"] = i * 7 % 6,
            ["Rank"] = i + 1,
            ["Score"] = 900 - 70 * i,
            ["Exp"] = 900 - 70 * i,
            ["BattleLv"] = 11 - i,
            ["FightScoreLv"] = 1 + i / 2 % 4,
            ["DamagePercent"] = 30 - 5 * i,
            ["BearDamage"] = 4000 + 310 * i,
            ["Escape"] = i == 8,
            ["Damage"] = new JObject { ["Guns"] = new JObject { ["113011"] = 11_000 - 900 * i } },
            ["Title"] = new JObject { [$"{i % 6 + 1}"] = i % 2 },
        });
        CUIPage.ShowPage<TPage>(new JObject
        {
            ["result"] = new JObject
            {
                ["MapId"] = mapRow,
                ["WinCamp"] = 1,
                ["CombatDur"] = 312,
                ["Score"] = new JArray(40, 33),
                ["Balance"] = new JArray(players),
            },
            ["awards"] = JArray.Parse(
                """[{"type": 1, "count": 62}, {"type": 101, "count": 53}, {"type": 102, "id": 261001, "count": 1}]"""),
        });
    }
}

public sealed class TeamResult() : ResultScene<CUIResult>(801011)
{
    public override string About => "The client's own result of two camps, after its five seconds of ending";
}

public sealed class BossResult() : ResultScene<CUIBossResult>(801201)
{
    public override string About => "The client's own result of a boss fight, after five seconds";
}

public sealed class FreeForAllResult() : ResultScene<CUITangledResult>(801101)
{
    public override string About => "The client's own ranking of a free-for-all";
}

public sealed class CrewsResult() : ResultScene<CUITangledResult>(801131)
{
    public override string About => "The client's own ranking of crews, which unfold";
}
