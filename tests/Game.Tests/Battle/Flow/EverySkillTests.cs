using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>Skills as a player casts them: by keys, with the whole client, against a real room.</summary>
public sealed class EverySkillTests : IDisposable
{
    private const int Nova = 300000, Rook = 300001, Vesper = 300002, Lumen = 300003;
    private const int Cog = 300004, Juno = 300005, Thorn = 300006, Shade = 300007;

    /// <summary>For the stretches in which nothing is cast.</summary>
    private const double CoarseFrameSeconds = 0.1;

    // Open ground beside the fountain.
    private static readonly Vector2 Stand = new(2, 3.3f);
    private static readonly Vector2 Target = new(-0.7f, 3.3f);

    private readonly WholeGame game = new();
    private Fighter me = null!;
    private Fighter enemy = null!;

    public EverySkillTests() => game.LogIn();

    private Room Room => game.Room!;

    public void Dispose() => game.Dispose();

    /// <summary>Each key casts one skill of the hero; Juno then boards her mecha and casts its skills too.</summary>
    [Theory]
    [InlineData(Nova, "Q E Space G G G", "500101 500102 500103 520003 520001 520002")]
    [InlineData(Rook, "Q E Space", "500201 500202 500203")]
    [InlineData(Vesper, "Q E Space", "500301 500302 500303")]
    [InlineData(Lumen, "Q E Space", "500401 500402 500403")]
    [InlineData(Cog, "Q E Space", "500501 500502 500503")]
    [InlineData(Juno, "E Space Q F Q E Space X", "500602 500603 500601 500901 500902 500903")]
    [InlineData(Thorn, "Q E Space", "500701 500702 500703")]
    [InlineData(Shade, "Q E E Space", "500801 500802 500805 500803")]
    public void EverySkillIsCastAndLeavesNothingBehind(int hero, string keys, string skills)
    {
        Begin(hero);
        foreach (var grenade in (int[])[250002, 250003])
            Room.Supplies.Give(me, grenade, 1);
        var before = Snapshot();
        var hadBuffs = false;
        game.AfterFrame += () => hadBuffs |= WholeGame.Battle.buffCharacterDic.Count > 0;
        var casts = game.Record(BaseMessage.OutCastSkillActionSignal, cast => cast.skillId);
        var phases = game.Record(BaseMessage.OutDoActionProcessSignal, notice => (E_SkillActionPhase)notice.process);
        foreach (var key in keys.Split(' '))
        {
            TakePlaces(key == "F" ? Target : Stand);
            game.Play($"aim floor {Target.X} {Target.Y}\nhold {key} 0.2\nwait {(key == "F" ? 2 : 1.2)}");
        }
        Assert.Equal(skills, string.Join(' ', casts));
        Assert.Equal(casts.Count, phases.Count(phase => phase == E_SkillActionPhase.Finish));
        Assert.True(hadBuffs);

        // Out of the reach of zones, traps and the turret, until the longest buff has ended.
        Room.Movement.Place(enemy, new(27, 0));
        game.FrameSeconds = CoarseFrameSeconds;
        game.Run(12);
        Assert.Equal(before, Snapshot());
    }

    [Theory]
    [InlineData("dies", "hold E 0.2\nwait 0.1")]
    [InlineData("dies", "hold E\nwait 0.2")]
    [InlineData("boards a mecha", "hold E 0.2\nwait 0.1")]
    [InlineData("boards a mecha", "hold E\nwait 0.2")]
    public void ACasterWhoGoesInMidCastLeavesNoIndicatorOrMarkBehind(string fate, string steps)
    {
        Begin(Shade);
        game.Play($"aim floor {Target.X} {Target.Y}\nwait 0.1\n{steps}");
        var blades = WholeGame.Hero.GetSkillBySkillId(500802)!;
        if (blades.IsAiming)
            Assert.Equal((1, 1), (Shown<SkillIndicator>(), Shown<Crosshair>()));
        else
            Assert.Equal(E_SkillActionPhase.StartUp, blades.CurrentSkillPhase);

        if (fate == "dies")
            Room.Combat.Kill(me, null, SERVER_OBJECT_TYPE.Wall, 0); // a killer would wear a mark of his own
        else
            Room.Mechas.Board(me, Room.Triggers.Drop(890012, Stand).Id);
        game.Run(0.3);
        Assert.Equal((0, 0), (Shown<SkillIndicator>(), Shown<Crosshair>()));
        Assert.True(blades.CurrentSkillPhase is E_SkillActionPhase.Stop or E_SkillActionPhase.Cancel, $"{blades.CurrentSkillPhase}");
    }

