using Vyr.Battle;
using Vyr.Protocol;

namespace Vyr.Servers.Battle;

/// <summary>Coming and going: entering, rejoining, being cut off and leaving.</summary>
internal sealed partial class Room
{
    /// <summary>Fight ids of bots that replace leavers count from here, clear of the lobby's own.</summary>
    private const int FirstReplacementNumber = 1001;

    private readonly List<Fighter> leavers = [];
    private int replacements;

    public void Attach(RoomConnection client)
    {
        clients.Add(client);
        client.Fighter.Client = client;
    }

    /// <summary>The fighter stays, and its bot takes over until a client is back. The others hear nothing of it.</summary>
    public void Detach(RoomConnection client)
    {
        clients.Remove(client);
        Audience.Remove(client);
        client.Fighter.Client = null;
    }

    /// <summary>The battle as it stands. Clients need their own fighter first, and a summoner before its summons.</summary>
    private void Inform(RoomConnection client)
    {
        client.Stage = ClientStage.Informed;
        client.FirstKnownId = nextId;
        client.Fighter.MoveIndex = 0;
        Audience.Add(client);

        // The client never hears of a cast that has begun already, and would keep the grenade that it spends.
        if (client.Fighter.Cast is { Phase: E_SkillActionPhase.StartUp, Slot.ItemId: > 0 })
            Casts.Cancel(client.Fighter);

        foreach (var fighter in Fighters.Where(fighter => fighter.Life != LifeState.Gone).OrderBy(fighter => fighter != client.Fighter))
        {
            client.Send(FighterRecords.Describe(fighter, client, NowMs));
            Effects.DescribeShield(fighter, client);
            Talents.Describe(fighter, client);
            Respawns.Describe(fighter, client);
        }

        // What they have earned still counts in free-for-alls, and no other message tells it.
        foreach (var leaver in leavers)
        {
            client.Send(FighterRecords.Describe(leaver, viewer: null, NowMs));
            client.Send(new OutLeaveRoom { playerId = leaver.Id });
        }
        Triggers.Describe(client);
        Mode.Describe(client);
        client.Send(DescribeRoom());
        client.Send(new OutGetRoomDetailInfo());
    }

    private void Initialize(RoomConnection client)
    {
        client.Stage = ClientStage.Initialized;
        foreach (var player in Players)
            if (player != client.Fighter && (!player.Seat.AdmitsClient || player.Client?.Stage >= ClientStage.Initialized))
                client.Send(new OutClientInit { playerId = player.Id, process = 100 });
        Send(new OutClientInit { playerId = client.Fighter.Id, process = 100 });
    }

    /// <summary>The skills' state completes a client's set-up. It then takes its fighter over from the bot.</summary>
    private void HandOver(RoomConnection client)
    {
        var fighter = client.Fighter;
        Casts.Cancel(fighter);
        Guns.Lower(fighter);
        Movement.Stop(fighter);
        client.Stage = ClientStage.Playing;

        // Only a fighting room's status or a round's start closes the loading screen.
        if (Phase != RoomPhase.Loading)
            client.Send(DescribeRoom());
        client.Send(FighterRecords.DescribeSkills(fighter, NowMs));
        if (Phase == RoomPhase.CountDown)
            client.Send(DescribeRoundStart(Math.Max(CountDownMs - (NowMs - phaseSinceMs), 1)));
        if (!IsFighting)
            return;

        Movement.Correct(client);
        Guns.Describe(client);
        Turrets.Describe(client);
        if (fighter.RespawnsAtMs is { } atMs)
            client.Send(new OutRelive { playerId = fighter.Id, timeStamp = atMs - NowMs });
    }

    private void Leave(RoomConnection client)
    {
        var leaver = client.Fighter;
        var wasStanding = leaver.IsStanding;
        client.Send(new OutLogout { playerId = leaver.Id });
        client.Dismiss();
        leaver.Result.Escaped = true;
        leavers.Add(leaver);
        Respawns.Remove(leaver);
        Send(new OutLeaveRoom { playerId = leaver.Id });

        var bot = AddPlayer(new()
        {
            FightId = $"0_{FirstReplacementNumber + replacements++}",
            Name = BotNames.Pick(Random, Tables.BotNames, results.Select(result => result.Seat.Name)),
            Icon = leaver.Seat.Icon,
            Camp = leaver.Camp,
            HeroId = Random.Pick(Tables.BotHeroes),
            Difficulty = StandInDifficulty,
        });
        Respawns.ResetForRound(bot);

        // Where there is one life a round, leaving must not bring a fallen team mate back.
        if (IsFighting && !wasStanding && Mode.RespawnDelayMs == 0)
            bot.Life = LifeState.Dead;
        Introduce(bot, new OutMidWayJoin { playerId = bot.Id });
        if (IsFighting && bot.IsAlive)
            Respawns.EnterFight(bot);
        report(new PlayerLeft(Id, leaver.Seat.FightId, bot.Seat));
    }

    private OutRoomStatistInfo DescribeStatistics() => new()
    {
        infos =
        [
            .. Players.Select(player => new OutPlayerStatistInfo
            {
                playerId = player.Id,
                killNum = (ushort)player.Result.Kills,
                dieNum = (ushort)player.Result.Deaths,
                assistsNum = (ushort)player.Result.Assists,
                lifeKillNum = (ushort)player.ThisLife.Kills,
            }),
        ],
    };
}
