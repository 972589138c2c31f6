namespace Vyr.Tests;

/// <summary>Latency must not change what the player's input achieves.</summary>
public sealed class LagTests
{
    [Theory, InlineData(0, 0), InlineData(150, 50)]
    public void ShotsHitAStraferWhereItIsShownAndTheShooterNeverSnapsBack(int delayMs, int jitterMs)
    {
        const float StrafeMetres = 2.5f;
        const int RookBot = 310001, Shots = 24;
        using var game =
            WholeGame.InBattle(amend: order => order with { Seats = [order.Seats[0], order.Seats[1] with { HeroId = RookBot }] });
        game.FrameSeconds = 1 / 60.0;
        game.Link.DelayMs = delayMs;
        game.Link.JitterMs = jitterMs;
        var room = game.Room!;
        var shooter = room.Fighters[0];
        var target = room.Fighters[1];
        var snaps = game.Record(WholeGame.Hero.PosChangeTrigger, place => place);
        target.Brain = null;
        game.Play("walk -13 0");
        room.Movement.Place(target, new(-6, 0));
        game.AfterFrame += () =>
        {
            target.Body.Health = target.Body.MaxHealth;
            var heading = target.Position.Y > 0 ? 270 : 90;
            var mustTurn = MathF.Abs(target.Position.Y) > StrafeMetres && target.MoveDegrees != heading;
            if (mustTurn || target.MoveDegrees == 0)
                room.Movement.Walk(target, heading);
        };
        game.Run(5);

        var shots = game.Record(BaseMessage.OutShootSignal, shot => shot.playerId);
        var hits = game.Record(BaseMessage.OutShootedSignal, hit => hit.playerId);
        for (var shot = 0; shot < Shots; shot++)
            ShootAtTheModel(game, WholeGame.Battle.FindFighter(target.Id)!.agent!);
        game.Run(1);

        // A turn of the target may spoil a shot that is in flight.
        Assert.Equal(Shots, shots.Count);
        Assert.InRange(hits.Count, Shots * 3 / 4, Shots);

        game.Play("hold S 1\npress Space\nhold W+A 1\nhold D 1.5\npress Space\nwait 1.5");
        Assert.Empty(snaps);
        Assert.True(Vector2.Distance(Utils.ToVec2(WholeGame.Hero.agent!.Position), shooter.Position) < 0.1f);
    }

    /// <summary>A perfect shot by what the screen shows. It bypasses the gun, whose spread and aim delay would blur the figure.</summary>
    private static void ShootAtTheModel(WholeGame game, Agent target)
    {
        const float SampleSeconds = 0.05f, BulletMetresPerSecond = 100;
        var before = target.Position;
        game.Run(SampleSeconds);
        var velocity = (target.Position - before) / SampleSeconds;
        var hero = WholeGame.Hero.agent!;
        var way = target.Position - hero.Position;
        var lead = velocity * (way.Length() / BulletMetresPerSecond);
        hero.Get<ComponentNetworkAction>()!.SendShootDir(way + lead, hero.Position);
        game.Run(0.3);
    }
}
