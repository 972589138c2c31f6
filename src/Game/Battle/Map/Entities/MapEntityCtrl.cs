using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using Vyr.Rendering;

namespace Vyr.Battle.Map;

/// <summary>
/// The scene half of a <see cref="MapEntity"/>. It is an agent, so effects, visibility, aim assist and projectiles treat a drum
/// as they treat a fighter.
/// </summary>
public partial class MapEntityCtrl : Agent, ITriggerable
{
    private const float DestroyDelaySeconds = 0.1f;

    // Copied from the entity and its row when it is bound.
    [NotAuthored] public uint id;
    [NotAuthored] public uint modelId;
    [NotAuthored] public uint FixedId;
    [NotAuthored] public uint skillId;
    [NotAuthored] public string cdTime = "";
    [NotAuthored] public uint triggerTimes;
    [NotAuthored] public bool isDestroyedAfterTrriger;

    /// <summary><see cref="TriggerContactEnum"/> bits.</summary>
    [NotAuthored] public int contactMask;

    /// <summary><see cref="TriggerCollisionEnum"/> bits.</summary>
    [NotAuthored] public int collisionMask;

    // For templates and scripts; the view itself reads none of them.
    public string triggerName = "";
    public uint configId;
    public string DisplayDelay = "";
    public bool IsInitDisplay = true;
    public bool triggerEnable = true;

    /// <summary>The model lies in the cache.</summary>
    [NotAuthored] public bool isRecycle;

    [NotAuthored] public Action<SceneObject, MapEntityCtrl>? onProjectileHitTrigger;
    [NotAuthored] public Action<Collider, MapEntityCtrl>? onPhysicTriggerEnter;
    [NotAuthored] public Action<Collider, MapEntityCtrl>? onPhysicTriggerExit;

    private BoxCollider? boxCollider;
    private ComponentMapEnityRenderer? m_mapEnityRender;

    public Collider? TriggerCollider { get; set; }
    public MapEntity? logicalEntityData => agentLogicData as MapEntity;

    public override bool IsAlive => !isRecycle && logicalEntityData is null or { HP: > 0 };
    public override bool IsVisible => m_mapEnityRender is { isVisible: true };
    public override bool IsInvulnerable => false;
    public override Vector3 ChestPosition => boxCollider?.Bounds.Center ?? Position;

    /// <summary>Projectiles stop at its body.</summary>
    public bool BlocksBullets => (collisionMask & TriggerCollisionEnum.Bullet) != 0;

    public override bool IsEnemy(Agent? target) => target == null || logicalEntityData?.Camp != target.Camp;

    public override void ShowModel(bool show) => m_mapEnityRender?.Show(show);

    public override void SetSemivisible(bool on) => m_mapEnityRender?.SetSemivisible(on);

    // Only fighters have a highlight and can be knocked down.
    public override void Highlight(bool on) { }

    public override void KnockDown(AgentHuman? humanAttacker, Vector3 direction) { }

    public override Color GetRimColor() => Color.Clear;

    public ComponentMapEnityRenderer? GetRender() => m_mapEnityRender;

    protected override void WhenCreated()
    {
        base.WhenCreated();
        boxCollider = Get<BoxCollider>();
        m_Animator = Object.GetInChildren<Animator>();
    }

    public override void AfterPrefabAwake()
    {
        Object.GetOrAdd<ComponentSkillLauncher>();
        m_mapEnityRender = Object.GetInChildren<MeshRenderer>() == null ? null : Object.GetOrAdd<ComponentMapEnityRenderer>();
        ActivateParts();
        if (logicalEntityData is { IsSecondPhase: true })
            RefreshPhrasePerformance();
    }

    public override void Activate()
    {
        base.Activate();
        if (boxCollider != null)
            boxCollider.IsTrigger = collisionMask < 1;
        logicalEntityData?.onTriggerSkillEvent.Add(OnTriggerSkillHandler);
        isRecycle = false;
        SpawnEffect();
        initTriggerEffect();
    }

    public override void Recycle()
    {
        base.Recycle();
        isRecycle = true;
        forceStopSkill();
        logicalEntityData?.onTriggerSkillEvent.Remove(OnTriggerSkillHandler);
        RecycleOtherParts();
        ForgetVisibility();
        agentLogicData = null;
    }

    /// <summary>The model's skill launcher hears the action and plays the cast.</summary>
    public void OnTriggerSkillHandler(MapEntity entity)
    {
        var action = AgentActionFactory.Create<AgentActionAbilityImmediately>();
        action.skillData = entity.SkillData;
        entity.ActionAdd(action);
    }

    /// <summary>Uses up one activation of the view alone.</summary>
    public virtual void Trigger()
    {
        if (triggerTimes == 0)
            return;
        triggerTimes--;
        if (triggerTimes == 0 && isDestroyedAfterTrriger)
            SceneObject.Destroy(Object, DestroyDelaySeconds);
    }

    public void DisableTrigger() => SwitchColliders(false);

    public void EnableTrigger() => SwitchColliders(true);

    public virtual void OnChildTriggerEnter(Collider other) => onPhysicTriggerEnter?.Invoke(other, this);

    public virtual void OnChildTriggerExit(Collider other) => onPhysicTriggerExit?.Invoke(other, this);

    /// <summary>Projectiles send this message to what they hit.</summary>
    public void OnProjectileHit(Projectile projectile) => onProjectileHitTrigger?.Invoke(projectile.Object, this);

    protected override void WhenTriggerEntered(Collider other) => onPhysicTriggerEnter?.Invoke(other, this);

    protected override void WhenTriggerLeft(Collider other) => onPhysicTriggerExit?.Invoke(other, this);

    private void SwitchColliders(bool on)
    {
        foreach (var collider in Object.GetAllInChildren<Collider>())
            collider.Enabled = on;
    }
}
