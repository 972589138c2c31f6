using Vyr.Battle.Actors;
using Vyr.Protocol;
using static Vyr.Battle.SkillTargetType;

namespace Vyr.Battle.Skills;

/// <summary>
/// A cast on the wire: four floats and its targets. The first float is a yaw of 1 to 360 whole degrees, 0 for none; the next two
/// are a point on the ground.
/// </summary>
public partial class SkillData
{
    private const ushort FighterUnitType = 255;

    /// <summary>Half the size of the box that a dash sweeps against walls.</summary>
    private static readonly Vector3 DashHalfExtents = new(0.5f, 1, 0.5f);

    private bool AimsAtPoint => SkillTargetType is Target_Pos or Target_Area or Target_ProjectilePos;
    private bool AimsAlongDirection => SkillTargetType is Target_Sector or Target_SLine or Target_ProjectileDir or Target_RandomSectorLine;
    private uint SkillId => (uint)(ConfigData?.SkillId ?? 0);
    private Vector3 OwnerPosition => Owner?.model.OrNull()?.Position ?? Owner?.position ?? default;

    /// <summary>Null when the owner is no fighter.</summary>
    public InCastSkillAction? CreateInCast(SkillActionData cast)
    {
        if (Owner is not BattleCharacterBase)
            return null;
        var request = new InCastSkillAction { skillId = SkillId };
        BeginArgs(request.args, cast.StartDir, OwnerPosition);
        if (SkillTargetType is Target_Pos or Target_Area or Target_CrossSector)
            request.args[0] = Yaw(Mathx.Forward, cast.StartDir);
        if (AimsAtPoint || SkillTargetType == Target_CrossSector)
            WritePoint(request.args, AimPoint(cast));
        if (SkillTargetType != Target_Single)
            return request;
        request.args[0] = Yaw(Mathx.Right, cast.StartDir);
        AddFirstTarget(request.targets, cast.targets);
        return request;
    }

    /// <summary>Names the chain by its first step. Null when the owner is no fighter.</summary>
    public InCastSkillActionCombo? CreateComboSkill(SkillActionData cast)
    {
        if (Owner is not BattleCharacterBase)
            return null;
        var request = new InCastSkillActionCombo
        {
            skillId = (MainComboSkill ?? this).SkillId,
            comboIndex = (byte)(ConfigData?.GroupStep ?? 0),
        };
        BeginArgs(request.args, cast.StartDir, cast.DestPos);
        if (AimsAtPoint)
            WritePoint(request.args, AimPoint(cast));
        if (SkillTargetType == Target_Single)
            AddFirstTarget(request.targets, cast.targets);
        return request;
    }

    /// <summary>A later stage of a running cast, such as the end of a dash.</summary>
    public InCastSkillActionNextExt CreateInCastNext(BaseObject[]? targets, Vector3 dir)
    {
        var request = new InCastSkillActionNextExt { id = SkillId };
        BeginArgs(request.args, dir, OwnerPosition);
        if (AimsAtPoint)
            WritePoint(request.args, OwnerPosition + dir * TargetRange);
        if (SkillTargetType != Target_Single)
            return request;
        request.args[0] = Yaw(Mathx.Right, dir);
        AddFirstTarget(request.targets, targets ?? []);
        return request;
    }

    public InDoMapModeSkill CreateModeSkill()
    {
        var request = new InDoMapModeSkill { skillId = (uint)configId };
        if (MapModeSkillType == E_MapModeSkillType.PutCFourBomb)
            request.args.AddRange([OwnerPosition.X, OwnerPosition.Z]);
        return request;
    }

    /// <summary>Takes over the direction and the destination of a cast that the server announces. Its yaw counts from +x.</summary>
    public void DecodeServerData(SkillActionData cast, List<float> args)
    {
        if (args is not [var yaw, var x, var z, ..])
        {
            Log.Write(LogLevel.ERROR, "Cast of skill {0} has only {1} arguments!", configId, args.Count);
            return;
        }
        if (yaw != 0)
            cast.StartDir = new(MathF.Cos(yaw * Mathx.Deg2Rad), 0, MathF.Sin(yaw * Mathx.Deg2Rad));
        var hasPoint = AimsAtPoint || SkillTargetType == Target_CrossSector;
        if (hasPoint || IsDisplaceSkill)
            cast.DestPos = new(x, 0, z);
        if (hasPoint && TargetRange > 0 && Owner?.agent.OrNull() is { } caster)
            cast.StartDir = (cast.DestPos - caster.Position) / TargetRange;
    }

    /// <summary>Works out where the local player's cast ends: a dash stops at the first wall.</summary>
    public void CollisionDetect(SkillActionData cast, ComponentPlayerOwner role)
    {
        var caster = role.Owner;
        if (GetSkillEffectByType(SkillEffectType.Displacement)?.ConfigData is { EffectBase: var distance })
        {
            var direction = Mathx.Normalize(cast.StartDir);
            var hits = role.RayCaster;
            hits.BoxCast(caster.ChestPosition, DashHalfExtents, Quaternion.Identity, direction, distance,
                CollisionUtil.Wall, Triggers.Ignore);
            cast.DestPos = caster.Position + direction * (hits.Count > 0 ? hits[0].Distance : distance);
        }
        if (IsProjectileSkill && SkillTargetType == Target_ProjectilePos)
            cast.DestPos = caster.Position + cast.StartDir * TargetRange;
    }

    private static float Yaw(Vector3 reference, Vector3 direction) => Utils.AngleAroundAxisRange360(reference, direction, -Mathx.Up);

    private static void WritePoint(List<float> args, Vector3 point)
    {
        args[1] = point.X;
        args[2] = point.Z;
    }

    private static void AddFirstTarget(List<InSpellTarget> records, IReadOnlyList<BaseObject> chosen)
    {
        if (chosen.Count == 0)
            return;
        records.Add(chosen[0] is BattleCharacterBase fighter ? new() { unitType = FighterUnitType, unitId = fighter.unitId } : new());
    }

    /// <summary>The arguments that all three requests share; they differ in the point that a dash sends.</summary>
    private void BeginArgs(List<float> args, Vector3 direction, Vector3 dashPoint)
    {
        args.AddRange([0, 0, 0, 0]);
        if (IsDisplaceSkill || AimsAlongDirection)
            args[0] = Yaw(Mathx.Right, direction);
        if (IsDisplaceSkill)
            WritePoint(args, dashPoint);
    }

    private Vector3 AimPoint(SkillActionData cast)
    {
        if (cast.DestPos == Vector3.Zero)
            cast.DestPos = (OwnerPosition with { Y = 0 }) + cast.StartDir * TargetRange;
        return cast.DestPos;
    }
}
