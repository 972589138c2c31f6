// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Content;

namespace Vyr.Rendering;

public static class AssetLoader
{
    public const string particleFXPath = "Model/Fx/";

    public static exParticleFX? LoadParticleFX(string id)
    {
        var copy = Asset.Instantiate<SceneObject>(particleFXPath + id, false);
        if (copy?.Get<exParticleFX>() is { } effect)
            return effect;
        SceneObject.Destroy(copy);
        Log.Write(LogLevel.ERROR, "Load ParticleFx ID {0} is Null!", id);
        return null;
    }
}
