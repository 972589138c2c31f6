using Vyr.Content;

namespace Vyr;

public static partial class EngineUtil
{
    /// <summary>Sets the widget's texture and releases the texture's bundle.</summary>
    public static Texture? Load(string resPath, TextureWidget sprite)
    {
        sprite.Picture = Asset.Load<Texture>(resPath);
        Asset.Unload(resPath);
        return sprite.Picture;
    }

    /// <summary>Instantiates a template under a parent.</summary>
    public static SceneObject? Load(string resPath, SceneObject? parent) => Asset.Instantiate(resPath, parent);
}
