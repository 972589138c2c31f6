namespace Vyr.Battle;

/// <summary>
/// The half of a thing in battle that knows and decides: it holds the data and lives outside the scene. Its other half, the
/// <see cref="Agent"/>, shows it. Whatever happens to the object comes as an <see cref="AgentAction"/>.
/// </summary>
public class BaseObject(uint id)
{
    public string name = "";
    public entityFlags_s flags;
    public uint campId;
    public uint collisionMask;
    public Agent? agent;

    protected Vector3 position_;
    protected float rotationAngle_;
    protected int health_;

    private readonly List<AgentAction> m_ActiveActions = [];
    private int lastActionFrame;
    private SceneObject? model_;

    public uint Id { get; set; } = id;

    /// <summary>In the order of the calls: first the object's own state, then these, then those who also need the agent.</summary>
    public OnVoidHandler<AgentAction> ActionHandler => field ??= new();

    public OnVoidHandler<Agent?, AgentAction> AgentActionHandler => field ??= new();

    public virtual Vector3 position { get => position_; set => position_ = value; }

    /// <summary>Heading in degrees about the vertical axis.</summary>
    public virtual float rotationAngle { get => rotationAngle_; set => rotationAngle_ = value; }

    public virtual int health { get => health_; set => health_ = value; }

    /// <summary>A new model destroys the one before.</summary>
    public SceneObject? model
    {
        get => model_;
        set
        {
            if (model_.IsAlive() && model_ != value) EngineExtends.Destroy(model_);
            model_ = value;
        }
    }

    /// <summary>Applies an action and shows it to everybody; the object keeps it until <see cref="PostUpdate"/>.</summary>
    public virtual void ActionAdd(AgentAction action)
    {
        ReleaseUnseenActions();
        m_ActiveActions.Add(action);
        try
        {
            UpdateStatus(action);
            ActionHandler.Raise(action);
            AgentActionHandler.Raise(agent, action);
        }
        finally
        {
            action.SetSuccess();
        }
    }

    public virtual void UpdateStatus(AgentAction action) { }

    /// <summary>Gives the oldest finished action back to its pool. The agent calls it after the updates of each frame.</summary>
    public void PostUpdate()
    {
        var index = m_ActiveActions.FindIndex(static action => !action.IsActive());
        if (index < 0) return;
        ActionDone(m_ActiveActions[index]);
        m_ActiveActions.RemoveAt(index);
    }

    public static void ActionDone(AgentAction action) => AgentActionFactory.Return(action);

    public virtual void InitModel() { }

    public virtual void Update() { }

    public virtual void OnDamage(
        BaseObject? inflictor, BaseObject? attacker, int damage, Vector3 dir, string damageDefName, float damageScale, int location)
    { }

    public virtual void DamageFeedback(BaseObject victim, BaseObject? inflictor, int damage) { }

    public virtual void Killed(BaseObject? inflictor, BaseObject? attacker, int damage, Vector3 dir, int location) { }

    public virtual void Destroy() => model = null;

    /// <summary>Sorts attribute inputs, the last first.</summary>
    public static int Compare(ParamProperty left, ParamProperty right) => left.ParamPosType > right.ParamPosType ? -1 : 1;

    /// <summary>Gives the model up without destroying it, so that it can go back to its pool.</summary>
    protected SceneObject? TakeOffModel()
    {
        var taken = model_;
        model_ = null;
        return taken;
    }

    // Nobody calls PostUpdate for an object without an agent, such as the driver inside a mecha.
    private void ReleaseUnseenActions()
    {
        if (!agent.IsAlive() && lastActionFrame != Clock.FrameNumber)
            while (m_ActiveActions.Exists(static action => !action.IsActive())) PostUpdate();
        lastActionFrame = Clock.FrameNumber;
    }
}

/// <summary>Marks for scripts; the game itself gives them no meaning.</summary>
public struct entityFlags_s
{
    public bool notarget;
    public bool noknockback;
    public bool takedamage;
    public bool hidden;
    public bool bindOrientated;
    public bool solidForTeam;
    public bool forcePhysicsUpdate;
    public bool selected;
    public bool neverDormant;
    public bool isDormant;
    public bool hasAwakened;
    public bool networkSync;
    public bool grabbed;
}
