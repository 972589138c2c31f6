/*
 * Plays a battle room against a client that cheats, sends rubbish or logs in as somebody else, and
 * checks what the room does about it. A test sets up a Duel stage, sends messages as player 0,
 * lets time pass and then reads what the clients have heard. What player 0 hears shows the answer
 * to the sender, what player 1 hears shows whether the room let the act happen. Messages named In
 * go to the room, those named Out come from it.
 */
using Vyr.Servers.Battle;
using static Vyr.Tests.RoomStage;

namespace Vyr.Tests;

/// <summary>Clients that lie, babble or break in gain nothing, and don't disturb the others.</summary>
public sealed class UntrustedClientTests
{
    [Theory, InlineData(1f, 0), InlineData(1f, 150), InlineData(3f, 0)]
    public void ReportedPlacesAreAdoptedUpToTheFightersSpeed(float claimedPace, int delayMs)
    {
        // 50 reports 160 ms apart cover 8 seconds. At pace 3 the client claims a path of 24
        // seconds' worth of speed, while the limit below allows 1.15 * (8 + 1) = 10.35.
        const int Reports = 50, ReportMs = 160;
        var stage = Duel([Nova, Nova]);
        stage.Place(0, -28, -10);
        stage.Players[0].Link.DelayMs = delayMs;
        stage.Players[0].Link.JitterMs = delayMs / 2;
        var speed = stage.Room.Movement.SpeedOf(stage[0]);
        var claimed = stage[0].Position;
        stage.Run(1);
        for (var report = 0; report < Reports; report++)
        {
            // The heading swings 20 degrees to either side of 0, so the sideways parts of two
            // reports cancel out and the way forward can be read from X.
            var degrees = report % 2 == 0 ? 20 : 340;
            stage.Players[0].Send(new InMove { angle = (ushort)degrees, locX = claimed.X, locY = claimed.Y });
            stage.Run(ReportMs / 1000.0);
            // The claim moves on after the wait, so each report names the place reached by the
            // time it is sent, and the first one names the start.
            claimed += Ground.Direction(degrees) * speed * claimedPace * ReportMs / 1000;
        }
        stage.Players[0].Send(new InMoveStop { locX = claimed.X, locY = claimed.Y });
        stage.Run(0.5);

        // An honest client ends exactly where it said, even with 150 ms of delay and up to 75 of
        // jitter. For the fast one just the distance gained from X = -28 is bounded.
        if (claimedPace == 1)
            Assert.Equal(claimed, stage[0].Position);
        else
            Assert.InRange(stage[0].Position.X + 28, 0, speed * 1.15f * (Reports * ReportMs / 1000f + 1));
    }

    [Theory, InlineData(-2, 12, true), InlineData(2, 15, false), InlineData(-20, 15, false)]
    public void APlaceBehindAWallOrFarAwayIsRefusedAndTheClientCorrected(float x, float z, bool isAdopted)
    {
        var stage = Duel([Nova, Nova]);
        stage.Place(0, -2, 15);
        stage.Run(2);

        stage.Send(0, new InLocSync { locX = x, locY = z });

        // One answer comes in either case: it repeats the claimed place if that was adopted, or
        // else names the old one, (-2, 15), to put the client back.
        var answer = Assert.Single(stage.Heard<OutLocSync>(0));
        Assert.Equal(isAdopted ? new(x, z) : new Vector2(-2, 15), new(answer.locX, answer.locY));
    }

    [Theory, InlineData(Nova), InlineData(Vesper), InlineData(Cog)]
    public void ATriggerPulledAtEveryTickFiresAtTheGunsRateAndStopsWithTheMagazine(int hero)
    {
        var stage = Duel([hero, Nova]);
        var gun = stage[0].Body.Gun!;
        // The count covers the whole test, not just these ticks, because the list of heard
        // messages is not cleared between calls.
        int ShotsAfter(int ticks)
        {
            for (var tick = 0; tick < ticks; tick++)
                stage.Send(0, new InDoShoot { angle = 90 });
            return stage.Heard<OutShoot>(1).Count;
        }

        // 100 ticks of 20 ms make 2000 ms, and the first shot needs no wait. A gun with 150 ms
        // between shots gives 1 + 13 = 14, so 13 to 16 pass; one with 500 ms gives 5, so 4 or 5
        // pass.
        var honest = 1 + (int)(2000 / gun.ShotIntervalMs);
        Assert.InRange(ShotsAfter(100), honest - 1, honest + (gun.ShotIntervalMs < 300 ? 2 : 0));
        Assert.Equal(gun.MagazineSize, ShotsAfter(500));
    }

    [Fact]
    public void AClientHearsWhatARefusedShotHasLeftInItsMagazine()
    {
        var stage = Duel([Vesper, Nova]);
        stage.Send(0, new InDoShoot { angle = 90 });
        stage.Run(0.5);
        stage.Send(0, new InDoShoot { angle = 90 });

        Assert.Single(stage.Heard<OutShoot>(1));
        var left = stage[0].Body.Gun!.MagazineSize - 1;
        // The refused shot is answered to the shooter too, with the same remainder as the first,
        // so the client can undo a round it has counted off. The opponent hears of one shot.
        Assert.Equal([left, left], stage.Heard<OutShoot>(0).Select(shot => (int)shot.bulletRemain));
    }

