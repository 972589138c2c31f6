namespace Vyr.Rendering;

/// <summary>
/// Keeps a living body in sight: draws it once more where walls hide it, in its owner's see-through colour, and thins out the smoke and
/// fire in front of it. It follows the body's own switch, so an enemy that is hidden stays hidden.
/// </summary>
internal sealed class SilhouetteRenderer : Renderer
{
    /// <summary>A flat shape needs few triangles, and a software renderer pays for each, hidden or not.</summary>
    private const float SoftwareLodBias = 2.5f;

    /// <summary>What is left of smoke in front of the player's own fighter, and of anybody else.</summary>
    private const float SmokeOverOwner = 0.12f, SmokeOverOthers = 0.35f;

    private ComponentRootRenderer? body;

    public SilhouetteRenderer() => CastsShadow = false;

    public override Bounds LocalBounds => body?.Renderer?.LocalBounds ?? default;

    /// <summary>Whether there is a silhouette to draw where something is in the way.</summary>
    public bool IsShown => body is { Renderer.Enabled: true, Owner.IsAlive: true };

    protected override void WhenCreated() => body = Get<ComponentRootRenderer>();

    protected override void BeforeCulling()
    {
        if (!IsShown)
            return;
        var bounds = body!.Renderer!.WorldBounds;
        Clearings.Add(bounds.Center, bounds.Extents.Y, body.Owner.IsOwner ? SmokeOverOwner : SmokeOverOthers);
    }

    protected override void AddTo(DrawQueue queue)
    {
        if (!IsShown)
            return;
        Material.Set(ShaderParamIDs._RimColor, body!.RimColor);
        queue.AddWithMaterial(body.Renderer!, Material, GameWindow.HasGraphicsCard ? 1 : SoftwareLodBias);
    }
}
