namespace Engine;

/// <summary>A shape that queries, character controllers and triggers meet.</summary>
public abstract class Collider : Component
{
}
