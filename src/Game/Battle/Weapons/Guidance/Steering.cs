namespace Vyr.Battle.Weapons;

/// <summary>The seek-and-arrive steering that missiles and boomerangs share.</summary>
internal static class Steering
{
    private const float SlowingDistance = 2;

    /// <summary>The desired velocity towards an offset: full speed, falling off over the last stretch.</summary>
    public static Vector3 Arrive(Vector3 offset, float maxSpeed) =>
        Mathx.Normalize(offset) * (maxSpeed * Math.Min(offset.Length() / SlowingDistance, 1));

    /// <summary>Brings a velocity nearer to the desired one; returns the steering force that was applied.</summary>
    public static Vector3 Steer(ref Vector3 velocity, Vector3 desired, float maxForce, float maxSpeed)
    {
        var force = Limit(desired - velocity, maxForce);
        velocity = Limit(velocity + force, maxSpeed);
        return force;
    }

    private static Vector3 Limit(Vector3 vector, float maxLength) => Mathx.MoveTowards(Vector3.Zero, vector, maxLength);
}
