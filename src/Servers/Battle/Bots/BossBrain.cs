using Vyr.Battle;
using Vyr.Protocol;

namespace Vyr.Servers.Battle;

/// <summary>
/// A boss cannot walk, so it keeps its hunters moving: it warns, casts, and hits the warned ground, the faster the weaker it gets.
/// </summary>
internal sealed class BossBrain : IBrain
{
    private const int WarningMs = 1500;
    private const int OpeningPauseMs = 2000;

    /// <summary>Its cooldowns and pauses take this share of their time at full health, and at none.</summary>
    private const float CalmPace = 0.55f, FuriousPace = 0.25f;

    private const int PauseMs = 1600;
    private const int LateNoticeMs = 1200;

    /// <summary>Derives a different roll for each bot from one random number.</summary>
    private const int LuckStride = 37;

    private readonly Room room;
    private readonly Fighter boss;

    /// <summary>Clients turn a boss back this way for every attack that is not aimed at a place.</summary>
    private readonly Vector2 front;

    private Attack? next;
    private int nextWarningAtMs;

    public BossBrain(Room room, Fighter boss)
    {
        this.room = room;
        this.boss = boss;
        front = boss.Facing;
        foreach (var slot in boss.Body.Skills)
            slot.Row = room.Tables.Skill(slot.SkillId, boss.Seat.Difficulty);
    }

    /// <summary>The warned ground, if the bot has noticed it by now.</summary>
    public bool Threatens(Vector2 place, Bot bot)
    {
        if (next is not { } attack)
            return false;
        var isOverlooked = (attack.Luck + bot.Fighter.Id * LuckStride) % 100 < bot.Skill.OversightPercent;
        var noticesAfterMs = isOverlooked ? LateNoticeMs : bot.Skill.ReactionMs;
        return room.NowMs - attack.WarnedAtMs >= noticesAfterMs && attack.Shape.Covers(place, bot.Fighter.Radius);
    }

    public void Step()
    {
        if (next == null)
        {
            if (boss.Cast == null && room.NowMs >= nextWarningAtMs && room.RoundTimeMs >= OpeningPauseMs)
                Warn();
            return;
        }

        // The cast begins early by its start-up, so that it hits when the warning has filled up.
        var (slot, shape, warnedAtMs, _) = next;
        var hitsAtMs = warnedAtMs + WarningMs;
        if (boss.Cast == null && room.NowMs >= hitsAtMs - room.Tables.Actions[slot.Row.SkillActionId].StartupTime)
            room.Casts.Begin(boss, slot, shape.Direction, shape.Point);
        if (room.NowMs <= hitsAtMs + RoomHost.TickMs)
            return;

        var pace = float.Lerp(FuriousPace, CalmPace, boss.Body.HealthShare);
        slot.FullAtMs = room.NowMs + (int)(slot.Row.CdTime * pace);
        nextWarningAtMs = (boss.Cast?.EndsAtMs ?? room.NowMs) + (int)(PauseMs * pace);
        next = null;
    }

    private void Warn()
    {
        nextWarningAtMs = room.NowMs + 200;
        var options = (
            from skill in boss.Body.Skills
            where skill.IsReady(room.NowMs)
            from hunter in room.Players
            where hunter.IsAlive && !hunter.Is(Condition.Invisible)
            where hunter.Position.DistanceTo(boss.Position) <= skill.Row.TargetRange + skill.Row.TargetArea / 2
            let aimed = Aim(skill, hunter)
            where IsAimedAtAPlace(skill) || aimed.Covers(hunter.Position, hunter.Radius)
            select (skill, aimed)).ToList();
        if (options.Count == 0)
            return;

        var (slot, shape) = room.Random.Pick(options);
        next = new(slot, shape, room.NowMs, Luck: room.Random.Next(100));

        // Clients turn the boss for this long and only then let it wind up, so the turn must end when the cast begins.
        var turnMs = (ushort)(WarningMs - room.Tables.Actions[slot.Row.SkillActionId].StartupTime);
        var warning = new OutCastSkillActionWarn { playerId = boss.Id, skillId = (uint)slot.SkillId, duration = turnMs, targets = [] };
        warning.args.AddRange(CastRules.Arguments(shape.Direction, shape.Point));
        room.Send(warning);
    }

    private static bool IsAimedAtAPlace(SkillSlot slot) => slot.Row.Arng == (int)SkillTargetType.Target_Area;

    private Cast Aim(SkillSlot slot, Fighter victim) => new(slot.Row, [], EffectOrigin.Rule, boss.Camp)
    {
        From = boss.Position,
        Direction = IsAimedAtAPlace(slot) ? Ground.Direction(boss.Position.DirectionTo(victim.Position).Degrees()) : front,
        Point = boss.Position.Towards(victim.Position, slot.Row.TargetRange),
    };

    private sealed record Attack(SkillSlot Slot, Cast Shape, int WarnedAtMs, int Luck);
}
