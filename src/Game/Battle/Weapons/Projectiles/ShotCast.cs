using Vyr.Battle.Actors;
using Vyr.Battle.Map;

namespace Vyr.Battle.Weapons;

/// <summary>The physics casts and hit filters that guns, projectiles and explosions share.</summary>
internal static class ShotCast
{
    // A wide shot sweeps a thin plate.
    private const float PlateHalfHeight = 0.2f, PlateHalfDepth = 0.05f;

    private static readonly RayHit[] Scratch = RaycastHits.Shared(32).Results;

    /// <summary>A ray for a width below 1, otherwise a box that ignores triggers. The hits come nearest first.</summary>
    public static void Sweep(RaycastHits into, Vector3 from, Vector3 dir, float distance, int width, int mask)
    {
        var plate = new Vector3(width * 0.5f, PlateHalfHeight, PlateHalfDepth);
        if (width < 1)
            into.Raycast(from, dir, distance, mask);
        else
            into.BoxCast(from, plate, Mathx.LookRotation(dir), dir, distance, mask, Triggers.Ignore);
    }

    /// <summary>Nearest first; valid until the next call.</summary>
    public static ReadOnlySpan<RayHit> AllAlongRay(Vector3 from, Vector3 dir, float distance, int mask) =>
        Scratch.AsSpan(0, Physics.RayCastAll(from, dir, Scratch, distance, mask));

    /// <summary>False when the object belongs to an agent of this kind that is dead or on the shooter's side.</summary>
    public static bool IsOpponentOrScenery<TAgent>(SceneObject struck, Agent? shooter) where TAgent : Agent =>
        struck.GetInParents<TAgent>() is not { } agent || (agent.IsAlive && agent.IsEnemy(shooter));

    /// <summary>False for a map entity that only stops fighters.</summary>
    public static bool StopsBullets(SceneObject struck) =>
        struck.GetInParents<MapEntityCtrl>() is not { } view || ((int)view.collisionMask & (int)TriggerCollisionEnum.Bullet) != 0;

    public static bool Penetrates(MapEntityCtrl view, float projectilePass) =>
        (view.logicalEntityData?.TriggerConfigData?.PassParam ?? 0) + projectilePass > 0;
}
