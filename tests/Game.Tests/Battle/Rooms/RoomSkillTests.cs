using Vyr.Servers.Battle;
using static Vyr.Tests.RoomStage;

namespace Vyr.Tests;

/// <summary>Skills, guns and traits against a target in a room.</summary>
public sealed class RoomSkillTests
{
    private const int Atlas = 300100;

    /// <summary>
    /// The caster is hurt and stands 4 m from a Nova. What follows is told by its effect kinds: on the caster, on the target.
    /// </summary>
    private static readonly (int Skill, string OnCaster, string OnTarget, string Besides)[] Skills =
    [
        (500101, "", "Damage MoveSpeed", ""),
        (500102, "ShootSpeed MoveSpeed MagazineReload", "", ""),
        (500103, "", "", "dash"),
        (500201, "Shield", "", ""),
        (500202, "", "Damage Stun", ""),
        (500203, "", "Damage", "dash"),
        (500301, "", "Damage", ""),
        (500302, "Investigate", "", ""),
        (500303, "", "", "dash"),
        (500401, "MultiHeal", "", "object"),
        (500402, "Heal MoveSpeed", "", ""),
        (500403, "", "", "dash"),
        (500501, "Shield", "", "turret"),
        (500502, "", "AttractiveForce Damage MoveSpeed", ""),
        (500503, "", "", "dash"),
        (500601, "", "", "object"),
        (500602, "", "Damage", ""),
        (500603, "", "", "dash"),
        (500701, "", "MultiDamage MoveSpeed", "object"),
        (500702, "Investigate", "Damage Constraint", "object"),
        (500703, "", "", "dash"),
        (500801, "Invisible MoveSpeed Attack", "", ""),
        (500802, "", "Damage", ""),
        (500803, "", "", "dash"),
        (500901, "", "Damage", ""),
        (500902, "Shield", "", ""),
        (500903, "", "", "dash"),
        (520001, "", "ItemDamage", ""),
        (520002, "", "Blind", ""),
        (520003, "", "MultiDamage", ""),
    ];

    public static TheoryData<int> SkillIds => [.. Skills.Select(row => row.Skill)];

    [Fact]
    public void EveryHeroSkillOfTheContentHasALineAbove() => Assert.Empty(
        Rows.Heroes.Keys.SelectMany(hero => Rows.HeroSkills[hero]).Where(row => row.SkillPos > 0).Select(row => row.SkillId)
            .Except(Skills.Select(row => row.Skill)));

    [Theory, MemberData(nameof(SkillIds))]
    public void ASkillDoesWhatItsRowsSayAtEveryLevelAndLeavesNothingBehind(int skillId)
    {
        var (_, onCaster, onTarget, besides) = Skills.Single(row => row.Skill == skillId);
        var hero = Rows.Heroes.Keys.FirstOrDefault(id => Rows.HeroSkills[id].Any(row => row.SkillId == skillId), Nova);
        foreach (var level in (int[])[1, 2, 3])
        {
            var stage = Duel([hero, Nova]);
            var caster = stage[0];
            var target = stage[1];
            var skill = Rows.Skill(skillId, level);
            var grenade = Rows.Items.Values.FirstOrDefault(item => item.SkillRelated == skillId);
            if (grenade != null)
                stage.Room.Supplies.Give(caster, grenade.Id, 1);
            caster.Body.Skills.Concat(caster.Grenades).Single(slot => slot.SkillId == skillId).Row = skill;
            stage.Place(1, 1, 0);
            caster.Body.Health = caster.Body.MaxHealth / 2;
            caster.LastHurtMs = int.MaxValue / 2; // no regeneration
            var before = (Describe(caster), Describe(target));

            var isForFriends = skill.TargetCamp == (int)E_SkillTargetCamp.Friend && skill.IsAimedAtPoint;
            stage.Cast(0, skillId, isForFriends ? caster.Position : target.Position);
            stage.Run(besides == "turret" ? 0.5 : 2);
            stage.Place(1, 25, 0);
            stage.Run(28);

            Assert.Equal([3, 4, 5], stage.Heard<OutDoActionProcess>(1).Select(phase => (int)phase.process));
            Assert.Equal((onCaster, onTarget), (KindsOn(stage, caster), KindsOn(stage, target)));
            Assert.Equal(besides == "object", stage.Heard<OutPutTrigger>(1).Count == 1);
            Assert.Equal(besides == "turret", stage.Heard<OutSummonNewNPC>(1).Count == 1);
            Assert.Equal(besides == "dash" ? skill.TargetRange : 0, caster.Position.X + 3, 0.01f);
            foreach (var hit in stage.Heard<OutEffected>(1).Where(hit => Rows.Effect((int)hit.effectId, level).IsDamage))
            {
                var power = grenade == null ? 1 + Rows.Heroes[hero].Inte / 100 : 1;
                Assert.Equal(Rows.Effect((int)hit.effectId, level).EffectBase * power / 1.18f, hit.effects[1], 0.51f);
            }

            var ended = stage.Heard<OutBuffDeActive>(1).Select(end => end.id);
            Assert.Equal(stage.Heard<OutBuffActive>(1).Select(buff => buff.id).Order(), ended.Order());
            Assert.Equal(before, (Describe(caster), Describe(target)));
        }

        static string Describe(Fighter fighter) => $"{fighter.Condition} {fighter.ForbiddenActions} {fighter.Shield} "
            + string.Join(' ', Enum.GetValues<E_CharacterParmID>().Select(id => fighter.Body[id])
                .Concat(Enum.GetValues<E_GunParamID>().Select(id => fighter.Body.Gun![id])));
    }

