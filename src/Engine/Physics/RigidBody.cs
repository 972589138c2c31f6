namespace Engine;

/// <summary>Makes an object fall, bounce and tumble. For things that are thrown or dropped: they rest on what is solid, and nobody is stopped by them.</summary>
public sealed class RigidBody : Component
{
    [Authored]
    public bool IsKinematic { get; set; }
}
