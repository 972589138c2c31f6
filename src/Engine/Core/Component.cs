using System.Collections;

namespace Engine;

/// <summary>
/// Behaviour attached to a scene object. The host calls the hooks that a type overrides; an exception in a hook is logged and aborts only
/// that call.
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

    /// <summary>The component runs while this is set and its object is active.</summary>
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

    /// <summary>
    /// Called once, synchronously, when the component is added or instantiated; on an inactive object, at its first activation.
    /// </summary>
    protected internal virtual void WhenCreated() { }

    /// <summary>Called whenever the component becomes both enabled and active.</summary>
    protected internal virtual void WhenEnabled() { }

    /// <summary>Called once, before the first step, frame or after-frame call.</summary>
    protected internal virtual void WhenStarted() { }

    /// <summary>Called every physics step.</summary>
    protected internal virtual void EachStep() { }

    /// <summary>Called every frame, after the physics steps.</summary>
    protected internal virtual void EachFrame() { }

    /// <summary>Called every frame, after all frame calls, routines and animators.</summary>
    protected internal virtual void AfterFrame() { }

    protected internal virtual void WhenDisabled() { }

    /// <summary>Called once on destruction, also by a scene load, if <see cref="WhenCreated"/> was called.</summary>
    protected internal virtual void WhenDestroyed() { }

    /// <summary>A collider of this object began to overlap another, and one of the two is a trigger.</summary>
    protected internal virtual void WhenTriggerEntered(Collider other) { }

    /// <summary>Not called when either object is deactivated or destroyed.</summary>
    protected internal virtual void WhenTriggerLeft(Collider other) { }

    /// <summary>A renderer of this object became visible to a camera.</summary>
    protected internal virtual void WhenSeen() { }
    protected internal virtual void WhenUnseen() { }

    /// <summary>The window was minimized or restored. The game keeps running meanwhile.</summary>
    protected internal virtual void WhenPaused(bool paused) { }
    protected internal virtual void WhenFocused(bool focused) { }
    protected internal virtual void WhenQuitting() { }

    /// <summary>
    /// Starts a coroutine and runs it to its first yield. It ends when this component is destroyed or its object deactivated.
    /// </summary>
    public Routine StartRoutine(IEnumerator body, string? name = null) => RoutineRunner.Start(this, body, name);

    public void StopRoutine(Routine? routine) => routine?.Stop();
    public void StopRoutines(string name) => Routines?.Stop(name);
    public void StopAllRoutines() => Routines?.Stop(null);

    /// <summary>Schedules a call in game time. It survives deactivation and is cancelled on destruction.</summary>
    public DelayedCall CallLater(float seconds, Action call) => DelayedCalls.Add(this, seconds, -1, call);
    public DelayedCall CallEvery(float first, float interval, Action call) => DelayedCalls.Add(this, first, Math.Max(interval, 0), call);
    public void CancelCalls() => DelayedCalls.CancelAll(this);

    public T? Get<T>() where T : class => Object.Get<T>();

    public override void Release() => SceneObject.DestroyNow(this);
}

/// <summary>
/// A component type's execution order within a phase, lowest first; the default is 0. Components of equal rank run in the order of their
/// creation.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RankAttribute : Attribute
{
    public int Step { get; set; }
    public int Frame { get; set; }
    public int AfterFrame { get; set; }
}

/// <summary>
/// Marks a property, or a plain class or struct, as serialized: templates set it and clones copy it. Public fields are serialized without
/// this attribute.
/// </summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Excludes a public field from templates and clones.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;
