// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Tutorial;

/// <summary>Tells whether its object lies within the main camera's picture.</summary>
public sealed class CheckAIVisible : Component
{
    public bool isVisible => Camera.Main?.WorldToViewport(Object.Position) is { X: > 0 and < 1, Y: > 0 and < 1 };
}
