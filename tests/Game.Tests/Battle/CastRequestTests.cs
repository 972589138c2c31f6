using static Vyr.Battle.SkillTargetType;

namespace Vyr.Tests;

public sealed class CastRequestTests : BattleWorld
{
    private static SkillActionData Aimed(SkillTargetType type, Vector3 direction, Action<SkillVo>? change = null)
    {
        var hero = Hero();
        hero.position = new(10, 2, 5);
        var skill = Skill(990201, row =>
        {
            row.Arng = (int)type;
            row.TargetRange = 6;
            change?.Invoke(row);
        });
        skill.Owner = hero;
        return skill.NewCast(direction);
    }

    private static InCastSkillAction Request(SkillActionData cast) => cast.SkillOwner!.CreateInCast(cast)!;

    /// <summary>A caster at (10, 5) with a range of 6. Directions count from +x and are never 0; those of points count from +z.</summary>
    [Theory]
    [InlineData(Target_ProjectileDir, 1, 0, "360 0 0 0")]
    [InlineData(Target_Sector, 0, 1, "90 0 0 0")]
    [InlineData(Target_SLine, 0, -1, "270 0 0 0")]
    [InlineData(Target_Pos, 0, 1, "360 10 11 0")]
    [InlineData(Target_Area, -0.5f, 0, "90 7 5 0")]
    [InlineData(Target_CrossSector, 1, 0, "270 16 5 0")]
    [InlineData(Target_ProjectilePos, 1, 0, "0 16 5 0")]
    [InlineData(Target_None, 1, 0, "0 0 0 0")]
    public void ARequestCarriesWhatItsTargetTypeNeeds(SkillTargetType type, float x, float z, string args) =>
        Assert.Equal(args, string.Join(' ', Request(Aimed(type, new(x, 0, z))).args));

    [Fact]
    public void ADashSendsItsDirectionAndItsStart()
    {
        Effect(SkillEffectType.Displacement, 5, id: 990202);
        Assert.Equal([180, 10, 5, 0], Request(Aimed(Target_None, -Mathx.Right, row => row.Var1Effect = 990202)).args);
    }

    [Fact]
    public void AScriptMayChooseWhereTheNextCastEnds_OrTheOneThatHasBegun()
    {
        var cast = Aimed(Target_Area, Mathx.Forward);
        var skill = cast.SkillOwner!;
        skill.DestPos = new(4, 0, 8);
        Assert.Equal([4, 8], Request(skill.NewCast()).args[1..3]);
        skill.Cast();
        Assert.Equal([10, 11], Request(cast = skill.NewCast(Mathx.Forward)).args[1..3]);
        skill.DestPos = new(5, 0, 9);
        Assert.Equal(new(5, 0, 9), cast.DestPos);
    }

    [Fact]
    public void ASingleTargetIsNamedByItsUnitId()
    {
        var cast = Aimed(Target_Single, Mathx.Forward);
        Assert.Empty(Request(cast).targets);
        var enemy = Hero(Juno);
        enemy.unitId = 42;
        cast.targets = [enemy];
        var target = Assert.Single(Request(cast).targets);
        Assert.Equal((42u, (ushort)255), (target.unitId, target.unitType));
    }

    [Fact]
    public void AComboStepGoesUnderTheFirstStepsId()
    {
        Skill(990204, row => (row.GroupId, row.GroupStep) = (9902, 2));
        var first = Skill(990203, row => (row.GroupId, row.GroupStep) = (9902, 1));
        first.Owner = Hero();
        var request = first.ComboSkills[0].CreateComboSkill(first.ComboSkills[0].NewCast())!;
        Assert.Equal((990203u, (byte)2), (request.skillId, request.comboIndex));
    }

    [Fact]
    [Logs("Cast of skill 990201 has only 1 arguments")]
    public void TheServersYawOfZeroAndShortArgumentsKeepTheDirection()
    {
        var cast = Aimed(Target_Area, default);
        foreach (var args in (List<float>[])[[90, 4, 7, 0], [0, 4, 8, 0], [180]])
            cast.SkillOwner!.DecodeServerData(cast, args);
        Assert.True(Vector3.Distance(Mathx.Forward, cast.StartDir) < 1e-5f);
        Assert.Equal(new(4, 0, 8), cast.DestPos);
        Assert.Contains("only 1 arguments", Assert.Single(Logged));
    }
}
