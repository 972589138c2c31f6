using System.Diagnostics.CodeAnalysis;
using Vyr.Battle.Flow;

namespace Vyr.Battle.Actors;

/// <summary>
/// The scene half of a fighter, weapon or map entity. It sits on a pooled model and shows the <see cref="BaseObject"/> that it is
/// bound to; the other parts of the model reach that object through it.
/// </summary>
public abstract partial class Agent : CBehaviourBase
{
    // The colours of the silhouettes that show through walls.
    public static readonly Color OWNER_SEE_THROUGH = new(0.1922f, 0.498f, 0.7137f);
    public static readonly Color TEAMMATE_SEE_THROUGH = new(0.0275f, 0.5059f, 0.1882f);
    public static readonly Color ENEMY_SEE_THROUGH = new(0.5059f, 0.1176f, 0.0275f);

    /// <summary>Null while the model lies in its pool.</summary>
    public BaseObject? agentLogicData;

    public CAMP_ENUM Camp;

    public SceneObject Transform => Object;

    public AudioSource? Audio { get; set; }

    /// <summary>The clock that the object's battle runs by.</summary>
    public ComponentAgentTimer? Timer { get; set; }

    /// <summary>The HP bar.</summary>
    public IHealthBar? HealthComponent { get; set; }

    /// <summary>Metres; the HP bar floats above it.</summary>
    public float AgentHeight { get; set; }

    /// <summary>At the feet.</summary>
    public Vector3 Position => Object.Position;

    public Vector3 Forward => Object.Forward;

    public Vector3 Right => Object.Right;

    /// <summary>It is the local player's fighter, or hangs below that fighter.</summary>
    public virtual bool IsOwner => Object.GetInParents<AgentHuman>() is { IsOwner: true };

    public abstract bool IsAlive { get; }

    /// <summary>A camera saw the model in the last frame.</summary>
    public abstract bool IsVisible { get; }

    public abstract bool IsInvulnerable { get; }

    /// <summary>The point to aim at.</summary>
    public abstract Vector3 ChestPosition { get; }

    public virtual float HealthPercent => 1;

    /// <summary>Aim assist, projectiles and skill indicators only consider such agents.</summary>
    public static bool IsValidTarget([NotNullWhen(true)] Agent? agent) =>
        agent is { IsDestroyed: false, agentLogicData: not null, IsAlive: true, IsVisible: true };

    public abstract bool IsEnemy(Agent? target);

    public abstract void KnockDown(AgentHuman? humanAttacker, Vector3 direction);

    /// <summary>Once for each instance of the model; a model from the pool keeps what it found.</summary>
    public virtual void Initialize()
    {
        Audio = Get<AudioSource>();
        InitHookTransform();
    }

    /// <summary>The set-up after each binding, once the builder has added the parts of the agent's role.</summary>
    public virtual void AfterPrefabAwake() { }

    public override void Activate()
    {
        isHidden = false;
        agentLogicData?.ActionHandler.Add(OnActionHandler);
    }

    public override void Recycle() => agentLogicData?.ActionHandler.Remove(OnActionHandler);

    /// <summary>A hook that hears every action of the bound object.</summary>
    public virtual void OnActionHandler(AgentAction action) { }

    protected override void WhenCreated() => Initialize();

    protected override void AfterFrame()
    {
        UpdateVisibility();
        agentLogicData?.PostUpdate();
    }

    /// <summary>Activates every part of the model, this agent included, in component order.</summary>
    protected void ActivateParts()
    {
        foreach (var part in Parts())
            part.Activate();
    }

    protected void RecycleOtherParts()
    {
        foreach (var part in Parts())
            if (part != this)
                part.Recycle();
    }

    // A snapshot: parts add and destroy components while they are called.
    private List<CBehaviourBase> Parts()
    {
        List<CBehaviourBase> parts = [];
        Object.GetAll(parts);
        return parts;
    }
}
