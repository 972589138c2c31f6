using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>The life of map objects: placed, touched, shot, set off, removed and brought back.</summary>
internal sealed class TriggerRules(Room room)
{
    /// <summary>These rows are places and objectives, which the modes handle.</summary>
    private const int FirstStartRow = 870001, LastStartRow = 870999, FirstAreaRow = 880101, LastAreaRow = 880199;

    private const int ContactIntervalMs = 60;
    private const int LandingWarningMs = 10_000;

    /// <summary>Hitting an enemy shows a hidden fighter for this long.</summary>
    private const int ExposureMs = 3000;

    private readonly List<MapObject> objects = [];
    private readonly List<MapObject> shootable = [];
    private readonly List<MapObject> hideZones = [];
    private readonly List<(MapEntitiesVo Spot, int AtMs)> arrivals = [];

    /// <summary>May hold objects that went during this tick.</summary>
    public List<MapObject> All => objects;

    public static bool IsStart(MapEntitiesVo spot) => spot.EntityId is >= FirstStartRow and <= LastStartRow;
    public static bool IsArea(MapEntitiesVo spot) => spot.EntityId is >= FirstAreaRow and <= LastAreaRow;

    public void PlaceMapObjects()
    {
        foreach (var spot in room.Spots)
        {
            if ((E_MapEntityType)spot.Type != E_MapEntityType.Trigger || IsStart(spot) || IsArea(spot))
                continue;
            if (spot.EntityId == room.Tables.Settings.BombTrigger)
                continue;
            var delayMs = BattleTables.Whole(spot.DisplayDelay);
            if (delayMs > 0)
                arrivals.Add((spot, delayMs));
            else if (spot.Display > 0)
                Place(spot);
        }
    }

    /// <summary>Places something for a mode, such as an orb.</summary>
    public MapObject Drop(int rowId, Vector2 place, int exp = 0, int lifetimeMs = 0)
    {
        var dropped = Add(new(room.NewId(), room.Tables.Triggers[rowId], place, yaw: 0) { Exp = exp });
        if (lifetimeMs > 0)
            dropped.ExpiresAtMs = room.NowMs + lifetimeMs;
        room.Send(Describe(dropped));
        return dropped;
    }

    /// <summary>Places something for a fighter's skill. Beyond the row's limit, the oldest one goes.</summary>
    public void Put(Fighter owner, TriggersVo row, int level, Vector2 place, Vector2 facing)
    {
        var earlier = objects.FindAll(other => other.Owner == owner && other.Row == row && !other.IsGone);
        if (row.LimitNum > 0 && earlier.Count >= row.LimitNum)
            Remove(earlier[0]);

        place = room.Field.NearestFree(place, radius: 0.3f);
        var put = Add(new(room.NewId(), row, place, facing.Yaw()) { Owner = owner, Camp = owner.Camp, Level = level });
        room.Send(new OutPutTrigger { playerId = owner.Id, trigger = Describe(put) });
    }

    public void Remove(MapObject thing)
    {
        Retire(thing);
        room.Send(new OutTriggerDestory { id = thing.Id });
    }

    public void RemoveAllOf(Fighter owner)
    {
        foreach (var thing in objects)
            if (thing.Owner == owner && !thing.IsGone)
                Remove(thing);
    }

    /// <summary>Removes everything without a notice, as clients do at a round's end.</summary>
    public void Clear()
    {
        foreach (var thing in objects)
            room.Field.Remove(thing);
        objects.Clear();
        shootable.Clear();
        hideZones.Clear();
        arrivals.Clear();
    }

    public void Describe(RoomConnection client)
    {
        foreach (var thing in objects.Where(thing => !thing.IsGone))
            client.Send(thing.Owner is { } owner ? new OutPutTrigger { playerId = owner.Id, trigger = Describe(thing) } : Describe(thing));
    }

    /// <summary>Shortens a shot's step to the first object that stops it.</summary>
    public MapObject? FirstInTheWay(Vector2 origin, Vector2 direction, ref float step)
    {
        MapObject? first = null;
        foreach (var thing in shootable)
        {
            if (thing.IsGone || !thing.StopsShots)
                continue;
            var distance = thing.Box.Raycast(origin, direction);
            if (distance > step)
                continue;
            first = thing;
            step = distance;
        }
        return first;
    }

