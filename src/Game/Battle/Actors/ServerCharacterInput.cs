using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using Vyr.Protocol;

namespace Vyr.Battle.Actors;

/// <summary>One input from the room server for one fighter.</summary>
public struct ServerCharacterInput(uint timeStamp, Vector2 speedVec, Vector3 pos, CHARACTER_ACTION actionId, int delayTime, object? data)
{
    /// <summary>Zero when the message carries none.</summary>
    public Vector3 pos = pos;

    /// <summary>Depends on the action; see <see cref="CHARACTER_ACTION"/>.</summary>
    public object? data = data;

    /// <summary>How long the message was on its way, in milliseconds.</summary>
    public int delayTime = delayTime;

    /// <summary>Room clock.</summary>
    public uint timeStamp = timeStamp;

    /// <summary>Where it moves or aims, on the ground.</summary>
    public Vector2 speedVec = speedVec;

    public CHARACTER_ACTION actionId = actionId;
}

public enum CHARACTER_ACTION
{
    ACTION_STAND = 1,
    ACTION_WALK,
    ACTION_LIFTUP,

    /// <summary>Data: the fighter that was hit, or nothing.</summary>
    ACTION_AIM,

    ACTION_PUTDOWN,
    ACTION_FIREDOWN,
    ACTION_FIREUP,

    /// <summary>Data: the gun's id.</summary>
    ACTION_SWITCH,

    ACTION_RELOAD,
    ACTION_RELOADDONE,
    ACTION_RELOADFAILED,
    ACTION_DIE,

    /// <summary>The fighter lies down until it is reborn.</summary>
    ACTION_FAKEDEATH,

    ACTION_RESETSTATUS,
    ACTION_MELEEATTACK,

    /// <summary>Data: the health, or nothing for full health.</summary>
    ACTION_REBORN,

    ACTION_THROWBOMB,

    /// <summary>Data: the <see cref="ItemData"/>.</summary>
    ACTION_PICKUP,

    ACTION_EXIT,

    /// <summary>Data: the <see cref="OutPlayerExpChange"/>.</summary>
    ACTION_EXP_UPDATE,

    ACTION_ROUNDSTART,
    ACTION_BUFFACTIVE,
    ACTION_IOTALENTSEL,
    ACTION_REFRESHSTATISTIC,
    ACTION_RIDEMECHA,
    ACTION_DISCARDMECHA,

    /// <summary>Data, as for all that follow: the <see cref="SkillActionData"/>.</summary>
    ACTION_ABILITYSTART,

    ACTION_ABILITYACTIVE,
    ACTION_ABILITYRECOVER,
    ACTION_ABILITYFINISH,
    ACTION_ABILITYCANCEL,
    ACTION_ABILITYCASTNEXT,
    ACTION_ABILITYWARN,
}
