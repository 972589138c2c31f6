using static Vyr.Rendering.ShaderParamIDs;

namespace Vyr.Rendering;

/// <summary>A ripple across the screen. The radius is a share of the screen's width; duration and delay are seconds.</summary>
public record struct S_WaveParams(float radius, float amplitude, float frequency, float speed, float duration, float delay);

/// <summary>An active ripple, in the shader's terms.</summary>
public readonly record struct S_WaveEmitter(
    Vector2 center, float amplitude, float frequency, float distAtt, float speed, float startTime, float duration, int slotIdx);

/// <summary>The ripples of one image filter. The shader has four slots; a fifth ripple is dropped.</summary>
public sealed class ExplosionWaves
{
    public const int maxWaves = 4;

    private static readonly (int Set0, int Set1)[] SlotProperties =
    [
        (_Wave0ParamSet0, _Wave0ParamSet1),
        (_Wave1ParamSet0, _Wave1ParamSet1),
        (_Wave2ParamSet0, _Wave2ParamSet1),
        (_Wave3ParamSet0, _Wave3ParamSet1),
    ];

    private readonly List<S_WaveEmitter> activeWaves = new(maxWaves);
    private readonly Stack<int> freeWaveEmitterSlots = new(Enumerable.Range(0, maxWaves));

    public IReadOnlyList<S_WaveEmitter> Active => activeWaves;

    public void Emit(Vector2 normScreenPos, in S_WaveParams wave)
    {
        if (!freeWaveEmitterSlots.TryPop(out var slot))
            return;
        var startTime = Clock.GameTime + wave.delay;
        var duration = wave.duration + wave.delay;
        activeWaves.Add(new(normScreenPos, wave.amplitude, wave.frequency, 1 / wave.radius, wave.speed, startTime, duration, slot));
    }

    public void RemoveExpired()
    {
        for (var i = activeWaves.Count - 1; i >= 0; i--)
        {
            if (Clock.GameTime - activeWaves[i].startTime <= activeWaves[i].duration)
                continue;
            freeWaveEmitterSlots.Push(activeWaves[i].slotIdx);
            activeWaves.RemoveAt(i);
        }
    }

    public void Reset()
    {
        foreach (var wave in activeWaves)
            freeWaveEmitterSlots.Push(wave.slotIdx);
        activeWaves.Clear();
    }

    /// <summary>Writes all slots to a filter's material, with zeros for the empty ones.</summary>
    public void WriteTo(Material material, Texture source)
    {
        for (var slot = 0; slot < maxWaves; slot++)
            SetWaveShaderParams(material, slot, Vector4.Zero, Vector4.Zero);
        var heightPerWidth = (float)source.Height / source.Width;
        material.Set(_UVOffsAndAspectScale, new Vector4(0.5f / source.Width, 0.5f / source.Height, 1, heightPerWidth));
        foreach (var wave in activeWaves)
            SetupWaveShaderParams(material, wave);
    }

    public static void SetupWaveShaderParams(Material material, in S_WaveEmitter emitter) => SetWaveShaderParams(
        material,
        emitter.slotIdx,
        new(emitter.center, emitter.amplitude, emitter.frequency),
        new(emitter.distAtt, emitter.speed, emitter.startTime, 1));

    public static void SetWaveShaderParams(Material material, int slotIdx, Vector4 paramSet0, Vector4 paramSet1)
    {
        if (slotIdx is < 0 or >= maxWaves)
            return;
        material.Set(SlotProperties[slotIdx].Set0, paramSet0);
        material.Set(SlotProperties[slotIdx].Set1, paramSet1);
    }
}
