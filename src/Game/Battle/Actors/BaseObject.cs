namespace Vyr.Battle.Actors;

/// <summary>
/// The logical half of a battle object: it holds the state and lives outside the scene. Its view, the <see cref="Agent"/>, shows it.
/// Every event reaches the object as an <see cref="AgentAction"/>. The empty virtual methods are hooks for subclasses and scripts.
/// </summary>
public class BaseObject(uint id)
{
    public string name = "";
    public entityFlags_s flags;
    public uint campId;
    public uint collisionMask;
    public Agent? agent;

    // Scripts may write these without the effects of the properties.
    public uint id_ = id;
    public Vector3 position_;
    public float rotationAngle_;
    public int health_;
    public SceneObject? model_;

    private readonly List<AgentAction> m_ActiveActions = [];
    private int lastActionFrame;

    public uint Id { get => id_; set => id_ = value; }

    /// <summary>Raised for each action, after the object has updated its own state.</summary>
    public OnVoidHandler<AgentAction> ActionHandler { get => field ??= new(); set; }

    /// <summary>Raised after <see cref="ActionHandler"/>, for listeners that also need the agent.</summary>
    public OnVoidHandler<Agent?, AgentAction> AgentActionHandler { get => field ??= new(); set; }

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
            if (model_.IsAlive() && model_ != value)
                EngineExtends.Destroy(model_);
            model_ = value;
        }
    }

    /// <summary>Applies an action and raises it to the listeners; the object keeps it until <see cref="PostUpdate"/>.</summary>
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

    /// <summary>Applies an action to the object's own state, before any listener sees it.</summary>
    public virtual void UpdateStatus(AgentAction action) { }

    /// <summary>Gives the oldest finished action back to its pool. The agent calls it after the updates of each frame.</summary>
    public void PostUpdate()
    {
        var index = m_ActiveActions.FindIndex(static action => !action.IsActive());
        if (index < 0)
            return;
        ActionDone(m_ActiveActions[index]);
        m_ActiveActions.RemoveAt(index);
    }

    public static void ActionDone(AgentAction action) => AgentActionFactory.Return(action);

    /// <summary>Builds the scene model, in subclasses that are shown.</summary>
    public virtual void InitModel() { }

    /// <summary>The battle calls it once per physics step.</summary>
    public virtual void Update() { }

    /// <summary>Called on the victim of a hit.</summary>
    public virtual void OnDamage(
        BaseObject? inflictor, BaseObject? attacker, int damage, Vector3 dir, string damageDefName, float damageScale, int location)
    { }

    /// <summary>Called on the attacker, by its victim.</summary>
    public virtual void DamageFeedback(BaseObject victim, BaseObject? inflictor, int damage) { }

    /// <summary>For scripts; in battle a death comes as an action.</summary>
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

    // Only an agent calls PostUpdate, so an object without one, such as the driver of a mecha, would never release its actions.
    private void ReleaseUnseenActions()
    {
        if (!agent.IsAlive() && lastActionFrame != Clock.FrameNumber)
            while (m_ActiveActions.Exists(static action => !action.IsActive()))
                PostUpdate();
        lastActionFrame = Clock.FrameNumber;
    }
}

/// <summary>Flags for scripts; the game itself gives them no meaning.</summary>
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
