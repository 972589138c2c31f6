using Vyr.Battle.Actors;

namespace Vyr.Battle.Skills;

/// <summary>The ballistics that every preview of a throw shares.</summary>
public static class ThrowPath
{
    /// <summary>Metres of the ray that looks for the ground below the hand.</summary>
    public const float GroundProbeLength = 3;

    /// <summary>No path is followed for longer, in seconds.</summary>
    public const float MaxFlightTime = 5;

    /// <summary>The first metres of a path are not tested for hits: they lie among the thrower's own colliders.</summary>
    private const float UntestedDistance = 1.5f;

    // Metres from a hit point: where the arrowhead begins, and its tip.
    private const float ArrowBase = 0.3f;
    private const float ArrowTip = 0.8f;

    /// <summary>Looks along a direction, then this many degrees higher.</summary>
    public static Quaternion Raise(Vector3 direction, float degrees)
    {
        var look = Mathx.ToEuler(Mathx.LookRotation(direction));
        return Mathx.Euler(look.X - degrees, look.Y, 0);
    }

    /// <summary>The horizontal unit vector to the right of a throw.</summary>
    public static Vector3 RightOf(Vector3 direction) => Mathx.Normalize(MathLib.RotateVector(direction with { Y = 0 }, 90));

    /// <summary>Seconds that a throw from a height needs to land at a horizontal distance.</summary>
    public static float FlightTime(float reach, float height) =>
        MathF.Sqrt(2 * (reach * MathLib.Throw_Tangent + height) / MathLib.Gravity_Magnitude);

    public static float LaunchSpeed(float reach, float flightTime) => reach / (flightTime * MathLib.Throw_Cosine);

    public static bool IsTested(Vector3 start, Vector3 point) =>
        Vector3.DistanceSquared(start, point) > UntestedDistance * UntestedDistance;

    /// <summary>Ends a path with a straight arrow. The arrowhead's base is there twice, once for each of its two widths.</summary>
    /// <param name="sections">The end of the path first.</param>
    /// <returns>The path's new length.</returns>
    public static float InsertArrow(List<PathSection> sections, PathSection hit, Vector3 direction)
    {
        foreach (var along in (ReadOnlySpan<float>)[ArrowBase, ArrowBase, ArrowTip])
            sections.Insert(0, new(hit.point + direction * along, hit.length + along));
        return sections[0].length;
    }

    /// <summary>Throws and aim lines go through team mates, the dead and their own thrower.</summary>
    public static bool PassesThrough(in RayHit hit, Agent? thrower) =>
        hit.Object.GetInParents<AgentHuman>() is { } fighter && (!fighter.IsAlive || !fighter.IsEnemy(thrower));
}

/// <summary>A point of a sampled path.</summary>
/// <param name="length">Metres of path from the start.</param>
public readonly record struct PathSection(Vector3 point, float length);
