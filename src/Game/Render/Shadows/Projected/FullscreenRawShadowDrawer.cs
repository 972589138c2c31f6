// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Draws the shadows of a changing set of objects, for a projector that covers the whole view.</summary>
public class FullscreenRawShadowDrawer : RawShadowDrawer
{
    private readonly HashSet<SceneObject> shadowCasters = [];

    public void AddCaster(SceneObject shadowCaster)
    {
        shadowCasters.Add(shadowCaster);
        commandBufferDirty = true;
    }

    public void RemoveCaster(SceneObject shadowCaster)
    {
        shadowCasters.Remove(shadowCaster);
        commandBufferDirty = true;
    }

    public Renderer[] GetShadowCasters() => [.. shadowCasters.SelectMany(CastersOf)];

    protected override void UpdateCommandBuffer() => Record(GetShadowCasters());
}
