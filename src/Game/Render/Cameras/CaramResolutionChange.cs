// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Widens a 30° camera on screens narrower than 16:9, which would lose the sides of the view.</summary>
public class CaramResolutionChange : Component
{
    private const float WideAspect = 1.78f;
    private const float WideFieldOfView = 30, MaxExtraDegrees = 10;

    protected override void WhenCreated()
    {
        if (Screen.Aspect < WideAspect)
            Get<Camera>()?.FieldOfView = WideFieldOfView + MaxExtraDegrees * (1 - Screen.Aspect / WideAspect);
    }
}
