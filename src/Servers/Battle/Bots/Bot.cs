namespace Vyr.Servers.Battle;

/// <summary>
/// Plays a seat that no client steers. It makes a player's requests and passes the same checks. Five times a second it chooses between
/// leaving danger, fetching, fighting and the mode's objective; it moves and shoots at every tick.
/// </summary>
internal sealed partial class Bot : IBrain
{
    private const int ThinkTicks = 10;

    /// <summary>How long after a hit the attacker counts as shooting at it.</summary>
    private const int RecentHitMs = 1500;

    /// <summary>With less time than this left, it finishes planting or defusing under fire.</summary>
    private const int NearlyDoneMs = 1000;

    /// <summary>Metres from a goal that needs it on foot at which it leaves its mecha.</summary>
    private const float DismountDistance = 4;

    private readonly Room room;
    private readonly BotSenses senses;
    private readonly BotLegs legs;
    private readonly BotGunner gunner;
    private readonly BotCaster caster;
    private int ticksToThink;
    private LifeRecord? life;

    /// <param name="skill">Null for that of the seat's difficulty.</param>
    public Bot(Room room, Fighter fighter, BotSkill? skill = null)
    {
        this.room = room;
        Fighter = fighter;
        Skill = skill ?? BotSkill.Of(fighter.Seat.IsBot ? fighter.Seat.Difficulty : room.StandInDifficulty);
        senses = new(room, fighter);
        legs = new(room, fighter);
        gunner = new(room, fighter, senses, Skill);
        caster = new(room, fighter, gunner, Skill);
    }

    public Fighter Fighter { get; }
    public BotSkill Skill { get; }

    /// <summary>The enemy that it is fighting or looking for.</summary>
    public Sighting? Target { get; private set; }

    public void Step()
    {
        if (life != Fighter.ThisLife)
            BeginLife();
        if (--ticksToThink <= 0)
        {
            ticksToThink = ThinkTicks;
            Think();
        }
        if (Fighter.Cast is { IsModeSkill: true })
            return;
        legs.Step();
        if (!IsSneaking)
            gunner.Step(Target);
    }

    public void NoticeHit(Fighter attacker) => senses.NoticeHit(attacker);

    /// <summary>Where the nearest team mate is under fire, as the mini map would tell a player.</summary>
    public Vector2? FindFriendInTrouble()
    {
        const int RecentMs = 3000;
        Vector2? nearest = null;
        foreach (var friend in room.Fighters)
        {
            if (friend.Camp != Fighter.Camp || friend == Fighter || room.NowMs - friend.LastHurtMs > RecentMs)
                continue;
            if (nearest is not { } best || friend.Position.DistanceTo(Fighter.Position) < best.DistanceTo(Fighter.Position))
                nearest = friend.Position;
        }
        return nearest;
    }

    /// <summary>While invisible it holds its fire until it is close, or altogether if it is fleeing.</summary>
    private bool IsSneaking => Fighter.Is(Condition.Invisible) && Target != null
        && (IsBadlyHurt || Fighter.Position.DistanceTo(Target.Position) > gunner.PreferredDistance);

    private void BeginLife()
    {
        life = Fighter.ThisLife;
        ticksToThink = room.Random.Next(ThinkTicks); // spreads the bots' thinking over the ticks
        senses.Sightings.Clear();
        Target = null;
        legs.Stand();
        ChooseLane();
    }

    private void Think()
    {
        senses.Look();
        Target = ChooseTarget();
        var goal = room.Mode.Direct(this);
        if (Fighter.Cast is { IsModeSkill: true } work)
        {
            // It breaks off to defend itself, unless it is nearly done.
            var isAttacked = Fighter.LastHurtMs > work.StartMs && work.EndsAtMs - room.NowMs > NearlyDoneMs;
            if (!isAttacked || Target == null || goal is { IsUrgent: true })
                return;
            room.Casts.Cancel(Fighter);
        }
        if (goal is { IsOnFoot: true, Place: var place } && Fighter.Position.DistanceTo(place) < DismountDistance)
            room.Mechas.RequestLeave(Fighter);

        if (!LeaveDanger())
            Move(goal);
        if (!IsSneaking)
            caster.Think(Target);
    }

    /// <summary>The near, the weak and those who hit it come first; it sticks with its target when in doubt.</summary>
    private Sighting? ChooseTarget()
    {
        // In metres of distance.
        const float FullHealthCost = 5, UnseenCost = 100, ProtectedCost = 30, AttackerBonus = 3, SameTargetBonus = 3;
        Sighting? best = null;
        var bestCost = float.MaxValue;
        foreach (var sighting in senses.Sightings)
        {
            var enemy = sighting.Enemy;
            var cost = Fighter.Position.DistanceTo(sighting.Position) + FullHealthCost * enemy.Body.HealthShare
                + (sighting.IsInSight ? 0 : UnseenCost)
                + (enemy.Is(Condition.Invincible) ? ProtectedCost : 0)
                - (room.NowMs - sighting.LastHitMs < RecentHitMs ? AttackerBonus : 0)
                - (sighting == Target ? SameTargetBonus : 0);
            if (cost >= bestCost)
                continue;
            best = sighting;
            bestCost = cost;
        }
        return best;
    }
}
