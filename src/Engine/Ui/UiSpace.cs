namespace Engine;

/// <summary>
/// Conversions between the objects of one page. They go through the local places as far as they can, so that a page that moves,
/// or grows out of nothing, changes not even the last digit.
/// </summary>
internal static class UiSpace
{
    public static Matrix4x4 Convert(SceneObject from, SceneObject to)
    {
        if (TryGetRelative(from, to, out var transform))
            return transform;
        if (TryGetRelative(to, from, out transform) && Matrix4x4.Invert(transform, out var inverse))
            return inverse;
        return from.LocalToWorld * to.WorldToLocal;
    }

    private static bool TryGetRelative(SceneObject o, SceneObject top, out Matrix4x4 transform)
    {
        transform = Matrix4x4.Identity;
        for (var at = o; at != top; at = at.Parent)
        {
            if (at.Parent == null)
                return false;
            transform *= SceneObject.Compose(at.LocalPosition, at.LocalRotation, at.LocalScale);
        }
        return true;
    }
}
