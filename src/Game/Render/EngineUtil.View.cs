using Vyr.Rendering;

namespace Vyr;

public static partial class EngineUtil
{
    private static readonly List<Renderer> renderers = [];

    /// <summary>Enables or disables the mesh renderers of an object and its active descendants.</summary>
    public static void Visible(SceneObject? gobj, bool v)
    {
        foreach (var renderer in MeshesOf(gobj))
            renderer.Enabled = v;
    }

    /// <summary>Whether any camera sees a mesh of the object.</summary>
    public static bool IsVisible(SceneObject? gobj) =>
        gobj is { ActiveSelf: true } && MeshesOf(gobj).Exists(static renderer => renderer.IsVisible);

    private static List<Renderer> MeshesOf(SceneObject? gobj)
    {
        renderers.Clear();
        if (gobj.IsAlive())
            gobj.GetAllInChildren(renderers);
        renderers.RemoveAll(static renderer => renderer is not (MeshRenderer or SkinnedRenderer));
        return renderers;
    }

    /// <summary>Whether a line segment is entirely outside the battle camera's view.</summary>
    public static bool OutOfCamera(Vector3 startPos, Vector3 direction, float distance)
    {
        Frustum.SetupCamera(GameCamera.Instance, Frustum.CameraFar);
        return Frustum.LineInFrustumFast(startPos, startPos + Mathx.Normalize(direction) * distance) == Frustum.E_Location.Outside;
    }

    /// <summary>Projects a world point through one camera into the UI camera's space.</summary>
    public static Vector3 TransToOrth(Camera perspective, Camera orthographic, Vector3 p, float z)
    {
        var place = perspective.WorldToViewport(p);
        var height = orthographic.HalfHeight * 2;
        return orthographic.Object.ToWorld(new((place.X - 0.5f) * height * perspective.Aspect, (place.Y - 0.5f) * height, z));
    }

    /// <summary>Whether an object is drawn with the shaders of these materials.</summary>
    public static bool MaterialCompare(Renderer render, Material?[]? b) =>
        b != null && render.SharedMaterials.AsSpan().SequenceEqual(b, SameShader.Instance);

    public static bool MaterialCompare(Renderer render, Material? b) => b.IsAlive() && SameShader.Instance.Equals(render.SharedMaterial, b);

    private sealed class SameShader : EqualityComparer<Material?>
    {
        public static readonly SameShader Instance = new();

        public override bool Equals(Material? x, Material? y) => ReferenceEquals(x?.Shader, y?.Shader);

        public override int GetHashCode(Material? material) => material?.Shader.GetHashCode() ?? 0;
    }
}
