namespace Vyr.Servers.Battle;

/// <summary>Where a bot goes.</summary>
internal sealed partial class Bot
{
    private const float BadlyHurtShare = 0.35f, HurtShare = 0.6f;

    /// <summary>How far it goes out of its way: for first aid or a mecha, and for other supplies.</summary>
    private const float FetchDistance = 14, DetourDistance = 5;

    /// <summary>Coming from further away, everybody would end up in one heap.</summary>
    private const float HelpDistance = 9;

    private const int StanceChoices = 8;

    /// <summary>Three lanes run along the map, at this share of its half depth from the middle.</summary>
    private const float LaneOffset = 0.6f;

    /// <summary>Where a lane begins, as a share of the way from the map's middle back to the bot's start.</summary>
    private const float LaneEntryShare = 0.6f;

    /// <summary>How far a lane's waypoint strays along and across the lane, in metres.</summary>
    private const float LaneJitterAlong = 5, LaneJitterAcross = 3;

    private Lane lane;
    private Vector2? laneEntry;
    private Vector2 waypoint;
    private int restanceAtMs;

    private enum Lane
    {
        Market = -1,
        Middle,
        Quay,
    }

    private bool IsBadlyHurt => Fighter.Body.HealthShare < BadlyHurtShare && !Fighter.Body.IsMecha;

    private void Move(BotGoal? goal)
    {
        var isAway = goal is { } wanted && Fighter.Position.DistanceTo(wanted.Place) > wanted.Radius;
        if (goal is { IsUrgent: true } && isAway)
            legs.GoTo(goal.Value.Place);
        else if (FindSupply(goal) is { } supply)
            Fetch(supply);
        else if (Target is { IsInSight: true })
            Fight(Target, goal);
        else if (goal is { } place)
            Attend(place, isAway);
        else if (Target != null && !IsBadlyHurt)
            legs.GoTo(Target.Position);
        else
            Roam();
    }

    private void Attend(BotGoal goal, bool isAway)
    {
        const float PostMarginMetres = 3, MinPatrolRadius = 2;
        const float MinOffsetShare = 0.4f, MaxOffsetShare = 0.85f, MaxTurnDegrees = 75;
        const int MinGuardMs = 300, MaxGuardMs = 750;
        if (isAway && Fighter.Position.DistanceTo(goal.Place) > goal.Radius + PostMarginMetres || goal.Radius < MinPatrolRadius)
        {
            if (isAway)
                legs.GoTo(goal.Place);
            else
                legs.Stand();
            return;
        }

        // On guard it walks to and fro across its post, and so sees round corners.
        if (room.NowMs < restanceAtMs && (legs.IsWalking || !isAway))
            return;
        restanceAtMs = room.NowMs + room.Random.Next(MinGuardMs, MaxGuardMs);
        var across = Fighter.Position.DirectionTo(goal.Place).Turned(room.Random.Between(-MaxTurnDegrees, MaxTurnDegrees));
        var offset = across * room.Random.Between(MinOffsetShare, MaxOffsetShare) * goal.Radius;
        legs.GoTo(goal.Place + offset);
    }

    /// <summary>It enters its lane on its own side: straight to the meeting place, every way would lead through the middle.</summary>
    private void ChooseLane()
    {
        var arena = room.Field.Arena;
        var middle = (arena.Min + arena.Max) / 2;
        lane = EmptiestLane();
        var across = (int)lane * LaneOffset * (arena.Max.Y - middle.Y);
        var entry = new Vector2(LaneEntryShare * (Fighter.Position.X - middle.X), across);
        laneEntry = room.Field.NearestFree(middle + entry, Fighter.Radius);

        var along = room.Random.Between(-LaneJitterAlong, LaneJitterAlong);
        var offset = new Vector2(along, across + room.Random.Between(-LaneJitterAcross, LaneJitterAcross));
        waypoint = room.Field.NearestFree(middle + offset, Fighter.Radius);
    }

    /// <summary>
    /// The lane that the fewest mates have taken. The middle, where everybody comes by, gets one only when both others have two.
    /// </summary>
    private Lane EmptiestLane()
    {
        const float MiddleCost = 1.5f;
        Lane[] lanes = room.Random.Next(2) == 0 ? [Lane.Market, Lane.Quay, Lane.Middle] : [Lane.Quay, Lane.Market, Lane.Middle];
        return lanes.MinBy(choice => (choice == Lane.Middle ? MiddleCost : 0) + room.Fighters.Count(other =>
            other != Fighter && other.IsAlive && other.Camp == Fighter.Camp && other.Brain is Bot mate && mate.lane == choice));
    }

