namespace Vyr.Rendering;

/// <summary>Recolours all particles and lights of a pooled effect while it plays for an enemy.</summary>
internal sealed class HostileTint : Component
{
    /// <summary>Replaces the template's colours, but not their opacity. An emitter's colour over life still multiplies it.</summary>
    public Color hostileColor = Color.White;

    private (ParticleSystem Emitter, Color Authored)[]? emitters;
    private (Light Light, Color Authored)[]? lights;

    /// <summary>Call it before the effect starts: particles keep the colour that they were emitted with.</summary>
    public void Apply(bool isHostile)
    {
        emitters ??= [.. Object.GetAllInChildren<ParticleSystem>(includeInactive: true).Select(emitter => (emitter, emitter.Color))];
        lights ??= [.. Object.GetAllInChildren<Light>(includeInactive: true).Select(light => (light, light.Color))];
        foreach (var (emitter, authored) in emitters)
            emitter.Color = Pick(authored);
        foreach (var (light, authored) in lights)
            light.Color = Pick(authored);

        Color Pick(Color authored) => isHostile ? hostileColor.WithAlpha(authored.A) : authored;
    }
}
