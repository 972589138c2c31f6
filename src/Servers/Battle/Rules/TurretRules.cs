using Vyr.Protocol;

namespace Vyr.Servers.Battle;

/// <summary>Builds and removes turrets.</summary>
internal sealed class TurretRules(Room room)
{
    /// <param name="level">The skill's level is the turret's difficulty.</param>
    public void Build(Fighter owner, int rowId, int level, Vector2 place, Vector2 facing)
    {
        var row = room.Tables.Npc(rowId, level);
        var earlier = room.Fighters.FindAll(other => other.Summoner == owner && other.IsAlive);
        if (row.LimitNum > 0 && earlier.Count >= row.LimitNum)
            Destroy(earlier[0]);

        var seat = new Seat { FightId = $"0_{room.NewId()}", Camp = owner.Camp, HeroId = row.Id, Difficulty = row.Difficulty };
        var turret = room.AddNpc(seat, FighterRole.Turret, room.Field.NearestFree(place, row.BodyRadius), facing, owner);
        turret.Brain = new TurretBrain(room, turret, row);
        room.Introduce(turret, new OutSummonNewNPC { playerId = turret.Id, angle = (short)facing.Degrees() });
    }

    public void Destroy(Fighter turret) => room.Combat.Kill(turret, null, SERVER_OBJECT_TYPE.Skill, 0);

    public void DestroyAllOf(Fighter owner)
    {
        foreach (var turret in room.Fighters)
            if (turret.Summoner == owner && turret.IsAlive)
                Destroy(turret);
    }

    public void OnDestroyed(Fighter turret)
    {
        turret.Life = LifeState.Gone;
        room.Talents.On(TraitOccasion.TurretGone, turret.Principal);
    }

    /// <summary>Sends the turrets' present targets to a client that has just joined.</summary>
    public void Describe(RoomConnection client)
    {
        foreach (var turret in room.Fighters)
            if (turret is { IsAlive: true, Brain: TurretBrain { Target: { } target } })
                client.Send(new OutWeaponLockAt { playerId = turret.Id, dstId = target.Id });
    }
}
