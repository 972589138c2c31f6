using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Battle.Net;
using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using Vyr.Controls;
using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>
/// The agent of a hero or bot, and the hub of its parts. Parts that every fighter has stay with the pooled model; those of one
/// role (local control or replication, weapons, aim assist) live from the binding to the next <see cref="Recycle"/>.
/// </summary>
public sealed partial class AgentHuman : Agent
{
    // Metres above the feet, for a model without a chest hook.
    private const float ChestHeight = 1.5f;

    // One move of this length puts the capsule on the ground.
    private static readonly Vector3 Drop = new(0, -20, 0);

    /// <summary>The local fighter walked into a map entity's trigger.</summary>
    public readonly OnVoidHandler<MapEntityCtrl> OnTriggerEnterTrigger = new();

    public readonly OnVoidHandler<MapEntityCtrl> OnTriggerLeaveTrigger = new();

    private readonly List<MapEntityCtrl> triggersAround = [];
    private bool IsAliveInternal = true;
    private Agent? aimTarget;

    /// <summary>The triggers that the local fighter stands in, for pages that weren't there to hear of them.</summary>
    public IEnumerable<MapEntityCtrl> TriggersAround => triggersAround.Where(static trigger => trigger.IsAlive());

    public BattleCharacterBase? logicalData => agentLogicData as BattleCharacterBase;

    // Every fighter's template has these; they are known from the first set-up on.
    public ComponentAnim AnimComponent { get; set; } = null!;
    public CharacterController BodyController { get; set; } = null!;
    public ComponentHumanRenderer Renderer { get; set; } = null!;
    public ComponentSkillLauncher skillLauncher { get; set; } = null!;
    public ComponentAnimatorOverride AnimatorOverrideComponent { get; set; } = null!;

    public ComponentWeapons? WeaponComponent { get; set; }

    public ComponentPlayerSound? SoundEffectComponent { get; set; }

    /// <summary>Only on the local fighter of a room battle.</summary>
    public ComponentNetworkAction? NetComponent { get; set; }

    /// <summary>Aim assist; only on the local fighter.</summary>
    public ComponentAutoDetect? TargetLockComponent { get; set; }

    public override bool IsOwner => agentLogicData is BattleHero;

    public override bool IsAlive => IsAliveInternal;

    public override bool IsVisible => Renderer is { isVisible: true };

    public override bool IsInvulnerable => false;

    public override Vector3 ChestPosition =>
        hookTransformDic.GetValueOrDefault(CHARACTER_HOOK_TRANSFORM.Chest).OrNull()?.Position ?? Position + Object.Up * ChestHeight;

    /// <summary>The locked target, which wears the highlight and the crosshair.</summary>
    public Agent? Target
    {
        get => aimTarget.OrNull();
        set
        {
            if (aimTarget == value)
                return;
            Mark(aimTarget, false);
            Mark(value, true);
            aimTarget = value;
        }
    }

    public override bool IsEnemy(Agent? target)
    {
        if (target is not { IsDestroyed: false })
            return true;
        if (agentLogicData != null && target.agentLogicData != null)
            return agentLogicData.campId != target.agentLogicData.campId;
        return target is AgentHuman && target.Camp != Camp;
    }

    public override void KnockDown(AgentHuman? humanAttacker, Vector3 direction) =>
        throw new NotSupportedException("Fighters can't be knocked down.");

    public override void ShowModel(bool show)
    {
        if (!show)
            SetTargetIndicator(false);
        Renderer?.Show(show);
    }

    public override void SetSemivisible(bool on)
    {
        if (on)
            SetTargetIndicator(false);
        Renderer?.SetSemivisible(on);
    }

    public override void Highlight(bool on) => Renderer?.Highlight(on);

    public override Color GetRimColor() => logicalData switch
    {
        BattleHero => OWNER_SEE_THROUGH,
        { IsEnemy: true } => ENEMY_SEE_THROUGH,
        _ => TEAMMATE_SEE_THROUGH,
    };

    public void EnterTrigger(MapEntityCtrl trigger)
    {
        triggersAround.Add(trigger);
        OnTriggerEnterTrigger.Raise(trigger);
    }

