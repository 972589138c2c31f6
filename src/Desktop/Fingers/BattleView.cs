using Vyr.Rendering;

namespace Vyr.Desktop;

/// <summary>Converts between the battle's ground and the screen, on which the cursor and the sticks lie.</summary>
internal static class BattleView
{
    /// <summary>Above a fighter's feet. Aiming at the floor under the cursor would be about ten degrees off.</summary>
    public static readonly Vector3 GunHeight = new(0, 1.25f, 0);

    /// <summary>Converts a ground vector to a stick offset of the same length, y away from the camera.</summary>
    public static Vector2 ToStick(Vector3 way)
    {
        var heading = Mathx.LookRotation(Utils.NewY(GameCamera.Instance?.CameraForward ?? Mathx.Forward, 0));
        return Utils.ToVec2(Quaternion.Conjugate(heading).Rotate(way));
    }

    /// <summary>From a point to where the cursor's ray meets the level plane through that point, as a stick offset in metres.</summary>
    public static Vector2? WayToCursor(Vector3 from) => UnderCursor(from.Y) is { } point ? ToStick(point - from) : null;

    /// <summary>Where the cursor's ray meets a level plane.</summary>
    public static Vector3? UnderCursor(float height)
    {
        if (GameCamera.Instance?.MainCamera.ScreenToRay(Input.MousePosition) is not var (origin, direction) || direction.Y >= 0)
            return null;
        return origin + direction * ((height - origin.Y) / direction.Y);
    }
}