    /// <summary>Blasts also clear an enemy's traps, which bullets fly over.</summary>
    public void DamageWithin(Vector2 center, float radius, float damage, Fighter? attacker)
    {
        for (var i = 0; i < shootable.Count; i++)
        {
            var thing = shootable[i];
            if (thing.Box.DistanceTo(center) <= radius && thing.Camp != attacker?.Camp && room.Field.IsExposed(center, thing.Position))
                Damage(thing, damage, attacker);
        }
    }

    public void Damage(MapObject thing, float damage, Fighter? attacker)
    {
        if (thing.IsGone || thing.Row.Hp == 0)
            return;
        thing.Health = Math.Max(thing.Health - (int)MathF.Ceiling(damage), 0);
        room.Send(new OutTriggerHpChange { id = thing.Id, hp = (uint)thing.Health });
        if (thing.Health > 0)
            return;

        // Gone before it bursts, so that its blast cannot come back to it by way of its neighbours.
        Retire(thing);
        if (thing.ReactsToShots)
            CastSkill(thing, attacker?.Principal, receiver: null);
        room.Send(new OutTriggerDestory { id = thing.Id });
    }

    /// <summary>The client's rule: a hide zone hides its occupants from every camp that has no member in it.</summary>
    public bool IsHidden(Fighter fighter, int fromCamp)
    {
        if (room.NowMs - fighter.LastAttackMs < ExposureMs)
            return false;
        foreach (var zone in hideZones)
            if (zone.Touches(fighter.Position, 0) && !HasMember(zone, fromCamp))
                return true;
        return false;
    }

    public void Step()
    {
        if (room.NowMs % ContactIntervalMs != 0)
            return;
        StepArrivals();
        for (var i = 0; i < objects.Count; i++)
        {
            var thing = objects[i];
            if (thing.IsGone)
                continue;
            if (room.NowMs >= thing.ExpiresAtMs)
                Remove(thing);
            else if (room.NowMs >= thing.ReadyAtMs)
                Poll(thing);
        }
        objects.RemoveAll(static thing => thing.IsGone);
        shootable.RemoveAll(static thing => thing.IsGone);
        hideZones.RemoveAll(static thing => thing.IsGone);
    }

    /// <summary>Supplies wait for a fighter who needs them, and a trap for an enemy.</summary>
    public bool IsSetOffBy(MapObject thing, Fighter fighter)
    {
        if (!thing.HasSkill)
            return thing.Exp > 0;
        var effect = FirstEffectOf(thing);
        if (thing.Camp != 0)
            return fighter.Camp == thing.Camp == effect.IsForFriends;
        if (effect.IsHealing)
            return fighter.Body.Health < fighter.Body.MaxHealth && !fighter.Body.IsMecha;
        return effect.Kind != SkillEffectType.PickupItem || room.Supplies.HasRoomFor(fighter, (int)effect.EffectBase);
    }

    public SkillEffectVo FirstEffectOf(MapObject thing) => room.Tables.EffectsOf(room.Tables.Skill(thing.Row.ParaId, thing.Level))[0];

    private static OutNewTrigger Describe(MapObject thing) => new()
    {
        id = thing.Id,
        triggerId = (uint)thing.Row.TriggerId,
        campId = (byte)thing.Camp,
        hp = (uint)thing.Health,
        locX = thing.Position.X,
        locY = thing.Position.Y,
        rotate = thing.Yaw,
    };

    private void Place(MapEntitiesVo spot)
    {
        var row = room.Tables.Triggers[spot.EntityId];
        var placed = Add(new(room.NewId(), row, spot.Place(), spot.RotatingY) { Spot = spot, Camp = spot.Group });
        room.Send(Describe(placed));
    }

    private MapObject Add(MapObject thing)
    {
        if (thing.Row.DestroyTime > 0)
            thing.ExpiresAtMs = room.NowMs + thing.Row.DestroyTime;
        objects.Add(thing);
        if (thing.Row.Hp > 0 || thing.StopsShots)
            shootable.Add(thing);
        if (thing.IsHideZone)
            hideZones.Add(thing);
        if (thing.StopsFighters || thing.StopsShots)
            room.Field.Add(thing);
        return thing;
    }

