using Vyr.App;
using Vyr.Content;

namespace Vyr.Rendering;

/// <summary>An unlit quad that lies flat under its parent and rides along with it, at no cost per frame.</summary>
public abstract class GroundPlane : Component
{
    public float groundOffset = 0.05f;

    /// <summary>The rotation that lays the quad on the ground.</summary>
    public Vector3 eulerAngles = new(-90, 0, 180);
    public Vector3 planeScale = Vector3.One;

    protected MeshRenderer meshRenderer = null!;

    private static Mesh Quad => field = field.OrNull() ?? new(Shapes.Quad(1, 1, stands: true), "ground plane");

    protected override void WhenCreated()
    {
        FXRendererUtil.GetUnlitMeshRenderer(Object, out meshRenderer!, false);
        meshRenderer.Mesh ??= Quad;
    }

    protected void LayUnder(SceneObject parent, Vector3 scale)
    {
        Object.LocalEuler = eulerAngles;
        Object.SetParent(parent);
        Object.LocalScale = scale;
        Object.LocalPosition = new(0, groundOffset, 0);
    }
}

/// <summary>The soft disc under a fighter's feet where there is no shadow map.</summary>
public class BlobShadow : GroundPlane
{
    public void Attach(SceneObject parent)
    {
        // A pooled blob still hangs under its last fighter, who may lie tilted.
        Object.SetParent(null);
        LayUnder(parent, planeScale);
    }

    public void Show(bool show) => meshRenderer.Enabled = show;

    public void SetActive(bool active) => Object.SetActive(active);

    public void Return(ResourceCache? cache) => cache?.Return(Object);
}

/// <summary>The plane that catches a projector shadow: the lower the light, the larger it is.</summary>
public class ShadowReceiverPlane : GroundPlane
{
    public void Init(SceneObject parent, float shadowScale, SceneObject? hook)
    {
        if (GameSettings.ShadowQuality == E_ShadowQuality.Low || ShadowManager.Instance is not { } manager)
        {
            LayUnder(parent, planeScale);
            return;
        }
        var size = shadowScale / MathF.Tan(MathF.Abs(manager.projectorDir.X) * Mathx.Deg2Rad);
        LayUnder(hook.OrNull() ?? parent, new(size, size, 1));
    }
}
