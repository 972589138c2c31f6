using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>A row of the trigger table standing on the map: a supply box, a drum, a trap, a zone, a waiting mecha.</summary>
internal sealed class MapObject
{
    private const int ByFighters = 1, ByShots = 2, ByTimer = 4;
    private const int HideZoneType = 9, MechaType = 10;

    /// <summary>The client's test of a rectangular zone is this generous.</summary>
    private const float ZoneMargin = 0.5f;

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

    public bool StopsFighters => (Row.CollisionType & ByFighters) != 0;
    public bool StopsShots => (Row.CollisionType & ByShots) != 0;
    public bool ReactsToFighters => (Row.ContactType & ByFighters) != 0 && !IsHideZone && !IsMecha;
    public bool ReactsToShots => (Row.ContactType & ByShots) != 0;
    public bool ReactsToTimer => (Row.ContactType & ByTimer) != 0;
    public bool IsHideZone => Row.TriggerType == HideZoneType;
    public bool IsMecha => Row.TriggerType == MechaType;
    public bool HasSkill => !IsMecha && Row.ParaId > 0 && Row.SkillLv > 0;

    public bool Touches(Vector2 point, float bodyRadius) => zone is { } box
        ? box.DistanceTo(point) <= ZoneMargin
        : Vector2.DistanceSquared(point, Position) <= (Radius + bodyRadius) * (Radius + bodyRadius);

    /// <summary>A cheap test that is true for every body that touches <see cref="Box"/>.</summary>
    public bool IsNear(Vector2 point, float bodyRadius)
    {
        var reach = Box.HalfSize.X + Box.HalfSize.Y + bodyRadius;
        return Vector2.DistanceSquared(point, Position) <= reach * reach;
    }
}
