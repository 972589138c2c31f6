// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>A key for tables of materials that differ only by shader and main texture.</summary>
public readonly struct MaterialTableKey(Shader? shader, Texture? texture)
{
    public readonly Shader? shader = shader;
    public readonly Texture? texture = texture;

    public MaterialTableKey(Material material) : this(material.Shader, material.MainTexture) { }

    /// <summary>Compares by identity.</summary>
    public sealed class Comparer : IEqualityComparer<MaterialTableKey>
    {
        public static Comparer instance { get; } = new();

        public bool Equals(MaterialTableKey lhs, MaterialTableKey rhs) => lhs.shader == rhs.shader && lhs.texture == rhs.texture;

        public int GetHashCode(MaterialTableKey key) =>
            (key.shader?.GetHashCode() ?? 0) ^ unchecked((key.texture?.GetHashCode() ?? 0) * 1313);
    }
}
