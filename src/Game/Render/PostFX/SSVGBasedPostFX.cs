namespace Vyr.Rendering;

/// <summary>
/// The image filter of a battle's main camera, through which flashbangs blind and explosions ripple the screen. Without an effect of
/// its own it is enabled only while a flash or a wave lasts.
/// </summary>
public class SSVGBasedPostFX : ScreenGridFilter
{
    /// <summary>The base pass of the plain shader, whose passes are flash, waves and both.</summary>
    protected const int PlainBasePass = -1;

    /// <summary>Seconds until a flash is at full strength, and until any flash is dropped.</summary>
    public float flashbangPeakTime = 0.15f, flashbangDuration = 6;

    /// <summary>The format of a subclass's temporary textures.</summary>
    protected TextureFormat rtFormat;

    private readonly List<S_Flashbang> flashbangs = [];
    private Camera? mainCamera;
    private Vector4 globalColor, glowsIntensityMask;
    private bool simulatingGlow = true, simulatingWave = true;

    public static SSVGBasedPostFX? Instance { get => field.OrNull(); private set; }

    public bool SimulatingGlow { get => simulatingGlow; set => Simulate(ref simulatingGlow, value); }
    public bool SimulatingWave { get => simulatingWave; set => Simulate(ref simulatingWave, value); }

    protected override string PlainShaderName => "Dravlen/Image Effects/Screen Space Vertex Grid Based PostFX";

    protected override void WhenCreated()
    {
        rtFormat = RenderTexture.Supports(TextureFormat.Rgb565) ? TextureFormat.Rgb565 : TextureFormat.Rgba;
        if (DoInit())
            mainCamera = Get<Camera>() ?? Camera.Main;
        Instance = this;
    }

    protected override void WhenDestroyed()
    {
        base.WhenDestroyed();
        Instance = Instance == this ? null : Instance;
    }

    protected override void AfterFrame()
    {
        if (simulatingGlow)
        {
            CalcGlobalColor();
            SimulatingGlow = AnyEffectActive();
        }
        if (simulatingWave)
        {
            Waves.RemoveExpired();
            SimulatingWave = Waves.Active.Count > 0;
        }
    }

    public void SpawnFlashbang(Color color, float intensity, float duration)
    {
        flashbangs.Add(new(color, intensity, Clock.GameTime, duration));
        SimulatingGlow = true;
    }

    public void EmitExplosionWave(Vector2 normScreenPos, S_WaveParams waveParams)
    {
        Waves.Emit(normScreenPos, waveParams);
        SimulatingWave = true;
    }

    public bool AnyEffectActive() => flashbangs.Count > 0;

    /// <summary>A flash's strength: it rises until the peak, holds for half its duration, and falls to nothing.</summary>
    public static float FlashBangFunc(float t, float Peak, float Duration) =>
        Duration <= 0 ? 0 : Math.Clamp(Math.Min(Peak > 0 ? t / Peak : 1, 2 - 2 * t / Duration), 0, 1);

    public static float RemapValue(float v, float r0, float r1, float p0, float p1) => Mathx.Lerp(p0, p1, Mathx.InverseLerp(r0, r1, v));

    public void CalcGlobalColor()
    {
        globalColor = Vector4.Zero;
        for (var i = flashbangs.Count - 1; i >= 0; i--)
        {
            var flash = flashbangs[i];
            var age = Clock.GameTime - flash.startTime;
            var strength = flash.intensity * FlashBangFunc(age, flashbangPeakTime, flash.duration);
            if (age > flashbangDuration)
                flashbangs.RemoveAt(i);
            else
                globalColor += flash.color.WithAlpha(0).AsVector() * strength;
        }
    }

    public void ResetMaterialGlowParams()
    {
        Material.Set(ShaderParamIDs._Glow0Params, default(Matrix4x4));
        Material.Set(ShaderParamIDs._Glow1Params, default(Matrix4x4));
        Material.Set(ShaderParamIDs._Glow2Params, default(Matrix4x4));
        Material.Set(ShaderParamIDs._Glow3Params, default(Matrix4x4));
        glowsIntensityMask = Vector4.Zero;
    }

    /// <summary>Draws with the given pass, or one gap further with flashes, two with waves, three with both.</summary>
    public void FinalDraw(RenderTexture source, RenderTexture? destination, int pass, int gap)
    {
        if (simulatingGlow)
        {
            if (mainCamera.IsAlive() && Matrix4x4.Invert(mainCamera.ViewProjection, out var unproject))
                Material.Set(ShaderParamIDs._UnprojectTM, unproject);
            Material.Set(ShaderParamIDs._GlowsIntensityMask, glowsIntensityMask);
            Material.Set(ShaderParamIDs._GlobalColor, globalColor);
            pass += gap;
        }
        if (simulatingWave)
        {
            Waves.WriteTo(Material, source);
            pass += 2 * gap;
        }
        if (Painter.Target != destination)
            Painter.Target = destination;
        DrawGrid(source, Math.Max(pass, 0));
    }

    protected override void Draw(RenderTexture source, RenderTexture? destination) => FinalDraw(source, destination, PlainBasePass, 1);

    private void Simulate(ref bool effect, bool on)
    {
        if (effect == on)
            return;
        effect = on;
        Enabled = simulatingGlow || simulatingWave || CombineEffects;
    }

    private readonly record struct S_Flashbang(Color color, float intensity, float startTime, float duration);
}
