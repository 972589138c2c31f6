/*
 * Sets up the local player's fighter and adds its reactions to the shared battle logic. InitModel
 * binds a pooled model and attaches the control, weapon, network and detection components, with
 * the input logic handed over last. After that, Update drives the skills, while UpdateStatus,
 * OnDamage and HandleInputs extend the base class and pass their calls on to it.
 */
using Vyr.Battle.Net;
using Vyr.Battle.Weapons;
using Vyr.Controls;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Battle.Actors;

/// <summary>The local player's fighter: steered by the input logic, with its own weapons and aim assist.</summary>
public class BattleHero : BattleCharacterBase
{
    /// <summary>
    /// The base constructor has already taken the hero's skin and skills by now, so code it runs
    /// meets a null EquippedWeapons. Pooled reuse clears this object instead of creating another.
    /// </summary>
    public BattleHero(uint id, Vector3 position, HeroVo? config) : base(id, position, config) => EquippedWeapons = new(this);

    public override void InitModel() => InitModel<PlayerInputLogic>();

    /// <summary>Offline battles steer the hero with a logic of their own.</summary>
    public void InitModel<TLogic>() where TLogic : PlayerInputLogic, new()
    {
        if (!FindModelPath())
        {
            EngineLog.Error(MissingShape + ShapeId);
            return;
        }
        // Null also when an agent is bound already, so a second call ends here and adds no
        // components.
        if (CreateAgent<AgentHuman>(modelPrefabPath) is not { } body)
            return;
        var control = body.Object.GetOrAdd<ComponentPlayerOwner>();
        body.Object.GetOrAdd<ComponentWeaponsOwner>();
        EOwner = CHARACTER_TYPE.OWNER;
        // Without a room server there is nothing to send actions to.
        if (isNetObject)
            body.Object.GetOrAdd<ComponentNetworkAction>();
        var logic = body.Object.GetOrAdd<TLogic>();
        body.Object.GetOrAdd<ComponentAutoDetect>();
        body.AfterPrefabAwake();
        control.SetLogic(logic);
    }

    /// <summary>Once per physics step.</summary>
    public override void Update()
    {
        // Combo steps are in SkillList too and get their own update. A skill must not add entries
        // to the list from here, as that would break the enumeration.
        foreach (var skill in SkillList.Values)
            skill.Update();
    }

    public override void UpdateStatus(AgentAction action)
    {
        // Base goes first, so IsFiring is already true when the music event is raised.
        base.UpdateStatus(action);
        if (action is AgentActionFire or AgentActionAutoFire)
            StartFightMusic();
    }

    public override void OnDamage(
        BaseObject? inflictor, BaseObject? attacker, int damage, Vector3 dir, string damageDefName, float damageScale, int location)
    {
        // The damage name and hit location stop here; base gets fixed values in their place.
        base.OnDamage(inflictor, attacker, damage, dir, "", damageScale, 0);
        StartFightMusic();
    }

    /// <summary>The HUD learns of rounds, buffs and statistics through the hero's actions.</summary>
    public override void HandleInputs(ServerCharacterInput input)
    {
        switch (input.actionId)
        {
            case CHARACTER_ACTION.ACTION_REFRESHSTATISTIC:
                ActionAdd(AgentActionFactory.Create<AgentActionRefreshStatistic>());
                break;
            case CHARACTER_ACTION.ACTION_BUFFACTIVE:
                ActionAdd(AgentActionFactory.Create<AgentActionBuffActive>());
                break;
            case CHARACTER_ACTION.ACTION_ROUNDSTART:
                ActionAdd(AgentActionFactory.Create<AgentActionRoundStart>());
                break;
        }
        // Reached for every action id, so the three above still get the common handling.
        base.HandleInputs(input);
    }

    private static void StartFightMusic() => Model.instance().PlayBattleStateBgm.Raise();
}
