using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>An effect that lasts on a fighter. Clients keep no timers: they hear of its start and of its end.</summary>
internal sealed class Buff(uint id, SkillEffectVo effect, EffectOrigin origin)
{
    public uint Id => id;
    public SkillEffectVo Effect => effect;
    public EffectOrigin Origin => origin;

    public int EndsAtMs { get; init; } = int.MaxValue;

    /// <summary>The gun that it changed, which need not be in hand when it ends.</summary>
    public Gun? Gun { get; init; }

    public int ActsLeft { get; set; }
    public int NextActAtMs { get; set; }

    /// <summary>Damage and healing over time reach the clients act by act, not as a buff.</summary>
    public bool IsShown => effect.Kind is not (SkillEffectType.MultiDamage or SkillEffectType.MultiHeal);

    public OutBuffActive Describe(Fighter carrier, RoomConnection viewer)
    {
        var notice = new OutBuffActive
        {
            id = id,
            effectId = (uint)effect.EffectId,
            sourceType = (byte)(viewer.Knows(origin) ? origin.Source : EffectSource.Rule),
            sourceId = origin.SourceId,
            unitId = carrier.Id,
            unitType = (ushort)SERVER_OBJECT_TYPE.Player,
        };
        if (effect.Kind == SkillEffectType.Blind)
            notice.effects.AddRange([(int)(origin.Place.X * 100), (int)(origin.Place.Y * 100)]);
        return notice;
    }
}

/// <summary>The protocol's source types of buffs and effects.</summary>
internal enum EffectSource
{
    Cast = 1,
    Talent = 2,
    BattleLevel = 3,

    /// <summary>Clients take the effect's row alone.</summary>
    Rule = 4,
    TalentChoice = 5,
}

/// <summary>Where an effect or a hit comes from: the source that clients look up, and the fighter to credit.</summary>
/// <param name="SourceId">A cast id or a talent id.</param>
internal sealed record EffectOrigin(EffectSource Source, uint SourceId, Fighter? Actor)
{
    public static readonly EffectOrigin Rule = new(EffectSource.Rule, 0, null);

    /// <summary>The kind of weapon that the kill feed shows.</summary>
    public SERVER_OBJECT_TYPE Cause { get; init; } = SERVER_OBJECT_TYPE.Skill;
    public int CauseId { get; init; }

    /// <summary>Multiplies damage and healing.</summary>
    public float Power { get; init; } = 1;

    /// <summary>The centre of a pull or a flash.</summary>
    public Vector2 Place { get; set; }

    public static EffectOrigin OfTalent(TalentVo talent, Fighter? owner, EffectSource source = EffectSource.Talent) =>
        new(source, (uint)talent.TalentId, owner);
}
