// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Fog that thickens below a height. The shader rebuilds each pixel's height from the depth buffer.</summary>
public class PostFXHeightFog : ExplosionBasedPostFX
{
    /// <summary>Where the fog begins, and how far below that it is opaque.</summary>
    public float criticalHeight, heightScale = 100;
    public Color fogColor = new(0.5f, 0.5f, 0.5f);

    private Camera mainCamera = null!;

    protected override void WhenCreated()
    {
        enableCombineEffects = true;
        shaderName = "Dravlen/Image Effects/Height Fog";
        base.WhenCreated();
        if (!CombineEffects)
            return;
        mainCamera = Get<Camera>() ?? Camera.Main!;
        mainCamera.NeedsDepth = true;
        UpdateMaterial();
    }

    public void UpdateMaterial()
    {
        Material.Set(ShaderParamIDs._HeightParam, new Vector4(criticalHeight, 1 / heightScale, 0, 0));
        Material.Set(ShaderParamIDs._FogColor, fogColor);
    }

    // The camera's height, and how far the top and bottom corners of its far plane lie above it.
    protected override void PrepareEffect(RenderTexture source)
    {
        var eye = mainCamera.Object;
        var halfHeight = MathF.Tan(mainCamera.FieldOfView / 2 * Mathx.Deg2Rad);
        var toTopLeft = (eye.Up - eye.Right * mainCamera.Aspect) * halfHeight;
        var topLeft = (eye.Forward + toTopLeft) * mainCamera.Far;
        var bottomRight = (eye.Forward - toTopLeft) * mainCamera.Far;
        Material.Set(ShaderParamIDs._InterpolateWS, new Vector4(eye.Position.Y, topLeft.Y, bottomRight.Y, 0));
    }
}
