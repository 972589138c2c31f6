namespace Engine;

/// <summary>Shows a named picture of an atlas, by default the theme's. An unknown name shows nothing.</summary>
public sealed class Sprite : BasicSprite
{
    private Atlas? _atlas;
    private string _name = "";

    [Authored]
    public Atlas? Atlas
    {
        get => _atlas;
        set
        {
            if (_atlas == value)
                return;
            _atlas = value;
            Rebuild();
        }
    }

    [Authored]
    public string SpriteName
    {
        get => _name;
        set
        {
            value ??= "";
            if (_name == value)
                return;
            _name = value;
            Rebuild();
        }
    }

    private Atlas Source => _atlas.OrNull() ?? UiTheme.Atlas;

    internal override Texture Texture => Source.Texture;
    internal override bool IsPremultiplied => true;

    private protected override bool TryGetPicture(out Rect uv, out Vector2 size, out Vector4 border, out float outset)
    {
        var sprite = Source.Find(_name);
        (uv, size, border, outset) = (default, default, default, 0);
        if (sprite == null)
            return false;
        (uv, size, border, outset) = (sprite.Uv, new(sprite.Width, sprite.Height), sprite.Border, sprite.Outset);
        return true;
    }
}
