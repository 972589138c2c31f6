namespace Engine;

/// <summary>
/// Transforms between UI objects. They compose local transforms where possible, so that the result stays bit-identical while a page moves
/// or scales up from zero.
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
