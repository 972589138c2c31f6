using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>One use of a skill, by a fighter or a map object. It outlives its action for as long as its effects are under way.</summary>
internal sealed class Cast(SkillVo skill, SkillEffectVo[] effects, EffectOrigin origin, int camp)
{
    public uint Id => origin.SourceId;
    public SkillVo Skill => skill;
    public SkillEffectVo[] Effects => effects;
    public EffectOrigin Origin => origin;

    /// <summary>The camp whose friends and enemies the effects mean; 0 for what belongs to the map.</summary>
    public int Camp => camp;

    public Vector2 From { get; set; }
    public Vector2 Direction { get; init; } = Vector2.UnitX;
    public Vector2 Point { get; set; }

    /// <summary>The target of a skill without an area: the caster, or the fighter who touched the map object.</summary>
    public Fighter? Receiver { get; init; }

    // The fighter's action; map objects have none.
    public SkillSlot? Slot { get; init; }
    public SkillActionVo Action { get; init; } = null!;
    public uint ActionId { get; init; }
    public int StartMs { get; init; }
    public E_SkillActionPhase Phase { get; set; } = E_SkillActionPhase.StartUp;

    /// <summary>Metres of a dodge; 0 for other skills.</summary>
    public float DashLength { get; } = Array.Find(effects, effect => effect.Kind == SkillEffectType.Displacement)?.EffectBase ?? 0;
    public float Dashed { get; set; }

    /// <summary>The fighters that a charge or a piercing shot has hit already.</summary>
    public List<Fighter> Struck { get; } = [];

    public E_InterruptActionType ActionType => (E_InterruptActionType)Action.Type;
    public bool IsModeSkill => ActionType == E_InterruptActionType.ModelSkill;
    public int ActiveAtMs => StartMs + Action.StartupTime;
    public int RecoversAtMs => ActiveAtMs + Action.ActiveTime;
    public int EndsAtMs => RecoversAtMs + Action.RecoverTime;

    /// <summary>Whether the caster may interrupt it at that time.</summary>
    public bool IsInterruptibleAt(int timeMs)
    {
        var breakers = timeMs < ActiveAtMs ? Action.StartupInterrupt
            : timeMs < RecoversAtMs ? Action.ActiveInterrupt
            : Action.RecoverInterrupt;
        return timeMs >= EndsAtMs || breakers?.StartsWith('-') != true;
    }

    /// <summary>The skill's sector or circle touches a body.</summary>
    public bool Covers(Vector2 position, float radius)
    {
        if (!skill.IsSector)
            return position.DistanceTo(Point) <= skill.TargetArea + radius;
        var distance = From.DistanceTo(position);
        if (distance > skill.TargetRange + radius)
            return false;
        if (distance <= radius)
            return true;
        var offAxis = MathF.Acos(Math.Clamp(Vector2.Dot(From.DirectionTo(position), Direction), -1, 1));
        return offAxis <= skill.TargetAngle / 2 * Mathx.Deg2Rad + MathF.Asin(radius / distance);
    }
}
