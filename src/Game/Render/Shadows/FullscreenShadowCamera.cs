using Vyr.App;

namespace Vyr.Rendering;

/// <summary>
/// The battle's shadow map: an orthographic light camera, fitted to the ground that the battle camera sees and moved along with it.
/// It takes the place of the main camera's shadow cascades, so there is one map, and all its texels are in view.
/// </summary>
[Rank(AfterFrame = AfterFrameRank.Camera + 1)]
public class FullscreenShadowCamera : Component
{
    public const string ReceiveKeyword = "RECEIVES_DYNAMICSHADOWS_ON";

    /// <summary>The light camera's depth range; it stands half of it away from the ground.</summary>
    public const float CAMERA_HEIGHT = 60;
    public const float CAMERA_HEIGHT_FACTOR = 1 / CAMERA_HEIGHT;
    public const int DYNAMICSHADOWS_QUALITY_COUNT = 3;

    /// <summary>The lit shaders compare depths, which gives self-shadowing.</summary>
    public const TextureFormat ShadowMapFormat = TextureFormat.Depth;

    public ShadowSettings mediumQuality = new(), highQuality = new(), amazingQuality = new();

    private Camera shadowCamera = null!;
    private RenderTexture? shadowMap;
    private Shader? shadowMapShader;
    private ShadowSettings[] qualitySettings = [];
    private E_ShadowQuality quality;
    private bool isCasting;
    private Vector3 referencePoint;
    private float fittedAspect;

    public enum TextureMultiSample { x1 = 1, x2 = 2, x4 = 4, x8 = 8 }

    public ShadowSettings CurrentSettings => qualitySettings[Math.Clamp((int)quality - 1, 0, DYNAMICSHADOWS_QUALITY_COUNT - 1)];
    public int CullingMask => CurrentSettings.layerMask;
    public int TextureWidth => CurrentSettings.textureWidth;
    public int TextureHeight => CurrentSettings.textureHeight;
    public TextureMultiSample MultiSampling => CurrentSettings.multiSampling;
    public TextureFilter FilteringMode => CurrentSettings.filterMode;
    public Color ShadowColor => CurrentSettings.shadowColor;
    public bool UseDepth => CurrentSettings.useDepth;

    public bool IsReadyToExecute =>
        GameSettings.ShadowQuality > E_ShadowQuality.Low && GameCamera.Instance != null && TextureWidth > 0 && TextureHeight > 0;

    protected override void WhenCreated()
    {
        shadowCamera = Get<Camera>()!;
        shadowCamera.Enabled = false;
        qualitySettings = [mediumQuality, highQuality, amazingQuality];
        quality = GameSettings.ShadowQuality;
        shadowMapShader = Shader.Find(UseDepth ? "Dravlen/Shadow/ShadowMap_UseDepth" : "Dravlen/Shadow/ShadowMap");
        // Otherwise the fight would stall where a boss's entrance ends, which has no shadows.
        shadowMapShader?.WarmUp();
        Clear();
    }

    protected override void AfterFrame()
    {
        if (isCasting)
            FrameUpdate();
    }

    protected override void WhenDestroyed() => Clear();

    public bool Initialize()
    {
        if (!IsReadyToExecute)
            return false;
        shadowCamera.IsOrthographic = true;
        shadowCamera.Near = 0.3f;
        shadowCamera.Far = CAMERA_HEIGHT;
        shadowCamera.CullingMask = CullingMask;
        shadowCamera.Depth = -100;
        shadowCamera.SetReplacement(shadowMapShader, "ShadowMode");
        GameCamera.Instance!.MainCamera.ShadowCamera = shadowCamera;
        CreateRenderTexture();
        Shader.Globals.Set(ShaderParamIDs._ShadowColor, ShadowColor);
        Shader.Globals.Set(ShaderParamIDs._ShadowDepthClampFactor, CAMERA_HEIGHT_FACTOR);
        return true;
    }