    [Fact]
    public void EveryReloadIsAnsweredAndNoShotLeavesMeanwhile()
    {
        var stage = Duel([Nova, Nova]);
        stage.Send(0, new InDoShoot { angle = 90 });
        // The shot before it leaves room in the magazine. The next shot, one second later, still
        // falls into the reload and is lost; after another second the reload is reported done.
        stage.Send(0, new InReloadGun());
        stage.Run(1);
        stage.Send(0, new InDoShoot { angle = 90 });
        stage.Run(1);
        Assert.Single(stage.Heard<OutShoot>(1));
        Assert.Single(stage.Heard<OutReloadGunDoneExt>(0));

        stage.Send(0, new InDoShoot { angle = 90 });
        stage.Send(0, new InReloadGun());
        // The effect starts while a reload is under way, and another reload is asked for under it.
        // Both requests end in a failure message, so no client is left waiting.
        stage.Room.Effects.Start(Rows.Effect(700222, 1), stage[0], EffectOrigin.Rule);
        stage.Send(0, new InReloadGun());
        Assert.Equal(2, stage.Heard<OutReloadGunFail>(0).Count);
    }

    [Theory, InlineData("cooling down"), InlineData("dead"), InlineData("stunned"), InlineData("out of grenades")]
    public void ACastThatIsNotDueIsRefusedSoThatTheButtonRecovers(string state)
    {
        var stage = Duel([Nova, Nova]);
        var skillId = state == "out of grenades" ? 520001 : 500101;
        // For these two states the first cast is what makes the second one not due: it starts the
        // cool-down or uses up the grenade.
        if (state is "cooling down" or "out of grenades")
            stage.Cast(0, skillId, new(-3, 9));
        stage.Run(2);
        if (state == "dead")
            stage.Kill(0);
        if (state == "stunned")
            stage.Room.Effects.Start(Rows.Effect(700222, 1), stage[0], EffectOrigin.Rule);
        // Drops the answers to the first cast, which would otherwise be found by the check that no
        // cast went through.
        stage.Players[0].Heard.Clear();

        stage.Cast(0, skillId, new(3, 0));

        Assert.Equal((uint)skillId, Assert.Single(stage.Heard<OutCastSkillFail>(0)).skillId);
        Assert.Empty(stage.Heard<OutCastSkillAction>(0));
    }

    [Fact]
    public void NonsenseIsDroppedAndLoggedOnce()
    {
        var stage = Duel([Nova, Nova]);
        var foreignSkill = new InCastSkillAction { skillId = 500201, targets = [] };
        foreignSkill.args.AddRange([360, 0, 0, 0]);
        // Each packet is wrong in its own way: not decodable, well-formed Base64 with useless
        // content, cut short, a coordinate that is no number, something the fighter may not use or
        // choose, or a message that belongs to the other direction.
        string[] packets =
        [
            "not Base64!",
            new string('A', 4000),
            Convert.ToBase64String([0xFE, 0xFF, 8, 0, 0, 0, 0, 0]),
            ProtocolPlayer.Encode(new InMove())[..12],
            ProtocolPlayer.Encode(new InMove { angle = 90, locX = float.NaN }),
            ProtocolPlayer.Encode(foreignSkill),
            ProtocolPlayer.Encode(new InChangeWeapon { weaponId = stage[1].Body.Gun!.Id }),
            ProtocolPlayer.Encode(new InChoiceGrowAltTalent { expLv = 2, talentIndex = 1 }),
            ProtocolPlayer.Encode(new OutPlayerDie { playerId = stage[1].Id }),
        ];
        // Sending the whole list twice proves that a repeated offence adds no second log entry: 18
        // packets leave 9 entries. The script request after it gets an answer and adds none
        // either.
        foreach (var packet in packets.Concat(packets))
            stage.Players[0].Link.SendToRoom(packet);
        stage.Send(0, new InGMRunScript { script = "win()" });

        Assert.Equal(packets.Length, stage.Log.Count);
        Assert.All(stage.Players[1].Heard, message => Assert.IsType<OutPlayerSimpleInfo>(message));
        Assert.Single(stage.Heard<OutGMRunScript>(0));
    }

    [Fact]
    public void AFloodClosesTheLinkAndABotTakesOver()
    {
        var stage = Duel([Nova, Nova]);
        // These sends let no time pass, so all 300 pings reach the link in one burst.
        for (var i = 0; i < 300; i++)
            stage.Players[0].Send(new InPing());
        stage.Run(3);

        Assert.False(stage.Players[0].Link.IsOpen);
        // Nobody sends for fighter 0 any more, so a shot of its own shows that it is being played
        // for.
        Assert.Contains(stage.Heard<OutShoot>(1), shot => shot.playerId == stage[0].Id);
    }

    /// <summary>
    /// The cases are a seat with another seat's token, a seat with an empty one, the added seat
    /// that has a difficulty instead of a token, and an unknown seat with a token that is valid
    /// elsewhere.
    /// </summary>
    [Theory, InlineData("1_0", "secret1"), InlineData("1_0", ""), InlineData("0_1", ""), InlineData("nobody", "secret0")]
    public void OnlyASeatsOwnTokenLogsIn(string fightId, string token)
    {
        var stage = Duel([Nova, Nova], amend: order => order with
        {
            Seats = [.. order.Seats, new() { FightId = "0_1", Camp = 1, HeroId = 310000, Difficulty = 1 }],
        });
        var stranger = stage.Connect(fightId, token);
        stage.Run(3);

        Assert.Equal(10000, Assert.IsType<OutError>(Assert.Single(stranger.Heard)).errorId);
        Assert.False(stranger.Link.IsOpen);
        // The refusal must hit the stranger's link and leave the player who is already seated
        // connected.
        Assert.True(stage.Players[0].Link.IsOpen);
    }
}
