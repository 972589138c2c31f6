using System.Collections;

namespace Engine;

/// <summary>
/// A part of a scene object. The host calls the hooks that a type overrides; an exception in one is logged and ends that call alone.
/// </summary>
public abstract class Component : EngineObject
{
    private bool enabled = true;
    internal readonly ComponentType Kind;
    internal bool IsCreated, IsRunning, IsStarted;
    internal HookLists.Membership Listed;
    internal RoutineList? Routines;

    protected Component() => Kind = ComponentType.Of(GetType());

    public SceneObject Object { get; internal set; } = null!;

    public override string Name
    {
        get => Object?.Name ?? "";
        set => Object.Name = value;
    }

    /// <summary>The component's own switch; it runs when its object is active too.</summary>
    [Authored]
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (IsCreated && !IsDestroyed)
                Lifecycle.UpdateRunning(this);
        }
    }

    public bool IsActiveAndEnabled => enabled && !IsDestroyed && Object.ActiveInTree;

    /// <summary>Once, inside the call that adds the component or makes its tree; on an inactive object, at its first activation.</summary>
    protected internal virtual void WhenCreated() { }

    /// <summary>Each time component and object are both switched on.</summary>
    protected internal virtual void WhenEnabled() { }

    /// <summary>Once, before the first step, frame or after-frame call.</summary>
    protected internal virtual void WhenStarted() { }

    /// <summary>Every physics step.</summary>
    protected internal virtual void EachStep() { }

    /// <summary>Every frame, after the physics steps.</summary>
    protected internal virtual void EachFrame() { }

    /// <summary>Every frame, after all frame calls, routines and animators.</summary>
    protected internal virtual void AfterFrame() { }

    protected internal virtual void WhenDisabled() { }

    /// <summary>Once, if the component was ever created; scene changes included.</summary>
    protected internal virtual void WhenDestroyed() { }

    /// <summary>A collider of this object and the other one began to overlap; one of them is a trigger.</summary>
    protected internal virtual void WhenTriggerEntered(Collider other) { }

    /// <summary>Not raised when either object is switched off or destroyed.</summary>
    protected internal virtual void WhenTriggerLeft(Collider other) { }

    /// <summary>A renderer of this object came into the view of a camera.</summary>
    protected internal virtual void WhenSeen() { }
    protected internal virtual void WhenUnseen() { }

    /// <summary>The window was put away or came back. The game runs on meanwhile.</summary>
    protected internal virtual void WhenPaused(bool paused) { }
    protected internal virtual void WhenFocused(bool focused) { }
    protected internal virtual void WhenQuitting() { }

    /// <summary>Runs the first stretch inside the call. The routine ends with this component or when its object is switched off.</summary>
    public Routine StartRoutine(IEnumerator body, string? name = null) => RoutineRunner.Start(this, body, name);

    public void StopRoutine(Routine? routine) => routine?.Stop();
    public void StopRoutines(string name) => Routines?.Stop(name);
    public void StopAllRoutines() => Routines?.Stop(null);

    /// <summary>In game time. Survives the object being switched off, ends when it is destroyed.</summary>
    public DelayedCall CallLater(float seconds, Action call) => DelayedCalls.Add(this, seconds, -1, call);
    public DelayedCall CallEvery(float first, float interval, Action call) => DelayedCalls.Add(this, first, Math.Max(interval, 0), call);
    public void CancelCalls() => DelayedCalls.CancelAll(this);

    public T? Get<T>() where T : class => Object.Get<T>();

    public override void Release() => SceneObject.DestroyNow(this);
}

/// <summary>
/// The order of a type's calls inside a phase, smaller first. Without it a component has rank 0;
/// within a rank they run in the order in which they were added.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RankAttribute : Attribute
{
    public int Step { get; set; }
    public int Frame { get; set; }
    public int AfterFrame { get; set; }
}

/// <summary>
/// Marks a property that templates set and that copies take over, or a plain class or struct whose values can stand in templates.
/// Public fields are authored without it.
/// </summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Marks a public field that is state, not content: templates can't set it and copies start without it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;