    public void Cast(bool on)
    {
        if (on)
            SetCameraFrustum();
        Shader.SetGlobalKeyword(ReceiveKeyword, on);
        isCasting = on;
    }

    /// <summary>Applies a changed shadow setting. Coming from the lowest tier, it waits for <see cref="Cast"/>.</summary>
    public void ChangeQulity()
    {
        var before = quality;
        quality = GameSettings.ShadowQuality;
        if (quality == before)
            return;
        if (quality == E_ShadowQuality.Low)
            Clear();
        else if (before == E_ShadowQuality.Low)
            Initialize();
        else if (IsReadyToExecute)
            CreateRenderTexture();
    }

    public void Clear()
    {
        Cast(false);
        shadowMap?.Release();
        shadowMap = null;
    }

    public void CreateRenderTexture()
    {
        shadowMap?.Release();
        shadowMap = new(TextureWidth, TextureHeight, ShadowMapFormat, samples: (int)MultiSampling)
        {
            Name = "shadowMap",
            ComparesDepth = true,
            Filter = FilteringMode,
        };
        shadowCamera.Target = shadowMap;
        Shader.Globals.Set(ShaderParamIDs._ShadowTex, shadowMap);
    }

    public void ComputeRanges(Vector3[] ranges)
    {
        var rig = GameCamera.Instance!;
        CameraMath.GroundCorners(rig.MainCamera, rig.LookAt.Y, ranges);
    }

    /// <summary>Makes the light camera's view just cover the visible ground.</summary>
    public void SetCameraFrustum()
    {
        if (GameCamera.Instance is not { } rig)
            return;
        var ground = CameraMath.VisibleGround(rig);
        var size = ground.Extents * 2;
        referencePoint = rig.CameraPosition;
        fittedAspect = rig.Aspect;
        Object.Position = ground.Center - Object.Forward * (CAMERA_HEIGHT / 2);
        Object.LookAt(ground.Center);

        var angles = Object.LocalEuler * Mathx.Deg2Rad;
        var cos = MathF.Abs(MathF.Cos(angles.Y));
        var sin = MathF.Abs(MathF.Sin(angles.Y));
        var height = MathF.Abs(MathF.Sin(angles.X) * (size.Z * cos + size.X * sin));
        shadowCamera.HalfHeight = height / 2;
        shadowCamera.SetAspect((size.X * cos + size.Z * sin) / height);

        if (Object.Parent?.GetInChildren<MeshRenderer>()?.Object is not { } receiver)
            return;
        receiver.SetActive(true);
        receiver.LocalScale = size with { Y = 0.01f };
        receiver.Position = ground.Center;
    }

    public void SetCullParams()
    {
        if (GameCamera.Instance is not { } rig)
            return;
        // A window that was made wider shows more ground.
        if (rig.Aspect != fittedAspect)
            SetCameraFrustum();
        Object.Position += rig.CameraPosition - referencePoint;
        referencePoint = rig.CameraPosition;
    }

    public void FrameUpdate()
    {
        SetCullParams();
        shadowCamera.RenderShadowMap();
        Shader.Globals.Set(ShaderParamIDs._ShadowViewMatrix, shadowCamera.View);
        Shader.Globals.Set(ShaderParamIDs._ShadowMatrix, shadowCamera.ViewProjection);
    }

    /// <summary>What one quality tier spends on the shadow map.</summary>
    [Authored]
    public class ShadowSettings
    {
        public int layerMask;
        public int textureWidth = 1024, textureHeight = 1024;
        public TextureFilter filterMode = TextureFilter.Trilinear;
        public TextureMultiSample multiSampling = TextureMultiSample.x4;

        /// <summary>The share of the sun's light that stays in a shadow; black leaves only the ambient light.</summary>
        public Color shadowColor = new(0.5f, 0.5f, 0.5f);
        public bool useDepth;
    }
}
