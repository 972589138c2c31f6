namespace Engine;

/// <summary>Shows a picture of its own, if wanted through a material of its own.</summary>
public sealed class TextureWidget : BasicSprite
{
    private Texture? _picture;
    private Material? _material;
    private Rect _part = new(0, 0, 1, 1);

    [Authored]
    public Texture? Picture
    {
        get => _picture;
        set
        {
            if (_picture == value)
                return;
            _picture = value;
            value?.KeepsFullSize = true;
            _material?.Set(Material.MainTextureId, value);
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
        get => _material;
        set
        {
            if (_material == value)
                return;
            _material = value;
            if (_picture != null)
                value?.Set(Material.MainTextureId, _picture);
            Rebuild();
        }
    }

    /// <summary>The part of the picture that is shown, 0 to 1 from the lower left corner. Beyond that it repeats.</summary>
    [Authored]
    public Rect Part
    {
        get => _part;
        set
        {
            _part = value;
            Rebuild();
        }
    }

    internal override Texture? Texture => _picture;
    internal override Material? DrawMaterial => _material.OrNull();

    private protected override bool TryGetPicture(out Rect uv, out Vector2 size, out Vector4 border, out float outset)
    {
        (uv, size, border, outset) = (_part, _picture == null ? Size : new(_picture.Width, _picture.Height), default, 0);
        return _picture.IsAlive() || _material.IsAlive();
    }
}
