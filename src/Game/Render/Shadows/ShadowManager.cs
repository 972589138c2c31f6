// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>A scene's settings for projector shadows.</summary>
public class ShadowManager : Component
{
    /// <summary>The layers from 16 on are kept for shadow receivers.</summary>
    public const int TOTAL_RECEIVER_LAYERS = 16, RECEIVER_LAYER_START = 16;

    /// <summary>Euler angles of the projectors.</summary>
    public Vector3 projectorDir;
    public Template? projectorPrefab, receiverPrefab, blobReceiverPrefab;

    public static ShadowManager? Instance { get => field.OrNull(); set; }

    protected override void WhenCreated() => Instance = this;
}

/// <summary>Marks an object that receives projector shadows.</summary>
public class ShadowReceiverMarker : Component
{
    public void SetInvert(float invert)
    {
        if (Get<Renderer>() is not { } renderer)
            return;
        for (var i = 0; i < renderer.MaterialCount; i++)
            renderer.OwnMaterial(i).Set(ShaderParamIDs._Invert, invert);
    }
}

/// <summary>A level designer's tool: strips receiver markers and animators from the scenery below it.</summary>
public class NoMotionVectors : Component
{
    public Renderer[] children = [];

    public void GetChildren()
    {
        children = [.. Object.GetAllInChildren<Renderer>()];
        foreach (var child in children)
        {
            SceneObject.DestroyNow(child.Get<ShadowReceiverMarker>());
            SceneObject.DestroyNow(child.Get<Animator>());
        }
    }
}
