using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>A row of the trigger table standing on the map: a supply box, a drum, a trap, a zone, a waiting mecha.</summary>
internal sealed class MapObject
{
    private readonly Solid? zone;

    public MapObject(uint id, TriggersVo row, Vector2 position, float yaw)
    {
        Id = id;
        Row = row;
        Position = position;
        Yaw = yaw;
        Health = row.Hp;
        UsesLeft = row.TriggerTimes;
        Level = row.SkillLv;
        CooldownMs = BattleTables.Whole(row.CdTime);
        var axis = Ground.Direction(yaw);
        Box = new(position, axis, new Vector2(row.CollisionLength, row.CollisionWidth) / 2, Top: 2);
        var size = BattleTables.Numbers(row.TriggerRadius);
        Radius = size[0];
        zone = size.Length > 1 ? new(position, axis, new Vector2(size[0], size[1]) / 2, Top: 0) : null;
    }

    public uint Id { get; }
    public TriggersVo Row { get; }
    public Vector2 Position { get; }
    public float Yaw { get; }
    public Solid Box { get; }
    public float Radius { get; }
    public int CooldownMs { get; }

    /// <summary>The map row that brings it back; null for what a fighter or a mode has placed.</summary>
    public MapEntitiesVo? Spot { get; init; }

    public Fighter? Owner { get; init; }
    public int Camp { get; init; }
    public int Level { get; init; }

    /// <summary>The battle experience for picking it up.</summary>
    public int Exp { get; init; }

    public int ExpiresAtMs { get; set; } = int.MaxValue;
    public int Health { get; set; }
    public int UsesLeft { get; set; }
    public int ReadyAtMs { get; set; }

    /// <summary>Set while the fuse of a delayed trigger burns.</summary>
    public Fighter? SetOffBy { get; set; }

    public bool IsGone { get; set; }

    public bool StopsFighters => (Row.CollisionType & TriggerCollisionEnum.Actor) != 0;
    public bool StopsShots => (Row.CollisionType & TriggerCollisionEnum.Bullet) != 0;
    public bool ReactsToFighters => (Row.ContactType & TriggerContactEnum.Actor) != 0 && !IsHideZone && !IsMecha;
    public bool ReactsToShots => (Row.ContactType & TriggerContactEnum.Bullet) != 0;
    public bool ReactsToTimer => (Row.ContactType & TriggerContactEnum.Timer) != 0;
    public bool IsHideZone => (TRIGGER_TYPE)Row.TriggerType == TRIGGER_TYPE.HideZone;
    public bool IsMecha => (TRIGGER_TYPE)Row.TriggerType == TRIGGER_TYPE.Mecha;
    public bool HasSkill => !IsMecha && Row.ParaId > 0 && Row.SkillLv > 0;

    public bool Touches(Vector2 point, float bodyRadius) => zone is { } box
        ? box.DistanceTo(point) <= TriggersVo.AreaMargin
        : Vector2.DistanceSquared(point, Position) <= (Radius + bodyRadius) * (Radius + bodyRadius);

    /// <summary>A cheap test that is true for every body that touches <see cref="Box"/>.</summary>
    public bool IsNear(Vector2 point, float bodyRadius)
    {
        var reach = Box.HalfSize.X + Box.HalfSize.Y + bodyRadius;
        return Vector2.DistanceSquared(point, Position) <= reach * reach;
    }
}
