/*
 * Recycles action objects through an array of queues indexed by the number of the kind. Create
 * takes the oldest returned action of a kind, or lets Make build one when the queue is empty, then
 * clears it and marks it active. The generic Create finds the number through Kind and goes the
 * same way. Return marks an action unused and files it under its own Type. A new kind needs its
 * enum value before Count, a class that passes that value to its base, and an arm in Make.
 */
namespace Vyr.Battle.Actors;

/// <summary>Hands out actions and takes them back: one pool per kind, first in, first out.</summary>
public static class AgentActionFactory
{
    /// <summary>
    /// One queue for each value from 0 to Count - 1, so the number of a kind is its index. The
    /// queues start empty and are filled by Return alone.
    /// </summary>
    private static readonly Queue<AgentAction>[] m_UnusedActions =
        [.. Enumerable.Range(0, (int)E_Type.Count).Select(_ => new Queue<AgentAction>())];

    /// <summary>
    /// The cast needs Make to build a T for the kind that T passes to its base; another class there
    /// would throw an InvalidCastException here.
    /// </summary>
    public static T Create<T>() where T : AgentAction, new() => (T)Create(Kind<T>.Type)!;

    /// <summary>Null for a kind that has no class.</summary>
    public static AgentAction? Create(E_Type type)
    {
        // A failed TryDequeue leaves null in action, and Make then decides: Fire gets a new
        // object, while Sprint stays null and ends in the error below. Count has no queue, so
        // passing it would throw on the index.
        if (!m_UnusedActions[(int)type].TryDequeue(out var action))
            action = Make(type);
        if (action == null)
        {
            EngineLog.Error("no AgentAction to create");
            return null;
        }
        // Reset is there for the fields that a subclass adds, so the base field Data is cleared
        // separately.
        action.Data = null;
        // Clearing happens on the way out of the pool and not in Return, so a waiting action keeps
        // its old values and references until it is used again.
        action.Reset();
        action.SetActive();
        return action;
    }

    /// <summary>
    /// The caller must be done with the action and return it once. Nothing here checks for a second
    /// return, which would queue the object twice and let two later calls of Create hand out the
    /// same one.
    /// </summary>
    public static void Return(AgentAction action)
    {
        action.SetUnused();
        m_UnusedActions[(int)action.Type].Enqueue(action);
    }

    /// <summary>
    /// Drops the waiting actions but keeps the queues. An action still in use is not touched, and
    /// joins its queue when it is returned.
    /// </summary>
    public static void Clear()
    {
        foreach (var pool in m_UnusedActions)
            pool.Clear();
    }