    private void Roam()
    {
        const float MinHelpDistance = 3, ArrivalDistance = 2, RoamedLengthShare = 0.65f;
        if (FindFriendInTrouble() is { } trouble && trouble.DistanceTo(Fighter.Position) is > MinHelpDistance and < HelpDistance)
        {
            waypoint = trouble;
            laneEntry = null;
        }
        if (laneEntry is { } entry)
        {
            if (Fighter.Position.DistanceTo(waypoint) > entry.DistanceTo(waypoint) + ArrivalDistance)
            {
                legs.GoTo(entry);
                return;
            }
            laneEntry = null;
        }
        legs.GoTo(waypoint);
        if (Fighter.Position.DistanceTo(waypoint) > ArrivalDistance && legs.IsWalking)
            return;

        // Onwards to anywhere but the ends of the map, where the fallen return.
        var arena = room.Field.Arena;
        var middle = (arena.Min + arena.Max) / 2;
        var place = room.Field.RandomFree(room.Random, Fighter.Radius);
        waypoint = room.Field.NearestFree(place with { X = float.Lerp(middle.X, place.X, RoamedLengthShare) }, Fighter.Radius);
        legs.GoTo(waypoint);
    }

    private MapObject? FindSupply(BotGoal? goal)
    {
        MapObject? nearest = null;
        var nearestDistance = FetchDistance;
        foreach (var thing in room.Triggers.All)
        {
            var distance = thing.Position.DistanceTo(Fighter.Position);
            if (thing.IsGone || distance >= nearestDistance || !Wants(thing, distance, goal))
                continue;
            nearest = thing;
            nearestDistance = distance;
        }
        return nearest;
    }

    private bool Wants(MapObject thing, float distance, BotGoal? goal)
    {
        // What a person has called is left to that person.
        if (thing.IsMecha)
            return goal is not { IsOnFoot: true } && room.Mechas.MayBoard(Fighter, thing) && (thing.Owner ?? Fighter) == Fighter;
        if (!Skill.UsesSupplies || !thing.HasSkill || !thing.ReactsToFighters || thing.Owner != null || thing.ReadyAtMs > room.NowMs)
            return false;

        var effect = room.Triggers.FirstEffectOf(thing);
        if (!effect.IsForFriends || !room.Triggers.IsSetOffBy(thing, Fighter))
            return false;
        var isFighting = Target is { IsInSight: true };
        if (effect.IsHealing)
            return Fighter.Body.HealthShare < (isFighting ? BadlyHurtShare : HurtShare);
        return distance < DetourDistance && !isFighting;
    }

    private void Fetch(MapObject supply)
    {
        legs.GoTo(supply.Position);
        if (supply.IsMecha && supply.Touches(Fighter.Position, Fighter.Radius))
            room.Mechas.Board(Fighter, supply.Id);
    }

    private void Fight(Sighting target, BotGoal? goal)
    {
        const float UsefulReachShare = 0.85f;
        const int ProvokedMs = 2000, HardPressedMs = 400, MinStanceMs = 600, MaxStanceMs = 1300, CalmFactor = 2;
        var distance = Fighter.Position.DistanceTo(target.Position) - target.Enemy.Radius;
        var isLosing = IsBadlyHurt && target.Enemy.IsPlayer && target.Enemy.Body.HealthShare > Fighter.Body.HealthShare;
        var wantsCover = Skill.UsesSupplies && isLosing || Skill.Evades && Fighter.ReloadDoneAtMs != null;
        if (!wantsCover && (distance > Fighter.Body.Gun!.Reach * UsefulReachShare || !senses.IsFairToShoot(target)))
        {
            // A guard lets an enemy who is out of reach come, as long as that enemy doesn't shoot.
            if (goal is { } post && room.NowMs - target.LastHitMs > ProvokedMs)
                Attend(post, Fighter.Position.DistanceTo(post.Place) > post.Radius);
            else
                CloseIn(target);
            return;
        }
        var isSettled = legs.IsWalking || !Skill.Strafes && gunner.IsFiringAt(target);
        if (room.NowMs < restanceAtMs && isSettled)
            return;

        restanceAtMs = room.NowMs + room.Random.Next(MinStanceMs, MaxStanceMs) * (Skill.Strafes ? 1 : CalmFactor);
        if (ChooseStance(target, goal, wantsCover) is not { } stance)
            return;
        legs.GoTo(stance);

        // In the middle of a burst, a roll would cost fast guns many shots, and a sniper none.
        if (Skill.Evades && wantsCover && room.NowMs - Fighter.LastHurtMs < HardPressedMs)
            caster.Dodge(stance, keepsAttacks: true);
    }

