using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>How fighters enter and leave the fight: at a round's start and end, by falling and returning, and as another hero.</summary>
internal sealed class RespawnRules(Room room)
{
    private const int FeignedDeathMs = 2000;

    /// <summary>Mirrors the clients' own reset at a round's start: full health, fresh skills and the default items.</summary>
    public void ResetForRound(Fighter player)
    {
        if (!player.IsAlive)
            room.SendTo(player, new OutRelive { playerId = player.Id });
        BeginLife(player, room.Mode.StartOf(player));
        foreach (var slot in player.Body.Skills)
            slot.Reset();
        room.Supplies.Reset(player);
    }

    public void EnterFight(Fighter player)
    {
        player.ThisLife = new(room.NowMs);
        room.Supplies.TopUp(player);
        room.Talents.ApplyGrowth(player);
        Protect(player, room.Tables.Settings.EntryProtectionEffect);
    }

    /// <summary>The round is over.</summary>
    public void StandDown(Fighter fighter)
    {
        if (fighter.Driver != null)
            room.Mechas.Leave(fighter);
        Halt(fighter);
        fighter.RespawnsAtMs = null;
        if (fighter.Summoner != null)
            fighter.Life = LifeState.Gone;
    }

    /// <summary>Ends a fighter's actions, buffs and combos before it is announced as dead.</summary>
    public void Fall(Fighter fighter)
    {
        Halt(fighter);
        fighter.Body.Health = 0;
        foreach (var slot in fighter.Body.Skills)
            slot.BreakCombo(room.NowMs);
        room.Mode.OnFall(fighter);
    }

    /// <summary>A player leaves the room, and takes along what it has placed.</summary>
    public void Remove(Fighter player)
    {
        if (player.Driver != null)
            room.Mechas.Leave(player);
        Fall(player);
        player.Life = LifeState.Gone;
        room.Turrets.DestroyAllOf(player);
        room.Triggers.RemoveAllOf(player);
    }

    /// <summary>Stops every action and ends every buff.</summary>
    public void Halt(Fighter fighter)
    {
        room.Casts.Cancel(fighter);
        room.Guns.Lower(fighter);
        room.Guns.CancelReload(fighter);
        room.Movement.Stop(fighter);
        room.Effects.EndAll(fighter);
    }

    public void Schedule(Fighter fallen)
    {
        if (!fallen.IsPlayer || room.Mode.RespawnDelayMs == 0)
            return;
        fallen.RespawnsAtMs = room.NowMs + room.Mode.RespawnDelayMs;
        room.SendTo(fallen, new OutRelive { playerId = fallen.Id, timeStamp = room.Mode.RespawnDelayMs });
    }

    /// <param name="rebirth">Its amount is the percentage of health that comes back.</param>
    public void FeignDeath(Fighter fighter, SkillEffectVo rebirth)
    {
        Fall(fighter);
        fighter.Life = LifeState.FeigningDeath;
        fighter.ThisLife.WasReborn = true;
        fighter.RebirthShare = rebirth.EffectBase / 100;
        fighter.RespawnsAtMs = room.NowMs + FeignedDeathMs;
        room.Send(new OutReborn { playerId = fighter.Id, timeStamp = FeignedDeathMs });
    }

    public bool ChooseHero(Fighter fighter, int heroId, int skinId)
    {
        var isAllowed = room.Brawl?.HeroOnRespawn == E_BrawlHeroRebornType.ManualSelect && fighter.Life == LifeState.Dead
            && room.Tables.PlayableHeroes.Contains(heroId);
        if (isAllowed)
            ChangeHero(fighter, heroId, fighter.Seat.OwnedSkins.Contains(skinId) ? skinId : 0);
        return isAllowed;
    }

    /// <summary>A change of hero that a rejoining client has missed.</summary>
    public void Describe(Fighter fighter, RoomConnection client)
    {
        if (fighter.NextBody is { } body)
            client.Send(DescribeChange(fighter, body));
    }

    public void Step(Fighter fighter)
    {
        if (fighter.RespawnsAtMs is not { } atMs || room.NowMs < atMs || fighter.Life == LifeState.Gone)
            return;
        if (fighter.Life == LifeState.FeigningDeath)
            Rise(fighter);
        else
            Respawn(fighter);
    }

    private void Respawn(Fighter fighter)
    {
        // Where people choose, bots roll the dice, and who has chosen nothing stays the same.
        var isBot = fighter.Seat.IsBot;
        var isRandom = room.Brawl?.HeroOnRespawn switch
        {
            E_BrawlHeroRebornType.AutoRandom => true,
            E_BrawlHeroRebornType.ManualSelect => isBot,
            _ => false,
        };
        if (fighter.NextBody == null && isRandom)
        {
            var heroes = isBot ? room.Tables.BotHeroes : room.Tables.PlayableHeroes;
            ChangeHero(fighter, room.Random.Pick([.. heroes.Where(id => id != fighter.Body.RowId)]), skinId: 0);
        }
        fighter.Body = fighter.NextBody ?? fighter.Body;
        fighter.NextBody = null;
        fighter.Result.HeroId = fighter.Body.RowId;

        BeginLife(fighter, room.Mode.RespawnPlaceOf(fighter));
        room.SendTo(fighter, new OutRelive { playerId = fighter.Id });
        room.Send(new OutReliveInfo { playerId = fighter.Id, locX = fighter.Position.X, locY = fighter.Position.Y });
        room.Supplies.TopUp(fighter);
        room.Talents.ApplyGrowth(fighter);
        Protect(fighter, room.Tables.Settings.RespawnProtectionEffect);
    }

    private void Rise(Fighter fighter)
    {
        fighter.Life = LifeState.Alive;
        fighter.RespawnsAtMs = null;
        fighter.Body.Restore();
        room.Talents.ApplyGrowth(fighter);
        fighter.Body.Health = Math.Max((int)(fighter.Body.MaxHealth * fighter.RebirthShare), 1);
        room.Movement.Place(fighter, fighter.Position);
        var place = fighter.Position;
        room.Send(new OutRebornInfo { playerId = fighter.Id, hp = (uint)fighter.Body.ShownHealth, locX = place.X, locY = place.Y });
    }

    private void BeginLife(Fighter fighter, MapEntitiesVo start)
    {
        fighter.Life = LifeState.Alive;
        fighter.RespawnsAtMs = null;
        fighter.ThisLife = new(room.NowMs);
        fighter.Facing = Ground.FromYaw(start.RotatingY);
        fighter.Body.Restore();
        room.Movement.Place(fighter, room.Field.NearestFree(start.Place(), fighter.Radius));
    }

    private void Protect(Fighter fighter, int effectId) => room.Effects.Start(room.Tables.Effect(effectId, 1), fighter, EffectOrigin.Rule);

    private void ChangeHero(Fighter fighter, int heroId, int skinId)
    {
        // Talents are learned for one hero.
        var talents = heroId == fighter.Seat.HeroId ? fighter.Seat.Talents : new Dictionary<int, int>();
        fighter.NextBody = room.Bodies.For(fighter.Seat with { HeroId = heroId, SkinId = skinId, Talents = talents });
        room.Send(DescribeChange(fighter, fighter.NextBody));
    }

    private static OutChangeHero DescribeChange(Fighter fighter, Body body) => new()
    {
        playerId = fighter.Id,
        heroId = (uint)body.RowId,
        skinId = (uint)body.SkinId,
        info = FighterRecords.DescribeAs(fighter, body),
    };
}
