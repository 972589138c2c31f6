namespace Engine;

/// <summary>Shows a picture of its own, if wanted through a material of its own.</summary>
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
    /// Its "_MainTex" becomes the picture. The interface's own material is used until one is set;
    /// set a copy when the values are to count for this widget alone.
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

    /// <summary>The part of the picture that is shown, 0 to 1 from the lower left corner. Beyond that it repeats.</summary>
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
