namespace Vyr.Tests;

/// <summary>What the aim indicators work out, among real fighters. The local hero stands at the origin and aims along +z.</summary>
public sealed class IndicatorTests : FighterStage
{
    private WeaponBase Gun => Local.AgentHumanCtrl!.WeaponComponent!.RightHandWeapon!;

    private IndicatorSetting Aim(float share = 1, float angle = 0) => new()
    {
        agent = Local.agent!,
        direction = Mathx.Forward * share,
        targetRange = 8,
        targetAngle = angle,
        projectWidth = 2,
        hook = CHARACTER_HOOK_TRANSFORM.RightHand,
    };

    [Theory]
    [InlineData(0, 0.9f, 5, true)]
    [InlineData(0, 1.1f, 5, false)]
    [InlineData(0, 0, -2, false)]
    [InlineData(60, 2.7f, 5, true)]
    [InlineData(60, 3.1f, 5, false)]
    [InlineData(60, 0, 8.2f, false)]
    public void ASkillReachesItsStripOrItsSector(float angle, float x, float z, bool isReached)
    {
        var indicator = Asset.Instantiate<SkillIndicator>(angle > 0 ? "Effects/IndicatorSkillSector" : "Effects/IndicatorSkillDirection")!;
        indicator.Init(Aim(angle: angle));
        indicator.Detect();
        Assert.Equal(isReached, indicator.CheckInIndicatorRange(Remote(new(x, 0, z)).agent!));
    }

    [Fact]
    public void AThrowLandsAtTheAimedShareOfItsRangeThroughFriendsButNotThroughWalls()
    {
        var path = new SceneObject().Add<Parabola>();
        path.Spawn(Aim(0.75f));
        var hand = Local.agent!.hookTransformDic[CHARACTER_HOOK_TRANSFORM.RightHand]!.Position;
        Remote(new(hand.X, 0, 5), camp: 1);
        Assert.InRange(Vector3.Distance(path.Detect(), new(hand.X, 0, hand.Z + 6)), 0, 0.15f);
        Wall(new(0, 2, 4.5f), new(6, 4, 1));
        Assert.Equal(4, path.Detect().Z, 0.01f);
    }

    [Fact]
    public void AGivenThrowIgnoresWallsAndAnArrowLengthensIt()
    {
        var path = new SceneObject().Add<Parabola>();
        path.Spawn(Aim());
        var hand = Local.agent!.hookTransformDic[CHARACTER_HOOK_TRANSFORM.RightHand]!.Position;
        Assert.Equal(hand, path.Detect(Mathx.Forward, speed: 10, flyTime: 0.1f));

        Wall(new(0, 2, 2.5f), new(6, 4, 1));
        var end = path.Detect(Mathx.Forward, speed: 10, flyTime: 0.55f);
        Assert.Equal(hand.Z + 10 * MathF.Cos(MathF.PI / 6) * 0.5f, end.Z, 0.01f);

        var length = 5f;
        path.InsertArrow(Mathx.Forward, end, ref length);
        path.BuildMesh(length);
        Assert.Equal(5.8f, length, 0.001f);
        Assert.Equal(end.Z + 0.8f, path.Get<MeshRenderer>()!.Mesh!.Bounds.Max.Z, 0.01f);
    }

    [Fact]
    public void TheSectorGuideLocksTheEnemyNearestInAngleWhoCanBeHit()
    {
        var guide = new SceneObject();
        guide.SetActive(false);
        var sector = guide.Add<SightguidSector>();
        sector.Init(Gun);
        Run(0.1);
        Vector3 Along(float degrees, float metres) =>
            (Gun.ShootPos + MathLib.RotateVector(Gun.ShootDir with { Y = 0 }, degrees) * metres) with { Y = 0 };
        var nearest = Remote(Along(3, 11));
        var left = Remote(Along(-8, 6));
        var fighters = BattleDataMgr.instance!.mapCharacters;
        foreach (var fighter in (ServerCharacter[])[nearest, left, Remote(Along(25, 3)), Remote(Along(3, 5), camp: 1)])
            fighters[(uint)fighters.Count] = fighter;
        sector.WeakLock();
        Assert.Same(nearest.agent, sector.WeakLockEnemy);

        Wall(Along(3, 9) + Mathx.Up * 2, new(1, 4, 1));
        sector.WeakLock();
        Assert.Same(left.agent, sector.WeakLockEnemy);
        Assert.Equal(-8, sector.WeakLockAngle, 0.5f);
    }

    [Fact]
    public void AThrownWeaponsPathEndsInAnArrowOutOfTheWall()
    {
        Wall(new(0, 5, 6.5f), new(6, 10, 1));
        var indicator = new SceneObject { Position = Mathx.Up }.Add<IndicatorGrenade2>();
        indicator.sampleInterval = 0.01f;
        indicator.Init(Gun);
        indicator.Detect(Mathx.Forward);
        var ribbon = Scene.Find(nameof(IndicatorGrenade2))!.Get<MeshRenderer>()!.Mesh!;
        Assert.Equal(5.2f, ribbon.Positions[0].Z, 0.01f);
        Assert.Equal(ribbon.VertexCount - 1, ribbon.Triangles.ToArray().Max());
    }

    /// <summary>One section a quarter, or a half. A wrong index draws garbage without any error.</summary>
    [Theory]
    [InlineData("ring", 16, "2 1 0 2 3 1 6 5 4 6 7 5 10 9 8 10 11 9 14 13 12 14 15 13")]
    [InlineData("simple ring", 8, "2 1 0 2 3 1 4 3 2 4 5 3 6 5 4 6 7 5 0 7 6 0 1 7")]
    [InlineData("disc", 9, "8 0 1 8 2 3 8 4 5 8 6 7")]
    [InlineData("fan", 5, "0 1 4 2 3 4")]
    [InlineData("arc", 8, "2 1 0 2 3 1 6 5 4 6 7 5")]
    public void ShapesJoinTheirVerticesWithoutCrossingASeam(string shape, int vertices, string triangles)
    {
        var holder = new SceneObject();
        var renderer = shape switch
        {
            "disc" => FXRendererUtil.CreateUnlitDiscMesh(holder, null, 1, 1, out _, false),
            "fan" => FXRendererUtil.CreateUnlitFanMesh(holder, null, 1, 1, out _, false),
            "arc" => FXRendererUtil.CreateUnlitArcMesh(holder, null, 1, 1, 0.5f, out _, false),
            _ => FXRendererUtil.CreateUnlitTorusMesh(holder, null, 1, 1, 0.5f, out _, shape == "simple ring"),
        };
        Assert.Equal((vertices, triangles), (renderer.Mesh!.VertexCount, string.Join(' ', renderer.Mesh.Triangles.ToArray())));
    }
}
