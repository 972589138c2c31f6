/*
 * Supplies BasicSprite with the texture and image data of one atlas entry, looked up by name on
 * each request. Changing the atlas or the name calls Rebuild, while assigning the same value again
 * does nothing.
 */
namespace Engine;

/// <summary>Shows a named sprite of an atlas, by default the theme's. An unknown name shows nothing.</summary>
public sealed class Sprite : BasicSprite
{
    private Atlas? atlas;
    private string name = "";

    [Authored]
    public Atlas? Atlas
    {
        get => atlas;
        set
        {
            if (atlas == value)
                return;
            atlas = value;
            Rebuild();
        }
    }

    [Authored]
    public string SpriteName
    {
        get => name;
        set
        {
            // Null is stored as an empty string, so the name is never null when it reaches Find.
            value ??= "";
            if (name == value)
                return;
            name = value;
            Rebuild();
        }
    }

    /// <summary>
    /// Evaluated on each use, so a sprite without its own atlas reads whatever UiTheme.Atlas
    /// returns then.
    /// </summary>
    private Atlas Source => atlas.OrNull() ?? UiTheme.Atlas;

    internal override Texture Texture => Source.Texture;
    internal override bool IsPremultiplied => true;

    private protected override bool TryGetImage(out Rect uv, out Vector2 size, out Vector4 border, out float outset)
    {
        var sprite = Source.Find(name);
        uv = default;
        size = default;
        border = default;
        outset = 0;
        if (sprite == null)
            return false;
        uv = sprite.Uv;
        size = new(sprite.Width, sprite.Height);
        border = sprite.Border;
        outset = sprite.Outset;
        return true;
    }
}
