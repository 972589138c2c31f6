namespace Engine;

/// <summary>Whether lightmaps use their direction textures.</summary>
public enum LightmapMode
{
    /// <summary>Colour only.</summary>
    Plain,
    /// <summary>Colour and dominant direction, so that surfaces that face away get less light.</summary>
    Directional,
}

/// <summary>Baked lighting: a colour texture and an optional direction texture.</summary>
public sealed record Lightmap(Texture? Color, Texture? Direction = null)
{
    /// <summary>The loaded scene's lightmaps, indexed by <see cref="Renderer.LightmapIndex"/>.</summary>
    public static List<Lightmap> All { get; set; } = [];

    public static LightmapMode Mode { get; set; } = LightmapMode.Directional;

    /// <summary>
    /// Real-time lightmaps, which their owners update while the scene runs. Indexed by <see cref="Renderer.LiveLightIndex"/>, and added to
    /// all other light.
    /// </summary>
    public static List<Texture?> Live { get; set; } = [];

    internal static void Reset()
    {
        All = [];
        Live = [];
        Mode = LightmapMode.Directional;
    }

    internal static Lightmap? Of(Renderer? renderer) =>
        renderer != null && (uint)renderer.LightmapIndex < All.Count ? All[renderer.LightmapIndex] : null;

    internal static Texture? DirectionOf(Renderer? renderer) => Mode == LightmapMode.Plain ? null : Of(renderer)?.Direction.OrNull();

    internal static Texture? LiveOf(Renderer? renderer) =>
        renderer != null && (uint)renderer.LiveLightIndex < Live.Count ? Live[renderer.LiveLightIndex].OrNull() : null;
}
