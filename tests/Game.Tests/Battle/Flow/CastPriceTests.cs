using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>
/// The client plays a cast before the room has heard of it. Whatever the room makes of it, both then agree on cooldowns, charges, grenades
/// and on the caster's place.
/// </summary>
public sealed class CastPriceTests : IDisposable
{
    private const int Nova = 300000, Rook = 300001, Vesper = 300002, Shade = 300007;
    private const int Grenade = 250001, FlashGrenade = 250002;
    private const int MechaRow = 890012;
    private const int CoolHead = 400009;

    private readonly WholeGame game = new() { FrameSeconds = 1 / 60.0 };
    private Fighter me = null!;

    private Room Room => game.Room!;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(Nova, "Q")]
    [InlineData(Nova, "E")]
    [InlineData(Rook, "Space")]
    [InlineData(Vesper, "Space")]
    [InlineData(Shade, "E")]
    [InlineData(Shade, "E E")]
    public void ARefusedCastCostsNothingAndLeadsNowhere(int hero, string keys)
    {
        Begin(hero);
        game.Link.DelayMs = 60;
        var refusals = game.Record(BaseMessage.OutCastSkillFailSignal, refusal => refusal.skillId);
        foreach (var key in keys.Split(' ')[..^1])
            game.Play($"press {key}\nwait 0.8");

        me.ForbiddenActions = ~0; // as by a buff that the client hasn't heard of
        game.Play($"press {keys.Split(' ')[^1]}\nwait 1");
        Assert.Single(refusals);
        Assert.False(WholeGame.Hero.IsRolling);
        RequireAgreement();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(60)]
    public void AMechaThrustsOnceAndWaits(int delayMs)
    {
        Begin(Nova);
        game.Link.DelayMs = delayMs;
        Room.Mechas.Board(me, Room.Triggers.Drop(MechaRow, me.Position).Id);
        game.Run(1);
        var casts = game.Record(BaseMessage.OutCastSkillActionSignal, cast => cast.skillId);
        var refusals = game.Record(BaseMessage.OutCastSkillFailSignal, refusal => refusal.skillId);
        game.Play("press Space\nwait 1.2\npress Space\nwait 1");
        Assert.Equal((1, 0), (casts.Count, refusals.Count));
        RequireAgreement();
    }

    [Fact]
    public void BothAgreeOnTheShorterCooldownsOfATalent()
    {
        Begin(Nova, new() { [CoolHead] = 5 });
        for (var cast = 0; cast < 10; cast++)
        {
            foreach (var slot in me.Body.Skills)
                slot.Reset();
            WholeGame.Hero.resetSkillStatus();
            game.Play($"press E\nwait {0.8 + cast * 0.007}");
            RequireAgreement();
        }
    }

    /// <summary>The news of the shorter cooldowns is on its way while the player dodges.</summary>
    [Fact]
    public void ADodgeIsNotShortenedByTheCastBeforeIt()
    {
        Begin(Nova, new() { [CoolHead] = 5 });
        game.Link.DelayMs = 60;
        game.Play("press E\nwait 0.12\npress Space\nwait 0.8");
        Assert.Equal(2, me.Body.Skills.Count(slot => slot.FullAtMs > Room.NowMs));
        RequireAgreement();
    }

    [Theory]
    [InlineData(0.04, 0)]
    [InlineData(0.09, 0)]
    [InlineData(0.14, 1)]
    public void WhoDiesInACastsStartUpKeepsItsPrice(double seconds, int spent)
    {
        Begin(Nova);
        game.Link.DelayMs = 40;
        game.Play($"press E\nwait {seconds}");
        Room.Combat.Kill(me, null, SERVER_OBJECT_TYPE.Wall, 0);
        game.Run(0.3);
        Assert.Equal(spent, me.Body.Skills.Count(slot => !slot.IsReady(Room.NowMs)));
        RequireAgreement();
    }

    [Fact]
    public void AGrenadeThatCameToHandDuringAThrowIsNotTheOneThrown()
    {
        Begin(Nova);
        game.Play("press G\nwait 0.05");
        Room.Supplies.Give(me, FlashGrenade, 1);
        game.Run(1);
        var owner = WholeGame.Hero.owner!;
        Assert.Equal((0, 1), (owner.GetBombInfo(Grenade)!.remained, owner.GetBombInfo(FlashGrenade)!.remained));
        Assert.Equal(FlashGrenade, owner.CurrentBombEffectId);
        Assert.Equal(1u, WholeGame.Hero.BombRemain);
        Assert.Equal(FlashGrenade, me.GrenadeInHand!.ItemId);
    }

    /// <summary>The clip comes to the shot only some frames later.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.02)]
    [InlineData(0.04)]
    public void ADodgeRightAfterTheTriggersReleaseDoesNotSwallowTheShot(double seconds)
    {
        Begin(Vesper);
        var gun = me.Body.Gun!;
        game.Play($"hold MouseLeft 1\nwait {seconds}\npress Space\nwait 0.8");
        Assert.Equal(gun.MagazineSize - 1, gun.Bullets);
        Assert.Equal(gun.Bullets, WholeGame.Hero.GetGunInfo()!.BulletsRemain);
        Assert.False(me.Body.Skills.Single(slot => slot.Button == E_HeroSkillPos.SubSkill_2).FullAtMs < Room.NowMs);
    }

    [Fact]
    public void ACastThatCrossesTheBoardingOfAMechaIsRefusedWithoutAComplaint()
    {
        Begin(Nova);
        game.Link.DelayMs = 60;
        Room.Mechas.Board(me, Room.Triggers.Drop(MechaRow, me.Position).Id);
        game.Play("press E\nwait 1");
        Assert.True(WholeGame.Hero.HeroType == E_HeroType.Mecha);
        Assert.Equal(0, WholeGame.Hero.MechaDriver!.SubSkill!.GetCdLeft(RakNetManager.currentTime));
    }

    private void Begin(int hero, Dictionary<int, int>? talents = null)
    {
        game.LogIn();
        game.StartBattle(hero: hero, amend: order => order with { Seats = [order.Seats[0] with { Talents = talents ?? [] }] });
        me = Room.Fighters[0];
        Room.Movement.Place(me, new(2, 3.3f));
        WholeGame.Hero.agent!.Object.Position = new(2, 0, 3.3f);
        game.Play("aim floor -6 3.3\nwait 0.5");
    }

    private void RequireAgreement()
    {
        const int ToleranceMs = 120;
        foreach (var slot in me.Body.Skills.Where(slot => slot.Row.CdTime > 0))
        {
            var skill = WholeGame.Hero.GetSkillBySkillId((uint)slot.SkillId)!;
            var shownMs = skill.IsChargeSkill ? skill.MaxChargedTime - skill.ChargedTime : skill.GetCdLeft(RakNetManager.currentTime);
            Assert.Equal((slot.SkillId, slot.IsInCombo(Room.NowMs)), (slot.SkillId, skill.IsDuringCombo));
            if (!skill.IsDuringCombo)
                Assert.InRange(shownMs - Math.Max(slot.FullAtMs - Room.NowMs, 0), -ToleranceMs, ToleranceMs);
        }
        Assert.InRange(Vector2.Distance(Utils.ToVec2(WholeGame.Hero.agent!.Position), me.Position), 0, 2);
    }
}