    [Theory]
    [InlineData(Nova, 5, 1), InlineData(Nova, 13, 0.62f), InlineData(Nova, 16, 0), InlineData(Vesper, 17, 0.5f), InlineData(Cog, 3, 1)]
    public void AShotLosesDamageWithDistanceAndAHastyScopeHalfOfIt(int hero, float distance, float share)
    {
        var stage = Duel([hero, Nova]);
        stage.Place(1, distance - 3, 0);
        stage.Send(0, new InDoShoot { angle = 360 });
        stage.Run(1);

        var gun = stage[0].Body.Gun!;
        var full = gun[E_GunParamID.Dam] / (1 + 30 * (1 - gun[E_GunParamID.ArmorPass] / 100) * 0.006f);
        Assert.Equal(share, stage.Heard<OutShooted>(1).Sum(hit => hit.dam / (hit.isCrit > 0 ? 1.5f : 1)) / full, 0.03f);
    }

    [Theory, InlineData(0, 1.1f, true), InlineData(0, 1.9f, false), InlineData(100, 1.9f, true), InlineData(900, 5.5f, false)]
    public void AShooterHitsWhereItSawItsTargetWithinLimits(int delayMs, float metresPast, bool hits)
    {
        var stage = Duel([Nova, Shade]);
        stage.Players[0].Link.DelayMs = delayMs;
        stage.Place(1, -1, -3);
        stage.Room.Movement.Walk(stage[1], 90);
        stage.Until(() => stage[1].Position.Y > metresPast);
        stage.Room.Guns.Shoot(stage[0], 360);
        stage.Run(0.5);

        Assert.Equal(hits, stage.Heard<OutShooted>(1).Count > 0);
    }

    [Fact]
    public void AShieldTakesTheDamageFirstAndAWallAllOfIt()
    {
        var stage = Duel([Rook, Nova]);
        stage.Cast(0, 500201, new(3, 0));
        stage.Cast(1, 500101, new(-3, 0));
        stage.Run(1);
        Assert.Equal(stage[0].Body.MaxHealth, stage[0].Body.Health);
        Assert.Equal(Rows.Effect(700211, 1).EffectBase - stage[0].Shield, Assert.Single(stage.Heard<OutShieldReduceDam>(1)).dam);

        stage.Place(0, -1.5f, 15);
        stage.Place(1, 1.5f, 15);
        stage.Cast(1, 520001, new(-1.5f, 15));
        stage.Run(1);
        stage.Send(1, new InDoShoot { angle = 180 });
        stage.Run(1);
        Assert.Single(stage.Heard<OutShieldReduceDam>(1));
    }

    [Theory, InlineData(1, true), InlineData(3, false)]
    public void ACombosSecondStepMustFollowInTime(double waitSeconds, bool follows)
    {
        var stage = Duel([Shade, Nova]);
        stage.Place(1, 0, 0);
        foreach (var step in (byte[])[1, 2, 2, 1])
        {
            var request = new InCastSkillActionCombo { skillId = 500802, comboIndex = step, targets = [] };
            request.args.AddRange([360, 0, 0, 0]);
            stage.Send(0, request);
            stage.Run(step == 1 ? waitSeconds : 1);
        }

        Assert.Equal(follows ? [500802u, 500805] : [500802u], stage.Heard<OutCastSkillAction>(1).Select(cast => cast.skillId));
    }

    [Fact]
    public void ACasterWhoDiesInTheStartUpCancelsAndKeepsTheSkill()
    {
        var stage = Duel([Nova, Nova]);
        stage.Cast(0, 500101, new(3, 0));
        stage.Kill(0);
        stage.Run(1);

        Assert.Equal((byte)E_SkillActionPhase.Cancel, Assert.Single(stage.Heard<OutDoActionProcess>(1)).process);
        Assert.Empty(stage.Heard<OutEffected>(1));
        Assert.True(stage[0].Body.Skills[0].IsReady(stage.Room.NowMs));
    }

