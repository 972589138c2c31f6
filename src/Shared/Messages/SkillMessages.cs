namespace Vyr.Protocol;

/// <summary>The local fighter casts. <c>args</c> of all casts are: angle or 0, x, z, 0.</summary>
[RoomMessage(11314)]
public sealed partial class InCastSkillAction
{
    public List<float> args = [];
    public uint skillId;
    public List<InSpellTarget> targets = [];
}

/// <summary>The local fighter casts a step of the combo whose main skill is <c>skillId</c>.</summary>
[RoomMessage(10172)]
public sealed partial class InCastSkillActionCombo
{
    public List<float> args = [];
    public byte comboIndex;
    public uint skillId;
    public List<InSpellTarget> targets = [];
}

/// <summary>A further stage of a cast, or the position during a dash. <c>id</c> is the skill's id.</summary>
[RoomMessage(11366)]
public sealed partial class InCastSkillActionNextExt
{
    public List<float> args = [];
    public uint id;
    public List<InSpellTarget> targets = [];
}

/// <summary>One target of a cast; <c>unitType</c> 255 is a fighter.</summary>
[RoomMessage(13357)]
public sealed partial class InSpellTarget
{
    public uint unitId;
    public ushort unitType;
}

/// <summary>A cast begins. Effects name it by <c>id</c>, phases by <c>action.id</c>.</summary>
[RoomMessage(14075)]
public sealed partial class OutCastSkillAction
{
    public OutDoAction action = null!;
    public List<float> args = [];
    public uint id;
    public uint playerId;
    public uint skillId;
    public ushort skillLv;
    public List<InSpellTarget> targets = [];
}

/// <summary>A further stage of the cast <c>id</c>.</summary>
[RoomMessage(13638)]
public sealed partial class OutCastSkillActionNext
{
    public List<float> args = [];
    public uint id;
    public List<InSpellTarget> targets = [];
}

/// <summary>A boss telegraphs an attack for <c>duration</c> milliseconds.</summary>
[RoomMessage(10453)]
public sealed partial class OutCastSkillActionWarn
{
    public List<float> args = [];
    public ushort duration;
    public uint playerId;
    public uint skillId;
    public List<InSpellTarget> targets = [];
}

/// <summary>The local fighter's cast is refused.</summary>
[RoomMessage(10024)]
public sealed partial class OutCastSkillFail
{
    public uint skillId;
}

/// <summary>The phased action that a cast starts.</summary>
[RoomMessage(10450)]
public sealed partial class OutDoAction
{
    public uint actionId;
    public List<float> args = [];
    public uint id;
}

/// <summary>The local fighter cancels the action of the row <c>modelId</c>.</summary>
[RoomMessage(11607)]
public sealed partial class InDoActionProcessExt
{
    public uint modelId;
    public byte process;
}

/// <summary>An action reaches a phase. A planted bomb's position comes in <c>args</c>.</summary>
[RoomMessage(11248)]
public sealed partial class OutDoActionProcess
{
    public uint actionId;
    public List<float> args = [];
    public byte process;
}

/// <summary>Asks for the charges of the local fighter's skills.</summary>
[RoomMessage(12192)]
public sealed partial class InGetSkillActionInfo;

/// <summary>The charges of the local fighter's skills; it completes the client's set-up.</summary>
[RoomMessage(12525)]
public sealed partial class OutGetSkillActionInfo
{
    public List<SkillActionInfo> skills = [];
}

/// <summary>A skill's ready charges, and the milliseconds charged towards the next.</summary>
[RoomMessage(10805)]
public sealed partial class SkillActionInfo
{
    public uint chargeTime;
    public byte remainTimes;
    public uint skillId;
}

/// <summary>A passive talent has triggered.</summary>
[RoomMessage(13722)]
public sealed partial class OutTriggerTalent
{
    public uint playerId;
    public uint talentId;
}

/// <summary>The player picks one of the talents offered at a battle level.</summary>
[RoomMessage(12748)]
public sealed partial class InChoiceGrowAltTalent
{
    public byte expLv;
    public byte talentIndex;
}

/// <summary>A fighter has picked a talent.</summary>
[RoomMessage(11762)]
public sealed partial class OutChoiceGrowAltTalent
{
    public byte expLv;
    public uint playerId;
    public byte talentIndex;
}

/// <summary>A buff starts. What <c>effects</c> holds depends on the effect row's kind.</summary>
[RoomMessage(11859)]
public sealed partial class OutBuffActive
{
    public uint effectId;
    public List<int> effects = [];
    public uint id;
    public uint sourceId;
    public byte sourceType;
    public uint unitId;
    public ushort unitType;
}

/// <summary>A buff ends; the client has no timers for them.</summary>
[RoomMessage(11810)]
public sealed partial class OutBuffDeActive
{
    public uint id;
}

/// <summary>An instant effect lands: damage, healing, a pull.</summary>
[RoomMessage(14010)]
public sealed partial class OutEffected
{
    public uint effectId;
    public List<int> effects = [];
    public uint id;
    public uint sourceId;
    public byte sourceType;
    public uint unitId;
    public ushort unitType;
}

/// <summary>A summon, already known from its <see cref="OutPlayerInfo"/>, enters the battle.</summary>
[RoomMessage(13978)]
public sealed partial class OutSummonNewNPC
{
    public short angle;
    public uint playerId;
}
