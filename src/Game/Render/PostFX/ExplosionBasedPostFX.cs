// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Base of the image filters whose own pass can ripple: pass 0 draws their effect, pass 1 adds the waves.</summary>
public class ExplosionBasedPostFX : ScreenGridFilter
{
    public const string WaveShaderName = "Dravlen/Image Effects/ExplosionFX";

    private bool simulating;

    public static ExplosionBasedPostFX? Instance { get => field.OrNull(); private set; }

    public int ActiveEffects => Waves.Active.Count;

    /// <summary>Whether waves are drawn. It stays on after the last one, until it is switched off.</summary>
    public bool Simulating
    {
        get => simulating;
        set
        {
            simulating = value;
            Enabled = initOK && (value || CombineEffects);
        }
    }

    protected override string PlainShaderName => WaveShaderName;

    protected override void WhenCreated()
    {
        DoInit();
        Simulating = false;
        Instance = this;
    }

    protected override void AfterFrame()
    {
        if (simulating)
            Waves.RemoveExpired();
    }

    public void EmitExplosionWave(Vector2 normScreenPos, S_WaveParams waveParams)
    {
        Waves.Emit(normScreenPos, waveParams);
        Simulating = true;
    }

    public void Reset() => Waves.Reset();

    public void FinalDraw(RenderTexture source, int simulatingPass, int normalPass)
    {
        if (simulating)
            DrawSSVGBasedPostFX(source, simulatingPass);
        else
            DrawGrid(source, normalPass);
    }

    public void DrawSSVGBasedPostFX(RenderTexture source, int pass)
    {
        Waves.WriteTo(Material, source);
        DrawGrid(source, pass);
    }

    protected sealed override void Draw(RenderTexture source, RenderTexture? destination)
    {
        if (!CombineEffects)
        {
            DrawSSVGBasedPostFX(source, 0);
            return;
        }
        PrepareEffect(source);
        FinalDraw(source, simulatingPass: 1, normalPass: 0);
    }

    /// <summary>Sets this frame's material properties for the filter's own effect.</summary>
    protected virtual void PrepareEffect(RenderTexture source) { }
}

/// <summary>An image filter that does nothing but ripple.</summary>
public class PostFXExplosion : ScreenGridFilter
{
    public static PostFXExplosion? Instance { get => field.OrNull(); private set; }

    public int ActiveEffects => Waves.Active.Count;

    protected override string PlainShaderName => ExplosionBasedPostFX.WaveShaderName;

    protected override void WhenCreated()
    {
        Instance = this;
        if (!DoInit())
            Enabled = false;
    }

    protected override void AfterFrame() => Waves.RemoveExpired();

    public void EmitExplosionWave(Vector2 normScreenPos, S_WaveParams waveParams) => Waves.Emit(normScreenPos, waveParams);

    public void Reset() => Waves.Reset();

    protected override void Draw(RenderTexture source, RenderTexture? destination)
    {
        Waves.WriteTo(Material, source);
        DrawGrid(source, 0);
    }
}
