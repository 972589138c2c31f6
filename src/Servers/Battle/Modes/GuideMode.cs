using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>The guided first battle: break the gates, then take out the bot that has waited behind them.</summary>
internal sealed class GuideMode(Room room) : RoomMode(room)
{
    private const int Pupils = 1;
    private const int MaxSteps = 8;

    /// <summary>The lesson's steps that the client has confirmed. The room only keeps them; it never waits for one.</summary>
    private readonly Dictionary<string, string> steps = [];

    public override IReadOnlyList<int> Scores => Room.RoundKills;

    public override void OnDeath(Fighter victim, Fighter? killer)
    {
        base.OnDeath(victim, killer);
        // Who skips the duel leaves a stand-in behind, whose win would be paid.
        if (victim.Camp != Pupils && Room.Players.Any(static player => player.Client != null))
            Room.Decide(Pupils);
    }

    public override bool Serve(RoomConnection client, BaseMessage request)
    {
        switch (request)
        {
            case InGetRoomAIProcess get:
                client.Send(new OutGetRoomAIProcess { process = get.process, value = steps.GetValueOrDefault(get.process, "") });
                return true;
            case InSetRoomAIProcess set when steps.Count < MaxSteps:
                steps[set.process] = set.value;
                return true;
            default:
                return false;
        }
    }

    public override BotGoal? Direct(Bot bot)
    {
        var isShut = Room.Triggers.All.Exists(static thing => thing.Row.TriggerId == TriggersVo.Gate && !thing.IsGone);
        if (isShut)
            return new(StartsOf(bot.Fighter.Camp)[0].Place(), 3) { IsUrgent = true };

        // In the plaza behind the gates, so that a pupil who has fallen comes back in peace. An arrow leads there.
        return new(Vector2.Zero, 4);
    }
}
