using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Protocol;
using static Vyr.Battle.Actors.CHARACTER_ACTION;

namespace Vyr.Battle.Flow;

/// <summary>Casts and their phases. The server numbers every cast and its action; later messages name them by these ids.</summary>
public sealed partial class BattleDataMgr
{
    private const string UnknownCaster = "Can not Find Skill Caster id {0}!";

    /// <summary>Direction, x and z.</summary>
    private const int CastArguments = 3;

    private readonly Dictionary<uint, SkillActionData> casts = [];
    private readonly Dictionary<uint, SkillActionData> castActions = [];

    /// <summary>The local player's casts since the last that the room has accepted or refused. It answers in their order.</summary>
    private readonly List<SkillActionData> unansweredCasts = [];

    /// <summary>The local player has asked the room for this cast, and plays it already.</summary>
    public void AwaitAnswer(SkillActionData cast) => unansweredCasts.Add(cast);

    public void CastSkill(OutCastSkillAction data)
    {
        if (FindSkill(data.playerId, data.skillId) is not var (caster, skill) || !HasCastArguments(data.args))
            return;
        var own = TakeOwnCast(caster, skill);
        var cast = own ?? skill.NewCast();
        casts.TryAdd(data.id, cast);
        castActions.TryAdd(data.action.id, cast);
        if (own == null)
            skill.DecodeServerData(cast, data.args);
        GiveInput(caster, ACTION_ABILITYSTART, data: cast);
    }

    public void CastMapModeSkill(OutDoMapModeSkill data)
    {
        if (FindSkill(data.playerId, data.skillId) is not var (caster, skill))
            return;
        var cast = TakeOwnCast(caster, skill) ?? skill.NewCast();
        castActions.TryAdd(data.action.id, cast);
        GiveInput(caster, ACTION_ABILITYSTART, data: cast);
    }

    public void PerCastSKill(OutCastSkillActionNext data)
    {
        if (!casts.TryGetValue(data.id, out var cast))
        {
            Log.Write(LogLevel.ERROR, "Can not find Cask skill next id {0}!", data.id);
            return;
        }
        if (cast is not { Owner: BattleCharacterBase caster, SkillOwner: { } skill } || !HasCastArguments(data.args))
            return;
        skill.DecodeServerData(cast, data.args);
        GiveInput(caster, ACTION_ABILITYCASTNEXT, data: cast);
    }

    public void CastSkillFailed(OutCastSkillFail data)
    {
        // A combo is refused under its first step's id.
        if (TakeUnanswered(cast => (cast.SkillOwner?.MainComboSkill ?? cast.SkillOwner)?.Id == data.skillId) is { } refused)
            EndOwnCast(refused);
        else
            Log.Write(LogLevel.ERROR, "Can not find Cask skill {0} on Hero!", data.skillId);
    }

    public void UpdateSkillActionProcess(OutDoActionProcess data)
    {
        if (!castActions.TryGetValue(data.actionId, out var action))
        {
            Log.Write(LogLevel.ERROR, "can not find skill action id {0}!", data.actionId);
            return;
        }
        var phase = (E_SkillActionPhase)data.process;
        CHARACTER_ACTION? input = phase switch
        {
            E_SkillActionPhase.Cancel => ACTION_ABILITYCANCEL,
            E_SkillActionPhase.Active => ACTION_ABILITYACTIVE,
            E_SkillActionPhase.Recover => ACTION_ABILITYRECOVER,
            E_SkillActionPhase.Finish => ACTION_ABILITYFINISH,
            _ => null,
        };
        if (input == null)
            return;
        var isOwn = action.Owner is BattleHero;
        if (isOwn && phase == E_SkillActionPhase.Cancel)
            EndOwnCast(action);
        else
            GiveInput(action.Owner as BattleCharacterBase, input.Value, data: action);
        if (isOwn && phase == E_SkillActionPhase.Active)
            action.Confirm();
        if (action.SkillOwner is { IsMapModeSkill: true } && MapMode == BattleMode.RoomBombMode)
            OperateBomb(action, phase, data.args);
    }

    private void OnCastSkillActionWarn(OutCastSkillActionWarn data)
    {
        if (FindSkill(data.playerId, data.skillId) is not var (caster, skill) || !HasCastArguments(data.args))
            return;
        var cast = skill.NewCast();
        cast.warningDuration = data.duration;
        casts.TryAdd(data.skillId, cast);
        skill.DecodeServerData(cast, data.args);
        GiveInput(caster, ACTION_ABILITYWARN, data: cast);
    }

    /// <summary>The local player's cast, which runs already. Null for others, and for the stand-in that steered before this client did.</summary>
    private SkillActionData? TakeOwnCast(BattleCharacterBase caster, SkillData skill) =>
        caster == BattleHero ? TakeUnanswered(cast => cast.SkillOwner == skill) : null;

    private SkillActionData? TakeUnanswered(Predicate<SkillActionData> isMeant)
    {
        var index = unansweredCasts.FindIndex(isMeant);
        if (index < 0)
            return null;
        var cast = unansweredCasts[index];
        unansweredCasts.RemoveRange(0, index + 1);
        return cast;
    }

    private void EndOwnCast(SkillActionData cast)
    {
        cast.BreakOff();
        GiveInput(cast.Owner as BattleCharacterBase, ACTION_ABILITYCANCEL, data: cast);
    }

    private (BattleCharacterBase Caster, SkillData Skill)? FindSkill(uint unitId, uint skillId)
    {
        if (FindFighter(unitId) is not { } caster)
            Log.Write(LogLevel.ERROR, UnknownCaster, unitId);
        else if (FindSkill(caster, skillId) is { } skill)
            return (caster, skill);
        else
            Log.Write(LogLevel.ERROR, "Can not find Cask skill {0} on character id {1}!", skillId, unitId);
        return null;
    }

    private static SkillData? FindSkill(BattleCharacterBase caster, uint skillId) => caster.GetSkillBySkillId(skillId);

    private static bool HasCastArguments(List<float> args)
    {
        if (args.Count >= CastArguments)
            return true;
        Log.Write(LogLevel.ERROR, "A cast with {0} arguments is dropped", args.Count);
        return false;
    }
}