    /// <summary>Under fire from beyond its own gun's reach, it rolls forward.</summary>
    private void CloseIn(Sighting target)
    {
        const float RollMetres = 5;
        legs.GoTo(target.Position);
        var isOutranged = Skill.Strafes && room.NowMs - target.LastHitMs < RecentHitMs;
        if (!isOutranged)
            return;
        var landing = Fighter.Position.Towards(target.Position, RollMetres);
        if (room.Field.CanWalkStraight(Fighter.Position, landing, Fighter.Radius))
            caster.Dodge(target.Position);
    }

    /// <summary>
    /// The best of a few places around it: at its gun's distance, with or without a line of fire, clear of friends and danger.
    /// </summary>
    private Vector2? ChooseStance(Sighting target, BotGoal? goal, bool wantsCover)
    {
        // In metres of distance.
        const float WrongCoverCost = 8, CostPerMetreOffPost = 0.8f, DangerCost = 50, MaxRandomCost = 1.5f;
        const float MinStepMetres = 2, MaxStepMetres = 3.5f, MaxCoverStepMetres = 5;

        // The same for all guns: a sniper stays in the fight, and a flame gun gets out of it.
        const float CoverDistance = 9;
        Vector2? best = null;
        var bestCost = float.MaxValue;
        var turn = room.Random.Between(0, 360);
        var wanted = (wantsCover ? CoverDistance : gunner.PreferredDistance) + target.Enemy.Radius;
        for (var i = 0; i < StanceChoices; i++)
        {
            var direction = Ground.Direction(turn + 360f * i / StanceChoices);
            var place = Fighter.Position + direction * room.Random.Between(MinStepMetres, wantsCover ? MaxCoverStepMetres : MaxStepMetres);
            if (!room.Field.CanWalkStraight(Fighter.Position, place, Fighter.Radius))
                continue;
            var cost = MathF.Abs(place.DistanceTo(target.Position) - wanted) + room.Random.Between(0, MaxRandomCost) + CrowdingAt(place)
                + (room.Field.HasLineOfFire(place, target.Position) == wantsCover ? WrongCoverCost : 0)
                + (goal is { } post ? CostPerMetreOffPost * Math.Max(place.DistanceTo(post.Place) - post.Radius, 0) : 0)
                + (IsDangerous(place) ? DangerCost : 0);
            if (cost >= bestCost)
                continue;
            best = place;
            bestCost = cost;
        }
        return best;
    }

    private float CrowdingAt(Vector2 place)
    {
        const float SpacingMetres = 2.5f;
        var crowding = 0f;
        foreach (var other in room.Fighters)
            if (other != Fighter && other.IsAlive && other.Camp == Fighter.Camp)
                crowding += Math.Max(SpacingMetres - other.Position.DistanceTo(place), 0);
        return crowding;
    }

    /// <summary>Warned ground, fire and an enemy's zones. It doesn't know of traps.</summary>
    private bool IsDangerous(Vector2 place)
    {
        foreach (var thing in room.Triggers.All)
            if (thing.ReactsToTimer && !thing.IsGone && thing.Camp != Fighter.Camp && thing.Touches(place, Fighter.Radius)
                && !room.Triggers.FirstEffectOf(thing).IsForFriends)
                return true;
        return room.Impacts.Threatens(place, Fighter) || room.Mode.Threatens(place, this);
    }

    private bool LeaveDanger()
    {
        // In metres.
        const float Margin = 0.7f, WalkLookAhead = 1.2f, ChaseLookAhead = 1.5f;
        const float SearchStep = 1.5f, SearchRadius = 9, MinRollDistance = 3;
        const int SearchStepDegrees = 30;
        if (!IsDangerous(Fighter.Position))
        {
            // It waits at the edge instead of walking in.
            var isHeadingIn = legs.IsWalking && IsDangerous(Fighter.Position + Fighter.MoveDirection * WalkLookAhead);
            if (isHeadingIn)
                legs.Stand();
            return isHeadingIn
                || !legs.IsWalking && Target != null && IsDangerous(Fighter.Position.Towards(Target.Position, ChaseLookAhead));
        }
        for (var distance = SearchStep; distance <= SearchRadius; distance += SearchStep)
            for (var degrees = 0; degrees < 360; degrees += SearchStepDegrees)
            {
                var direction = Fighter.MoveDirection == Vector2.Zero ? Ground.Direction(degrees) : Fighter.MoveDirection.Turned(degrees);
                var place = Fighter.Position + direction * (distance + Margin);
                if (IsDangerous(place - direction * Margin) || !room.Field.CanWalkStraight(Fighter.Position, place, Fighter.Radius))
                    continue;
                legs.GoTo(place);
                if (distance > MinRollDistance && Skill.Strafes)
                    caster.Dodge(place);
                return true;
            }
        return false;
    }
}
