namespace Engine;

/// <summary>What lightmaps say beside the colour of their light.</summary>
public enum LightmapMode
{
    /// <summary>Nothing: pictures of directions are left alone.</summary>
    Plain,
    /// <summary>Where the light comes from, so that surfaces that look away get less of it.</summary>
    Directional,
}

/// <summary>Light that was worked out when a scene was made: its colour, and optionally where it comes from.</summary>
public sealed record Lightmap(Texture? Color, Texture? Direction = null)
{
    /// <summary>All of the loaded scene. Renderers name theirs by its place here; it can be read, extended and set back.</summary>
    public static List<Lightmap> All { get; set; } = [];

    public static LightmapMode Mode { get; set; } = LightmapMode.Directional;

    /// <summary>
    /// Light that changes while the scene runs, in maps of their own: who owns such a texture writes into it. Renderers name theirs by
    /// <see cref="Renderer.LiveLightIndex"/>; it comes on top of all other light.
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

    internal static Texture? LiveOf(Renderer? renderer) =>
        renderer != null && (uint)renderer.LiveLightIndex < Live.Count ? Live[renderer.LiveLightIndex].OrNull() : null;
}
