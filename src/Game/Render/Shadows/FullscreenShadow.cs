// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>
/// A self-contained silhouette shadow map for the camera that carries it, optionally blurred. Receiving shaders read it from the
/// globals "_MobileShadow…".
/// </summary>
public class FullscreenShadow : Component, ICameraListener, IGizmoSource
{
    private const int BlurAcrossPass = 0, BlurUpPass = 1, EdgeFadePass = 2;

    private static readonly int ShadowMatrixID = Shader.PropertyId("_MobileShadowMatrix");
    private static readonly int ShadowColorID = Shader.PropertyId("_MobileShadowColor");
    private static readonly int ShadowTextureID = Shader.PropertyId("_MobileShadowTexture");
    private static readonly int ShadowBlurID = Shader.PropertyId("_MobileShadowBlur");
    private static readonly int ShadowOpacityID = Shader.PropertyId("_MobileShadowOpacity");
    private static readonly int SunPositionID = Shader.PropertyId("_MobileShadowSunPosition");
    private static readonly Matrix4x4 ClipToTexture = Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(new(0.5f));

    public Light? SunLight;
    public Dimension TextureSize = Dimension.x512;
    public int CastShadowLayers;
    public Texture? ShadowFadeTexture;

    /// <summary>The covered slice of the view ends here and begins at <see cref="NearPlaneOffset"/> of it.</summary>
    public float ShadowDistance = 25;
    public float NearPlaneOffset = 0.9f;
    public float ShadowOpacity = 0.7f;
    public bool SoftShadow;
    public float BlurSize = 1;
    public bool TintShadow;
    public Color ShadowColor;

    /// <summary>Shows the light camera, which is otherwise hidden from scene views.</summary>
    public bool ShowDebug;

    private readonly Vector3[] frustrumCorners = new Vector3[8];
    private Camera viewCamera = null!;
    private Camera? shadowCamera;
    private Material? shadowEdgeFadeMaterial;
    private RenderTexture? shadowTexture;
    private float focusRadius;
    private Matrix4x4 shadowMatrix = Matrix4x4.Identity;

    public enum Dimension { x256 = 256, x512 = 512, x1024 = 1024, x2048 = 2048, x4096 = 4096 }

    protected override void WhenCreated() => viewCamera = Get<Camera>()!;

    protected override void WhenEnabled() => Init();

    protected override void WhenDisabled()
    {
        SceneObject.DestroyNow(shadowCamera?.Object);
        shadowEdgeFadeMaterial?.Release();
        shadowTexture?.Release();
        shadowCamera = null;
        shadowEdgeFadeMaterial = null;
        shadowTexture = null;
    }

    public void Init()
    {
        if (!SunLight.IsAlive() || shadowCamera.IsAlive())
            return;
        shadowEdgeFadeMaterial ??= new(Shader.Find("Hidden/MobileShadow"));
        shadowEdgeFadeMaterial.Set("_FadeTex", ShadowFadeTexture);
        shadowCamera = new SceneObject("_Shadow Camera").Add<Camera>();
        shadowCamera.Enabled = false;
        shadowCamera.Clear = ClearMode.Color;
        shadowCamera.Background = Color.Black;
        shadowCamera.IsOrthographic = true;
        shadowCamera.Depth = -100;
        shadowCamera.SetAspect(1);
        shadowCamera.SetReplacement(Shader.Find("Hidden/MobileShadowReplacementShader"), "ShadowMode");
    }

    void ICameraListener.BeforeDrawing(Camera camera)
    {
        if (!SunLight.IsAlive() || !shadowCamera.IsAlive())
        {
            Init();
            return;
        }
        UpdateFocus();
        var size = (int)TextureSize;
        if (shadowTexture?.Width != size)
        {
            shadowTexture?.Release();
            shadowTexture = new(size, size, hasDepth: false);
        }
        RenderCasters(shadowCamera, shadowEdgeFadeMaterial!, size);

        Shader.SetGlobalKeyword("SHADOWTINT", TintShadow);
        if (TintShadow)
            Shader.Globals.Set(ShadowColorID, ShadowColor);
        Shader.Globals.Set(ShadowOpacityID, ShadowOpacity);
        Shader.Globals.Set(SunPositionID, new Vector4(SunLight.Object.Forward, 0));
        Shader.Globals.Set(ShadowTextureID, shadowTexture);
        Shader.Globals.Set(ShadowMatrixID, shadowMatrix);
    }

    void IGizmoSource.DrawGizmos(Gizmos gizmos)
    {
        if (ShowDebug && shadowCamera.IsAlive())
            gizmos.Frustum(shadowCamera, Color.White);
    }

    /// <summary>In viewport coordinates: the near rectangle clockwise from its top left corner, then the far one.</summary>
    public void FindFrustrumCorners(float nearDistance, float farDistance)
    {
        ReadOnlySpan<Vector2> around = [new(0, 1), new(1, 1), new(1, 0), new(0, 0)];
        for (var i = 0; i < frustrumCorners.Length; i++)
            frustrumCorners[i] = new(around[i % 4], i < 4 ? nearDistance : farDistance);
    }

    /// <summary>The middle of the covered slice. It moves in whole texels, or shadow edges would shimmer as the view moves.</summary>
    public Vector3 FindFrustrumCenter()
    {
        FindFrustrumCorners(ShadowDistance * NearPlaneOffset, ShadowDistance);
        var center = Vector3.Zero;
        foreach (ref var corner in frustrumCorners.AsSpan())
        {
            corner = viewCamera.ViewportToWorld(corner);
            center += corner / frustrumCorners.Length;
        }
        focusRadius = Vector3.Distance(frustrumCorners[0], frustrumCorners[6]) / 2;

        var texel = 2 * focusRadius / (int)TextureSize;
        var sun = SunLight!.Object;
        var toWorld = Mathx.Euler(sun.Euler with { Z = 0 });
        var inLight = Quaternion.Conjugate(toWorld).Rotate(center - sun.Position);
        inLight.X = MathF.Floor(inLight.X / texel) * texel;
        inLight.Y = MathF.Floor(inLight.Y / texel) * texel;
        return sun.Position + toWorld.Rotate(inLight);
    }

    public void UpdateFocus()
    {
        var center = FindFrustrumCenter();
        shadowCamera!.Object.Position = center - SunLight!.Object.Forward * (focusRadius * 2);
        shadowCamera.Object.LookAt(center);
        shadowCamera.HalfHeight = focusRadius;
        shadowCamera.Near = 0;
        shadowCamera.Far = 6 * focusRadius;
        shadowMatrix = shadowCamera.ViewProjection * ClipToTexture;
    }

    private void RenderCasters(Camera light, Material edge, int size)
    {
        var casters = RenderTexture.Rent(size, size, hasDepth: true);
        light.CullingMask = CastShadowLayers;
        light.Target = casters;
        light.Render();
        light.Target = null;
        if (SoftShadow)
        {
            edge.Set(ShadowBlurID, BlurSize);
            var halfBlurred = RenderTexture.Rent(size, size);
            Painter.Blit(casters, halfBlurred, edge, BlurAcrossPass);
            Painter.Blit(halfBlurred, casters, edge, BlurUpPass);
            RenderTexture.Return(halfBlurred);
        }
        Painter.Blit(casters, shadowTexture, edge, EdgeFadePass);
        RenderTexture.Return(casters);
    }
}
