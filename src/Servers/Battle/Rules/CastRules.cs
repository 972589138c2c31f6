using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>Checks casts and runs their phases. The cooldown and the effects begin with the active phase.</summary>
internal sealed class CastRules(Room room)
{
    /// <summary>A charge hits enemies within this many metres of the caster's body.</summary>
    private const float ChargeReach = 0.5f;

    /// <summary>Planting and defusing break off when the fighter gets this far from where it began.</summary>
    private const float ModeSkillLeeway = 0.75f;

    /// <param name="comboStep">From 1.</param>
    /// <param name="args">The protocol's cast arguments: an angle, then a point's x and z.</param>
    /// <returns>False if the fighter lacks the skill. A refusal would name a skill that its client cannot find.</returns>
    public bool Request(Fighter fighter, uint skillId, int comboStep, List<float> args)
    {
        var slot = fighter.Body.Skills.Concat(fighter.Grenades).FirstOrDefault(slot => slot.SkillId == skillId);
        if (slot == null)
        {
            if (fighter.FormerBody?.Skills.Exists(slot => slot.SkillId == skillId) != true)
                return false;
            Refuse(fighter, skillId);
            return true;
        }

        var point = new Vector2(args[1], args[2]);
        var direction = args[0] == 0 ? fighter.Facing : Ground.Direction(args[0]);
        if (slot.Row.IsAimedAtPoint)
            direction = point == fighter.Position ? fighter.Facing : fighter.Position.DirectionTo(point);
        else if (slot.Button == E_HeroSkillPos.SubSkill_2 && comboStep == 1)
            room.Movement.Adopt(fighter, point);

        if (!Begin(fighter, slot, direction, point, comboStep - 1, RoomLink.JitterSlackMs))
        {
            if (comboStep > 1)
                slot.BreakCombo(room.NowMs);
            Refuse(fighter, skillId);
        }
        return true;
    }

    /// <param name="step">Of a combo, from 0.</param>
    /// <param name="slackMs">How early it may come.</param>
    public bool Begin(Fighter fighter, SkillSlot slot, Vector2 direction, Vector2 point, int step = 0, int slackMs = 0)
    {
        var isReady = step == 0 ? slot.IsReady(room.NowMs + slackMs) : step == slot.NextStep && slot.IsInCombo(room.NowMs - slackMs);
        var hasItem = slot.ItemId == 0 || slot.ItemCount > 0 && !fighter.Body.IsMecha;
        if (!room.IsFighting || !isReady || !hasItem)
            return false;
        var skill = step == 0 ? slot.Row : room.Tables.Skill(slot.Steps[step], slot.Row.Lv);
        if (!fighter.May((E_InterruptActionType)room.Tables.Actions[skill.SkillActionId].Type) || !TryFree(fighter))
            return false;

        var cast = Start(fighter, skill, slot, direction, fighter.Position.Towards(point, skill.TargetRange));
        var notice = new OutCastSkillAction
        {
            id = cast.Id,
            playerId = fighter.Id,
            skillId = (uint)skill.SkillId,
            skillLv = (ushort)skill.Lv,
            action = DescribeAction(cast),
            targets = [],
        };
        notice.args.AddRange(Arguments(cast.Direction, cast.Point));
        room.Send(notice);
        Step(fighter);
        return true;
    }

    /// <summary>Planting or defusing. The mode has checked it, and hears when it is done.</summary>
    public void BeginModeSkill(Fighter fighter, SkillVo skill)
    {
        room.Movement.Stop(fighter);
        var cast = Start(fighter, skill, null, fighter.Facing, fighter.Position);
        room.Send(new OutDoMapModeSkill { playerId = fighter.Id, skillId = (uint)skill.SkillId, action = DescribeAction(cast) });
        Step(fighter);
    }

    /// <summary>Makes way for the fighter's next act, if its running cast allows that by now.</summary>
    public bool TryFree(Fighter fighter)
    {
        if (fighter.Cast is not { } cast)
            return true;
        var clientNowMs = room.NowMs + RoomLink.JitterSlackMs;
        if (!cast.IsInterruptibleAt(clientNowMs))
            return false;

        // The client may have played it out already; then the cast is hurried to its end, not lost.
        if (!cast.IsModeSkill && clientNowMs >= cast.RecoversAtMs)
            Advance(fighter, cast, int.MaxValue);
        else
            Cancel(fighter);
        return true;
    }

    public void RequestCancel(Fighter fighter, uint actionRowId)
    {
        if (fighter.Cast?.Action.Id == actionRowId)
            TryFree(fighter);
    }

    public void Cancel(Fighter fighter)
    {
        if (fighter.Cast is not { } cast)
            return;
        fighter.Cast = null;
        if (cast is { Phase: E_SkillActionPhase.StartUp, Skill.GroupStep: > 1 })
            cast.Slot?.BreakCombo(room.NowMs);
        Announce(cast, E_SkillActionPhase.Cancel);
    }

    /// <summary>Where a dodging client says it is. The server's own sweep decides until it is through; then the report is a move.</summary>
    public void ReportDash(Fighter fighter, uint skillId, Vector2 place)
    {
        if (fighter.Cast is not { DashLength: > 0, Phase: <= E_SkillActionPhase.Active } cast)
        {
            room.Movement.Adopt(fighter, place);
            return;
        }
        if (cast.Skill.SkillId != skillId)
            return;
        var notice = new OutCastSkillActionNext { id = cast.Id, targets = [] };
        notice.args.AddRange(Arguments(cast.Direction, fighter.Position));
        foreach (var client in room.Audience)
            if (client.Fighter != fighter && client.Knows(cast.Origin))
                client.Send(notice);
    }

