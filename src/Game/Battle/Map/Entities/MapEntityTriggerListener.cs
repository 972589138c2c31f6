namespace Vyr.Battle.Map;

/// <summary>Receives the contacts of a trigger volume that sits on one of its children.</summary>
public interface ITriggerable
{
    void Trigger();

    void OnChildTriggerEnter(Collider other);

    void OnChildTriggerExit(Collider other);
}

/// <summary>Trigger events reach only the collider's own object; this passes them up to the entity's view.</summary>
public sealed class MapEntityTriggerListener : Component
{
    private ITriggerable? triggerParent;

    protected override void WhenStarted() => triggerParent = Object.GetInParents<ITriggerable>();

    protected override void WhenTriggerEntered(Collider other) => triggerParent?.OnChildTriggerEnter(other);

    protected override void WhenTriggerLeft(Collider other) => triggerParent?.OnChildTriggerExit(other);
}
