namespace Engine;

/// <summary>Shows a texture, optionally with a custom material.</summary>
public sealed class TextureWidget : BasicSprite
{
    private Texture? texture;
    private Material? material;
    private Rect part = new(0, 0, 1, 1);

    [Authored]
    public Texture? Picture
    {
        get => texture;
        set
        {
            if (texture == value)
                return;
            texture = value;
            value?.KeepsFullSize = true;
            material?.Set(Material.MainTextureId, value);
            Rebuild();
        }
    }

    /// <summary>
    /// A custom material, whose "_MainTex" is set to the texture. Assign a copy if its properties are for this widget alone.
    /// </summary>
    [Authored]
    public Material? Material
    {
        get => material;
        set
        {
            if (material == value)
                return;
            material = value;
            if (texture != null)
                value?.Set(Material.MainTextureId, texture);
            Rebuild();
        }
    }

    /// <summary>The UV rectangle, 0 to 1 from the lower left corner. The texture repeats beyond that.</summary>
    [Authored]
    public Rect Part
    {
        get => part;
        set
        {
            part = value;
            Rebuild();
        }
    }

    internal override Texture? Texture => texture;
    internal override Material? DrawMaterial => material.OrNull();

    private protected override bool TryGetImage(out Rect uv, out Vector2 size, out Vector4 border, out float outset)
    {
        uv = part;
        size = texture == null ? Size : new(texture.Width, texture.Height);
        border = default;
        outset = 0;
        return texture.IsAlive() || material.IsAlive();
    }
}