    [Fact]
    public void AMechaIsForItsOwnCampDressesLikeItsCallerAndItsDriverOutlivesIt()
    {
        var stage = Duel([Juno, Nova], amend: order => order with { Seats = [order.Seats[0] with { SkinId = 3000052 }, order.Seats[1]] });
        stage.Cast(0, 500601, new(0, 0));
        stage.Run(2);
        var mechaId = Assert.Single(stage.Heard<OutPutTrigger>(1)).trigger.id;
        stage[0].Body.Health = 123;
        stage[0].LastHurtMs = stage.Room.NowMs;

        stage.Send(1, new InDriveMecha { triggerId = mechaId });
        stage.Send(0, new InDriveMecha { triggerId = mechaId });
        stage.Send(0, new InDiscardMecha());
        Assert.Equal([Atlas, Nova], stage.Room.Fighters.Select(fighter => fighter.Body.RowId));
        Assert.Equal(3001002, stage[0].Body.SkinId);

        stage.Room.Combat.Shoot(stage[1], stage[1].Body.Gun!, stage[0], damage: 9999, isCrit: false);
        stage.Tick();
        Assert.Equal(123u, Assert.Single(stage.Heard<OutDiscardMecha>(1)).heroInfo.hp);
        Assert.Empty(stage.Heard<OutPlayerDie>(1));
        Assert.Equal(400604u, Assert.Single(stage.Heard<OutTriggerTalent>(1)).talentId);
    }

    [Fact]
    public void ADrumSetsOffItsNeighbourAndTheShooterGetsTheKill()
    {
        var stage = Duel([Vesper, Nova]);
        stage.Place(0, -10, 0);
        stage.Place(1, 4, 2.5f);
        stage.Room.Triggers.Drop(850000, new(0, 0));
        stage.Room.Triggers.Drop(850000, new(3, 0));
        stage[1].Body.Health = 200;

        stage.Send(0, new InDoShoot { angle = 360 });
        stage.Run(0.3);

        Assert.Equal(2, stage.Heard<OutTriggerDestory>(1).Count);
        var death = Assert.Single(stage.Heard<OutPlayerDie>(1));
        Assert.Equal((stage[0].Id, (byte)SERVER_OBJECT_TYPE.Trigger), (death.ownerId, death.itemType));
    }

    [Fact]
    public void GrowthReturnsAfterDeathAndARebirthWorksOnceALife()
    {
        var stage = Duel([Lumen, Nova], FreeForAll);
        var lumen = stage[0];
        stage.Room.Triggers.Drop(860001, lumen.Position, exp: Rows.BattleLevels[10].Exp);
        stage.Run(0.1);
        stage.Send(0, new InChoiceGrowAltTalent { expLv = 10, talentIndex = 2 });
        stage.Send(0, new InChoiceGrowAltTalent { expLv = 10, talentIndex = 1 });
        Assert.Empty(stage.Log);
        var grown = (lumen.Body.MaxHealth, lumen.Body.SkillLevel, lumen.Buffs.Count);
        Assert.Equal((true, 2), (grown.MaxHealth > Rows.Heroes[Lumen].Hp, grown.SkillLevel));
        void Overkill() => stage.Room.Combat.Shoot(stage[1], stage[1].Body.Gun!, lumen, damage: 9999, isCrit: false);

        Overkill();
        stage.Until(() => lumen.IsAlive);
        Assert.Equal(0.4f, Assert.Single(stage.Heard<OutRebornInfo>(1)).hp / (float)grown.MaxHealth, 0.01f);
        Assert.Empty(stage.Heard<OutPlayerDie>(1));

        Overkill();
        stage.Until(() => lumen.IsAlive && !lumen.Is(Condition.Invincible));
        Assert.Single(stage.Heard<OutPlayerDie>(1));
        Assert.Equal(grown, (lumen.Body.Health, lumen.Body.SkillLevel, lumen.Buffs.Count));
    }

    /// <summary>However many skills are cast meanwhile.</summary>
    [Theory, InlineData(0, 0, 1), InlineData(0, 5, 0.88f), InlineData(3, 0, 0.4f)]
    public void ACooldownIsShorterByWhatItsTalentOrTheBrawlSays(int brawl, int talentLevel, float share)
    {
        const int CoolHead = 400502, Turret = 500501, Magnet = 500502;
        var stage = Duel([Cog, Nova], amend: order => order with
        {
            BrawlId = brawl,
            Seats = [order.Seats[0] with { Talents = new Dictionary<int, int> { [CoolHead] = talentLevel } }, order.Seats[1]],
        });
        var turret = stage[0].Body.Skills.Single(slot => slot.SkillId == Turret);
        stage.Cast(0, Turret, new(0, 0));
        stage.Until(() => !turret.IsReady(stage.Room.NowMs));
        var sinceMs = stage.Room.NowMs;
        stage.Run(1);
        stage.Cast(0, Magnet, new(3, 0));
        stage.Until(() => turret.IsReady(stage.Room.NowMs));
        Assert.Equal(turret.Row.CdTime * share, stage.Room.NowMs - sinceMs, 250f);
    }

    private static string KindsOn(RoomStage stage, Fighter fighter) => string.Join(' ', stage.Players[1].Heard
        .Select(message => message switch
        {
            OutEffected effect when effect.unitId == fighter.Id && effect.sourceId != Rows.Settings.RegenTalent => effect.effectId,
            OutBuffActive buff when buff.unitId == fighter.Id => buff.effectId,
            _ => 0u,
        })
        .Where(id => id > 0).Select(id => Rows.Effect((int)id, 1).Kind).Distinct());
}