    public void Step(Fighter fighter)
    {
        if (fighter.Cast is not { } cast)
            return;
        if (cast.IsModeSkill && fighter.Position.DistanceTo(cast.From) > ModeSkillLeeway)
            Cancel(fighter);
        else
            Advance(fighter, cast, room.NowMs);
    }

    public static float[] Arguments(Vector2 direction, Vector2 point) => [direction.Degrees(), point.X, point.Y, 0];

    private void Refuse(Fighter fighter, uint skillId) => room.SendTo(fighter, new OutCastSkillFail { skillId = skillId });

    private Cast Start(Fighter fighter, SkillVo skill, SkillSlot? slot, Vector2 direction, Vector2 point)
    {
        var isItem = slot is { ItemId: > 0 };
        var origin = new EffectOrigin(EffectSource.Cast, room.NewId(), fighter)
        {
            Cause = isItem ? SERVER_OBJECT_TYPE.Bomb : SERVER_OBJECT_TYPE.Skill,
            CauseId = isItem ? slot!.ItemId : skill.SkillId,
            Power = isItem ? 1 : ImpactRules.PowerOf(fighter),
        };
        var cast = new Cast(skill, room.Tables.EffectsOf(skill), origin, fighter.Camp)
        {
            Slot = slot,
            Action = room.Tables.Actions[skill.SkillActionId],
            ActionId = room.NewId(),
            StartMs = room.NowMs,
            Receiver = fighter,
            From = fighter.Position,
            Direction = direction,
            Point = point,
        };
        if (cast.DashLength > 0)
            cast.Point = room.Field.Slide(fighter.Position, direction * cast.DashLength, fighter.Radius);
        room.Guns.Lower(fighter);
        fighter.Facing = direction;
        fighter.NextMoveNoticeMs = room.NowMs; // a cast's start stops the fighter on the others' screens
        return fighter.Cast = cast;
    }

    private static OutDoAction DescribeAction(Cast cast) => new() { id = cast.ActionId, actionId = (uint)cast.Action.Id };

    /// <summary>An effect may kill or stun the caster, so each stage asks again whether the cast still runs.</summary>
    private void Advance(Fighter fighter, Cast cast, int timeMs)
    {
        if (cast.Phase == E_SkillActionPhase.StartUp && timeMs >= cast.ActiveAtMs)
        {
            Announce(cast, E_SkillActionPhase.Active);
            if (cast.Slot is { } slot)
                Release(fighter, cast, slot);
        }
        if (fighter.Cast == cast && cast.Phase == E_SkillActionPhase.Active && cast.DashLength > 0)
            Dash(fighter, cast, timeMs);
        if (fighter.Cast == cast && cast.Phase == E_SkillActionPhase.Active && timeMs >= cast.RecoversAtMs)
        {
            cast.Point = cast.IsModeSkill ? fighter.Position : cast.Point;
            Announce(cast, E_SkillActionPhase.Recover);
            if (cast.IsModeSkill)
                room.Mode.OnModeSkillDone(fighter);
        }
        if (fighter.Cast == cast && timeMs >= cast.EndsAtMs)
        {
            fighter.Cast = null;
            Announce(cast, E_SkillActionPhase.Finish);
        }
    }

    private void Announce(Cast cast, E_SkillActionPhase phase)
    {
        cast.Phase = phase;
        if (room.Audience.Count == 0)
            return;
        var notice = new OutDoActionProcess { actionId = cast.ActionId, process = (byte)phase };
        if (cast.IsModeSkill)
            notice.args.AddRange([cast.Point.X, cast.Point.Y]);
        foreach (var client in room.Audience)
            if (client.Knows(cast.Origin))
                client.Send(notice);
    }

    private void Release(Fighter fighter, Cast cast, SkillSlot slot)
    {
        slot.Spend(cast.Skill, room.NowMs);
        if (slot.ItemId > 0)
            room.Supplies.UseGrenade(fighter, slot);
        else
            fighter.Result.SkillsUsed++;
        if (Array.Exists(cast.Effects, static effect => effect.IsDamage))
            room.Effects.End(fighter, SkillEffectType.Invisible);
        cast.From = fighter.Position;
        room.Impacts.Release(fighter, cast);
    }

    private void Dash(Fighter fighter, Cast cast, int timeMs)
    {
        // The client's roll eases in and out.
        var progress = Math.Clamp((timeMs - (float)cast.ActiveAtMs) / cast.Action.ActiveTime, 0, 1);
        var distance = cast.DashLength * progress * progress * (3 - 2 * progress);
        fighter.Position = room.Field.Slide(fighter.Position, cast.Direction * (distance - cast.Dashed), fighter.Radius);
        cast.Dashed = distance;
        if (cast.Effects.Length == 1)
            return;
        foreach (var target in room.Fighters)
            if (target.Camp != fighter.Camp && target.Position.DistanceTo(fighter.Position) <= fighter.Radius + target.Radius + ChargeReach)
                room.Impacts.StrikeOnce(cast, target);
    }
}
