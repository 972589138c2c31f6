namespace Engine;

/// <summary>
/// Conversions between the objects of one page. They go through the local places as far as they can, so that a page that moves,
/// or grows out of nothing, changes not even the last digit.
/// </summary>
internal static class UiSpace
{
    public static Matrix4x4 Convert(SceneObject from, SceneObject to)
    {
        if (TryPlaceBelow(from, to, out var place))
            return place;
        if (TryPlaceBelow(to, from, out place) && Matrix4x4.Invert(place, out var back))
            return back;
        return from.LocalToWorld * to.WorldToLocal;
    }

    private static bool TryPlaceBelow(SceneObject o, SceneObject top, out Matrix4x4 place)
    {
        place = Matrix4x4.Identity;
        for (var at = o; at != top; at = at.Parent)
        {
            if (at.Parent == null)
                return false;
            place *= SceneObject.Compose(at.LocalPosition, at.LocalRotation, at.LocalScale);
        }
        return true;
    }
}