    [Theory]
    [InlineData(500701, 0.1)]
    [InlineData(500701, 0.3)]
    [InlineData(500702, 0.25)]
    public void ARemoteCasterWhoLeavesInMidCastLeavesNothingBehind(int skill, double seconds)
    {
        Begin(Nova, enemyHero: Thorn);
        var shown = WholeGame.Battle.FindFighter(enemy.Id)!;
        var body = shown.model!;
        var before = Describe(me);
        var request = new InCastSkillAction { skillId = (uint)skill };
        request.args.AddRange(CastRules.Arguments(Target.DirectionTo(Stand), Stand));
        game.Others[0].Send(request);
        game.Run(seconds);
        Assert.Equal(skill, shown.CurrentActionSkill?.ConfigData?.SkillId);

        game.Others[0].Send(new InLogout());
        game.Run(0.3);
        Assert.Null(WholeGame.Battle.FindFighter(enemy.Id));
        // Bodies are pooled: the bot that takes the seat may be given this one.
        var isTakenOver = WholeGame.Battle.mapCharacters.Values.Any(other => other.model == body);
        Assert.Equal(isTakenOver, body.IsAlive() && body.ActiveSelf);

        game.AfterFrame += () => Room.Fighters[^1].Brain = null;
        game.FrameSeconds = CoarseFrameSeconds;
        game.Run(8);
        Assert.Equal(before, Describe(me));
        Assert.DoesNotContain(WholeGame.Battle.mapEntities.Values, thing => thing.Creator == shown);
    }

    [Fact]
    public void ThornHitsHarderOnceAShotHasHitARootedEnemy()
    {
        Begin(Thorn);
        var traits = game.Record(BaseMessage.OutTriggerTalentSignal, notice => notice.talentId);
        int Shoot()
        {
            enemy.Body.Health = enemy.Body.MaxHealth;
            game.Play($"aim {Target.X} {Target.Y}\nwait 0.1\nhold MouseLeft 0.15\nwait 0.65");
            return enemy.Body.MaxHealth - enemy.Body.Health;
        }
        var plain = Shoot();
        Assert.Empty(traits);

        game.Play($"aim floor {Target.X} {Target.Y}\nhold E 0.2");
        game.Until(() => enemy.Buffs.Count > 0, seconds: 3);
        game.Run(0.2);
        Shoot();
        Assert.Equal([400704u], traits);
        Assert.Single(WholeGame.Hero.buffList.Values, buff => buff.ConfigData!.EffectId == 702074);
        Assert.InRange(Shoot() / (float)plain, 1.1f, 1.14f);
    }

    /// <summary>Shots follow the muzzle, and a cast's clip outlasts the cast.</summary>
    [Fact]
    public void TheFirstShotAfterACastGoesWhereItIsAimed()
    {
        Begin(Thorn);
        var angles = game.Record(BaseMessage.OutShootSignal, shot => (int)shot.angle);
        game.Play($"aim -12 {Stand.Y}\nwait 0.2\nhold E 0.1\nwait 0.7\nhold MouseLeft 0.15\nwait 0.3");
        Assert.InRange(Assert.Single(angles), 176, 184);
    }

    [Fact]
    public void AHideZoneCoversAnEnemyUntilAFriendWalksInAndFreesHimWhenItGoes()
    {
        Begin(Nova);
        var zone = Room.Triggers.Drop(880010, Target - new Vector2(2.2f, 0));
        var shown = WholeGame.Battle.FindFighter(enemy.Id)!.agent!;
        game.Run(0.5);
        Assert.False(shown.IsVisible);
        TakePlaces(Target);
        Assert.True(shown.IsVisible);
        TakePlaces(Stand);
        game.Run(2);
        Assert.True(shown.IsVisible);
        game.Run(1.2);
        Assert.False(shown.IsVisible);
        Room.Triggers.Remove(zone);
        game.Run(0.3);
        Assert.True(shown is { IsVisible: true, HideCount: 0 });
    }

    private static int Shown<T>() where T : Component => Scene.All<T>().Count;

    /// <summary>What skills and buffs may change of a fighter, as the client has it.</summary>
    private static string Describe(Fighter fighter)
    {
        var shown = WholeGame.Battle.FindFighter(fighter.Id)!;
        var gun = Enum.GetValues<E_GunParamID>().Select(id => shown.GetGunInfo()![id]);
        var effects = shown.model!.GetAllInChildren<PoolableParticleRecycle>();
        return $"{shown.CHp} {shown.CDef} {shown.CSpd} {shown.Shield} {shown.MuteStates} {shown.IsInvisible} {shown.IsBlind} "
            + $"{shown.IsInvincible}, gun {string.Join(' ', gun)}, {shown.buffList.Count} buffs, {effects.Count} effects";
    }

    private string Snapshot() => $"{Describe(me)}\n{Describe(enemy)}\n{Shown<SkillIndicator>()} indicators";

    private void Begin(int hero, int enemyHero = 0)
    {
        game.FrameSeconds = CoarseFrameSeconds;
        game.StartBattle(hero: hero, people: 2, amend: order =>
        {
            var second = enemyHero == 0 ? order.Seats[1] : order.Seats[1] with { HeroId = enemyHero, SkinId = 0 };
            return order with { Seats = [order.Seats[0], second] };
        });
        me = Room.Fighters[0];
        enemy = Room.Fighters[1];
        // A bot would take over the silent player.
        game.AfterFrame += () => enemy.Brain = null;
        game.Until(() => me.Buffs.Count + enemy.Buffs.Count == 0);
        game.FrameSeconds = 0.02;
        TakePlaces(Stand);
        game.Run(1);
    }

    private void TakePlaces(Vector2 place)
    {
        Room.Movement.Place(me, place);
        WholeGame.Hero.agent!.Object.Position = Utils.toVec3(place);
        Room.Movement.Place(enemy, Target);
        enemy.Body.Health = enemy.Body.MaxHealth;
        game.Run(0.3);
    }
}
