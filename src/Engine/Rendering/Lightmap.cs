namespace Engine;

/// <summary>Light that was worked out when a scene was made: its colour, and optionally where it comes from.</summary>
public sealed record Lightmap(Texture? Color, Texture? Direction = null)
{
    /// <summary>All of the loaded scene. Renderers name theirs by its place here; it can be read, extended and set back.</summary>
    public static List<Lightmap> All { get; set; } = [];

    internal static Lightmap? Of(Renderer? renderer) => renderer != null && (uint)renderer.LightmapIndex < All.Count ? All[renderer.LightmapIndex] : null;
}