    private void Retire(MapObject thing)
    {
        thing.IsGone = true;
        room.Field.Remove(thing);
        if (thing.Spot is not { } spot)
            return;
        var refreshMs = Math.Max(BattleTables.Whole(thing.Row.RefreshTime), BattleTables.Whole(spot.DisplayDelay));
        if (refreshMs > 0)
            arrivals.Add((spot, room.RoundTimeMs + refreshMs));
    }

    private void StepArrivals()
    {
        for (var i = arrivals.Count - 1; i >= 0; i--)
        {
            var (spot, atMs) = arrivals[i];
            var leftMs = atMs - room.RoundTimeMs;
            if (leftMs is <= LandingWarningMs and > LandingWarningMs - ContactIntervalMs && spot.Display == 0)
                room.Send(new OutWarnNewTrigger { triggerId = (uint)spot.EntityId, countDownTime = LandingWarningMs });
            if (leftMs > 0 || WouldTrap(spot))
                continue;
            arrivals.RemoveAt(i);
            Place(spot);
        }
    }

    /// <summary>A crate doesn't come back around a fighter.</summary>
    private bool WouldTrap(MapEntitiesVo spot)
    {
        var row = room.Tables.Triggers[spot.EntityId];
        return row.CollisionType != 0
            && room.Fighters.Exists(fighter => fighter.IsStanding
                && fighter.Position.DistanceTo(spot.Place()) < row.CollisionLength + fighter.Radius);
    }

    private bool HasMember(MapObject zone, int camp)
    {
        foreach (var fighter in room.Fighters)
            if (fighter.IsAlive && fighter.Camp == camp && zone.Touches(fighter.Position, 0))
                return true;
        return false;
    }

    private void Poll(MapObject thing)
    {
        if (thing.SetOffBy != null || thing.ReactsToTimer)
        {
            Activate(thing, thing.SetOffBy);
            return;
        }
        if (!thing.ReactsToFighters)
            return;
        foreach (var fighter in room.Fighters)
        {
            if (!thing.Touches(fighter.Position, fighter.Radius) || !fighter.IsAlive || !fighter.IsPlayer || !IsSetOffBy(thing, fighter))
                continue;
            room.Send(new OutTriggerContacted { triggerId = thing.Id });
            thing.SetOffBy = fighter;
            thing.ReadyAtMs = room.NowMs + thing.Row.TriggerDelay;
            if (thing.Row.TriggerDelay == 0)
                Activate(thing, fighter);
            return;
        }
    }

    private void Activate(MapObject thing, Fighter? toucher)
    {
        thing.SetOffBy = null;
        thing.ReadyAtMs = room.NowMs + thing.CooldownMs;

        // A zone stays for its whole time, even after its last act.
        var isUsedUp = --thing.UsesLeft <= 0;
        var goes = isUsedUp && thing.Row.TriggerDestroyed > 0 && !thing.ReactsToTimer;
        if (isUsedUp)
            thing.ReadyAtMs = int.MaxValue;
        if (goes)
            Retire(thing);
        CastSkill(thing, thing.Owner, toucher);
        if (goes)
            room.Send(new OutTriggerDestory { id = thing.Id });

        if (toucher == null || thing.Owner != null)
            return;
        if (thing.HasSkill && FirstEffectOf(thing).IsForFriends)
            toucher.Result.SuppliesTaken++;
        room.Mode.OnPickedUp(thing, toucher);
    }

    private void CastSkill(MapObject thing, Fighter? actor, Fighter? receiver)
    {
        if (!thing.HasSkill)
            return;
        var skill = room.Tables.Skill(thing.Row.ParaId, thing.Level);
        var origin = new EffectOrigin(EffectSource.Cast, room.NewId(), actor)
        {
            Cause = SERVER_OBJECT_TYPE.Trigger,
            CauseId = thing.Row.TriggerId,
            Power = thing.Owner is { } owner ? ImpactRules.PowerOf(owner) : 1,
        };
        room.Send(new OutTrigger { triggerId = thing.Id, skillId = origin.SourceId, remainTimes = (ushort)Math.Max(thing.UsesLeft, 0) });
        room.Impacts.Land(new(skill, room.Tables.EffectsOf(skill), origin, thing.Camp)
        {
            From = thing.Position,
            Point = thing.Position,
            Receiver = receiver,
        });
    }
}