    public void LeaveTrigger(MapEntityCtrl trigger)
    {
        triggersAround.Remove(trigger);
        OnTriggerLeaveTrigger.Raise(trigger);
    }

    /// <summary>Teleports the fighter and lets it settle on the ground.</summary>
    public void PlaceOnGround(Vector3 position)
    {
        Object.Position = position;
        BodyController.Move(Drop);
    }

    public override void AfterPrefabAwake()
    {
        var fighter = logicalData ?? throw new InvalidOperationException($"{Name} is bound to no fighter.");
        Camp = (CAMP_ENUM)fighter.campId;
        IsAliveInternal = true;
        FindParts();
        AgentHeight = BodyController.Height;
        ActivateParts();
        if (HideCount > 0)
        {
            Log.Write(LogLevel.DEBUG, "{0} this agent is leak in hide zone ( count == {1})", Name, HideCount);
            HideCount = 0;
        }

        HideAllDummy(true);
        ShowModel(true);
        Renderer.FadeInRenderer();
        Object.Rotation = fighter.Facing;
        PlaceOnGround(fighter.position);
        initBuffEffect(fighter);

        fighter.ActionHandler.Add(HandleAction);
        fighter.SkillEffectActiveTrigger.Add(handleSkillEffectActive);
        fighter.SkillBuffEffectActiveTrigger.Add(handleSkillBuffEffectActive);
    }

    public override void Recycle()
    {
        base.Recycle();
        StopTransportMark();
        Target = null;
        ForgetVisibility();
        RecycleOtherParts();
        DestroyRoleParts();
        triggersAround.Clear();
        OnTriggerEnterTrigger.Clear();
        OnTriggerLeaveTrigger.Clear();
        if (logicalData is { } fighter)
        {
            fighter.ActionHandler.Remove(HandleAction);
            fighter.SkillEffectActiveTrigger.Remove(handleSkillEffectActive);
            fighter.SkillBuffEffectActiveTrigger.Remove(handleSkillBuffEffectActive);
        }
        agentLogicData = null;
    }

    public void HandleAction(AgentAction action)
    {
        switch (action)
        {
            case AgentActionDeath or AgentActionFakeDeath:
                StopTransportMark();
                IsAliveInternal = false;
                SetTargetIndicator(false);
                break;
            case AgentActionReborn reborn:
                IsAliveInternal = true;
                // It is about to be moved away, and physics reports that later.
                if (reborn.Position != Vector3.Zero)
                    triggersAround.Clear();
                break;
            case AgentActionResetStatus:
                StopTransportMark();
                IsAliveInternal = true;
                triggersAround.Clear();
                break;
        }
    }

    private static void Mark(Agent? target, bool on)
    {
        if (target is not { IsDestroyed: false })
            return;
        target.Highlight(on);
        target.SetTargetIndicator(on);
    }

    private void FindParts()
    {
        Renderer = Require<ComponentHumanRenderer>();
        AnimComponent = Require<ComponentAnim>();
        BodyController = Require<CharacterController>();
        WeaponComponent = Get<ComponentWeapons>();
        NetComponent = Get<ComponentNetworkAction>();
        TargetLockComponent = Get<ComponentAutoDetect>();
        SoundEffectComponent = Get<ComponentPlayerSound>();
        HealthComponent = IBattleScreen.Current.AddHealthBar(Object);
        Timer = Object.GetOrAdd<ComponentAgentTimer>();
        skillLauncher = Object.GetOrAdd<ComponentSkillLauncher>();
        AnimatorOverrideComponent = Object.GetOrAdd<ComponentAnimatorOverride>();
    }

    private T Require<T>() where T : Component =>
        Get<T>() ?? throw new InvalidOperationException($"The template of {Name} has no {typeof(T).Name}.");

    private void DestroyRoleParts()
    {
        ReadOnlySpan<Component?> parts =
            [WeaponComponent, TargetLockComponent, Get<ComponentPlayer>(), Get<PlayerInputLogic>(), NetComponent];
        foreach (var part in parts)
            if (part.IsAlive())
                EngineExtends.Destroy(part);
        WeaponComponent = null;
        TargetLockComponent = null;
        NetComponent = null;
    }
}
