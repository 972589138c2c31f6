namespace Vyr.Battle.Weapons;

/// <summary>A condition of a missile's flight that other components subscribe to.</summary>
public abstract class TriggerBase : Component
{
    public event EventHandler? Fired;

    [Authored] public bool DestroyWhenFired { get; set; }

    /// <summary>Without subscribers nothing happens, not even the destruction.</summary>
    public void FireTrigger(object sender, EventArgs e)
    {
        if (Fired == null)
            return;
        Fired(sender, e);
        if (DestroyWhenFired)
            SceneObject.Destroy(this);
    }
}

/// <summary>A proximity fuse: fires in every frame in which the missile is near its destination.</summary>
public sealed class OnDistanceToTarget : TriggerBase
{
    private MissileController controller = null!;

    [Authored] public float Distance { get; set; } = 2000;

    /// <summary>Counts while the motor has no target.</summary>
    [Authored] public Vector3 DestPos { get; set; }

    protected override void WhenCreated() => controller = Get<MissileController>()!;

    protected override void EachFrame()
    {
        if (controller.Destination(DestPos) is { } destination && Vector3.Distance(Object.Position, destination) <= Distance)
            FireTrigger(this, EventArgs.Empty);
    }
}

/// <summary>What a missile does when one of its triggers fires. An action is a trigger too, so actions can be chained.</summary>
public abstract class ActionBase : TriggerBase
{
    [Authored] public List<TriggerBase> Triggers { get; set; } = [];

    /// <summary>In this frame.</summary>
    public bool WasTriggered { get; set; }

    public abstract void OnTrigger(object? sender, EventArgs e);

    protected override void WhenCreated()
    {
        foreach (var trigger in Triggers)
            trigger.Fired += OnTrigger;
    }

    protected override void EachFrame() => WasTriggered = false;

    protected override void WhenDestroyed()
    {
        foreach (var trigger in Triggers)
            trigger.Fired -= OnTrigger;
    }
}