    /// <summary>
    /// Each arm has to build the class whose Type is that same kind, because Return files by Type.
    /// The names need not agree: Idle builds AgentActionStopMoving, which passes Idle to its base.
    /// </summary>
    private static AgentAction? Make(E_Type type) => type switch
    {
        E_Type.Aim => new AgentActionAim(),
        E_Type.AimLeave => new AgentActionAimLeave(),
        E_Type.SniperAim => new AgentActionSniperAim(),
        E_Type.SniperAimLeave => new AgentActionSniperAimLeave(),
        E_Type.SkillAim => new AgentActionSkillAim(),
        E_Type.SkillAimLeave => new AgentActionSkillAimLeave(),
        E_Type.Idle => new AgentActionStopMoving(),
        E_Type.Move => new AgentActionMove(),
        E_Type.Moveto => new AgentActionMoveto(),
        E_Type.AutoFire => new AgentActionAutoFire(),
        E_Type.AutoFireLeave => new AgentActionAutoFireLeave(),
        E_Type.Fire => new AgentActionFire(),
        E_Type.FireLeave => new AgentActionFireLeave(),
        E_Type.Injury => new AgentActionInjury(),
        E_Type.Heal => new AgentActionHeal(),
        E_Type.Death => new AgentActionDeath(),
        E_Type.FakeDeath => new AgentActionFakeDeath(),
        E_Type.Reborn => new AgentActionReborn(),
        E_Type.ResetStatus => new AgentActionResetStatus(),
        E_Type.Reload => new AgentActionReload(),
        E_Type.ReloadLeave => new AgentActionReloadLeave(),
        E_Type.SwitchGun => new AgentActionSwitchGun(),
        E_Type.SwitchLeave => new AgentActionSwitchLeave(),
        E_Type.RequestThrowBomb => new AgentActionRequestThrowBomb(),
        E_Type.Pickup => new AgentActionPickup(),
        E_Type.PlayerExpUpdate => new AgentActionExpUpdate(),
        E_Type.PlayerLevelUpdate => new AgentActionLevelUpdate(),
        E_Type.RoundStart => new AgentActionRoundStart(),
        E_Type.BuffActive => new AgentActionBuffActive(),
        E_Type.IOChoiceTalent => new AgentActionIOChoiceTalent(),
        E_Type.RefreshStatistic => new AgentActionRefreshStatistic(),
        E_Type.RideMecha => new AgentActionRideMecha(),
        E_Type.DiscardMecha => new AgentActionDiscardMecha(),
        E_Type.RequestRideMecha => new AgentActionRequestRideMecha(),
        E_Type.RequestDiscardMecha => new AgentActionRequestDiscardMecha(),
        E_Type.AbilityImmediately => new AgentActionAbilityImmediately(),
        E_Type.AbilityStart => new AgentActionAbilityStart(),
        E_Type.AbilityActive => new AgentActionAbilityActive(),
        E_Type.AbilityRecover => new AgentActionAbilityRecover(),
        E_Type.AbilityFinish => new AgentActionAbilityFinish(),
        E_Type.AbilityCancel => new AgentActionAbilityCancel(),
        E_Type.AbilityMoveStart => new AgentActionAbilityMoveStart(),
        E_Type.AbilityMoveStop => new AgentActionAbilityMoveStop(),
        E_Type.AbilityRotateStart => new AgentActionAbilityRotateStart(),
        E_Type.AbilityPerCast => new AgentActionAbilityPerCast(),
        E_Type.AbilityCastSkillNext => new AgentActionAbilityCastSkillNext(),
        E_Type.AbilityWarning => new AgentActionAbilityWarn(),
        E_Type.ChangeAbilityState => new AgentActionChangeAbilityState(),
        E_Type.WeaponCast => new AgentActionWeaponCast(),
        E_Type.WeaponThrow => new AgentActionWeaponThrow(),
        _ => null,
    };

    /// <summary>
    /// A generic class has its own static field for each T, so the kind is read from one throwaway
    /// instance and then remembered. That instance never enters a pool.
    /// </summary>
    private static class Kind<T> where T : AgentAction, new()
    {
        public static readonly E_Type Type = new T().Type;
    }

    /// <summary>The kinds. Sprint, Goto, Attack, Knockdown and WeaponChange are names only.</summary>
    public enum E_Type
    {
        Aim,
        AimLeave,
        SniperAim,
        SniperAimLeave,
        SkillAim,
        SkillAimLeave,
        Idle,
        Move,
        Moveto,
        AutoFire,
        AutoFireLeave,
        Fire,
        FireLeave,
        Sprint,
        Goto,
        Attack,
        Injury,
        Heal,
        Death,
        FakeDeath,
        Reborn,
        ResetStatus,
        Knockdown,
        Reload,
        ReloadLeave,
        WeaponChange,
        SwitchGun,
        SwitchLeave,
        RequestThrowBomb,
        Pickup,
        PlayerExpUpdate,
        PlayerLevelUpdate,
        RoundStart,
        BuffActive,
        IOChoiceTalent,
        RefreshStatistic,
        RideMecha,
        DiscardMecha,
        RequestRideMecha,
        RequestDiscardMecha,
        AbilityImmediately,
        AbilityStart,
        AbilityActive,
        AbilityRecover,
        AbilityFinish,
        AbilityCancel,
        AbilityMoveStart,
        AbilityMoveStop,
        AbilityRotateStart,
        AbilityPerCast,
        AbilityCastSkillNext,
        AbilityWarning,
        ChangeAbilityState,
        WeaponCast,
        WeaponThrow,
        /// <summary>
        /// Sizes the array of pools, so it must stay last and the values must run without gaps: Aim
        /// is 0, WeaponThrow is 54, and Count is 55.
        /// </summary>
        Count,
    }
}
