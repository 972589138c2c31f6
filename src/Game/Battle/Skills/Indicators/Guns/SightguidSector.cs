// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Weapons;

namespace Vyr.Battle.Skills;

/// <summary>A sector from the aim to the enemy who is nearest to it in angle and can be hit.</summary>
public sealed class SightguidSector : Sightguide
{
    /// <summary>Degrees.</summary>
    public const float MAX_SECTOR_ANGLE = 10;

    private static readonly int SectorParam = Shader.PropertyId("_SectorParam");

    public Material? material;
    public int sections;

    private MeshRenderer meshRenderer = null!;

    /// <summary>Makes the angle negative when the desired direction lies to the left.</summary>
    public static void CalcRealAngle(Vector3 shootLine, Vector3 desiredDirection, ref float angle)
    {
        if (Vector3.Cross(shootLine, desiredDirection).Y < 0)
            angle = -angle;
    }

    protected override void WhenCreated() => CreateFanMesh(material, sections, 0, out meshRenderer);

    protected override void AfterFrame()
    {
        if (parent is not WeaponGun gun)
            return;
        WeakLock();
        Object.SetPose(gun.ShootPos, Mathx.LookRotation(gun.ShootDir with { Y = 0 }));
        var opening = WeakLockAngle >= 0 ? Math.Max(WeakLockAngle, 1) : Math.Min(WeakLockAngle, -1);
        var strength = 1 - Math.Abs(WeakLockAngle) / MAX_SECTOR_ANGLE;
        meshRenderer.Material.Set(SectorParam, new Vector4(lockedDistance, opening * Mathx.Deg2Rad / sections, strength,
            target == null ? 1 : 0));
    }

    public void WeakLock()
    {
        target = null;
        if (parent is not WeaponGun gun || BattleDataMgr.instance is not { } battle)
            return;
        var aim = gun.ShootDir with { Y = 0 };
        var best = MAX_SECTOR_ANGLE;
        foreach (var fighter in battle.mapCharacters.Values)
        {
            if (fighter.AgentHumanCtrl is not { IsAlive: true } candidate || !candidate.IsEnemy(gun.Owner))
                continue;
            var way = WayTo(gun, candidate);
            if (way.Length() > gun.FireRange || Mathx.Angle(aim, way) > best || FirstEnemyAlong(gun, way) is not { } reached)
                continue;

            way = WayTo(gun, reached);
            var angle = best = Mathx.Angle(aim, way);
            CalcRealAngle(aim, way, ref angle);
            target = reached;
            lockedDistance = way.Length();
            WeakLockDirection = Mathx.Normalize(way);
            WeakLockAngle = angle;
        }
        if (target != null)
            return;
        WeakLockAngle = 0;
        lockedDistance = FreeLength(gun, aim);
    }

    private static Vector3 WayTo(WeaponGun gun, Agent fighter) => (fighter.Position - gun.ShootPos) with { Y = 0 };

    /// <summary>Null when scenery comes first; other fighters don't block.</summary>
    private static AgentHuman? FirstEnemyAlong(WeaponGun gun, Vector3 way)
    {
        var hits = CastRay(gun.ShootPos, way, way.Length());
        for (var i = 0; i < hits.Count; i++)
            if (!ThrowPath.PassesThrough(hits[i], gun.Owner))
                return hits[i].Object.GetInParents<AgentHuman>();
        return null;
    }

    private static float FreeLength(WeaponGun gun, Vector3 aim)
    {
        var hits = CastRay(gun.ShootPos, aim, gun.FireRange);
        for (var i = 0; i < hits.Count; i++)
            if (hits[i].Object.GetInParents<AgentHuman>() == null)
                return hits[i].Distance;
        return gun.FireRange;
    }
}
