namespace Vyr.Tests;

public class MathTests
{
    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{actual} is not {expected}");

    [Fact]
    public void DirectionsTurnClockwiseSeenFromAbove()
    {
        Near(Vector3.UnitX, MathLib.RotateVector(Vector3.UnitZ, 90));
        Assert.Equal(90, Utils.AngleAroundAxis(new(0, 5, 1), new(1, -3, 0), Vector3.UnitY), 3);
        Assert.Equal(270, Utils.AngleAroundAxisRange360(Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY));
    }

    [Fact]
    public void AnglesOfAFullTurnAreWholeDegrees()
    {
        Assert.All(Enumerable.Range(1, 360), angle => Assert.Equal(angle, AngleAfter(angle)));
        Assert.Equal(45, AngleAfter(45.9f));

        static float AngleAfter(float turn) =>
            Utils.AngleAroundAxisRange360(Vector3.UnitZ, MathLib.RotateVector(Vector3.UnitZ, turn), Vector3.UnitY);
    }

    [Fact]
    public void RandomDirectionsStayInTheirCone()
    {
        const float Cone = 20, Rounding = 0.1f;
        for (var i = 0; i < 100; i++)
            Assert.InRange(Mathx.Angle(Vector3.UnitY, MathLib.RandomVectorInsideCone(Vector3.UnitY, Cone)), 0, Cone + Rounding);
    }

    [Fact]
    public void ACurveNeedsThreePoints()
    {
        Vector3[] points = [Vector3.Zero, new(1, 2, 0), new(2, 0, 0)];
        Near(new(1, 1, 0), MathLib.QuadraticBezierCurves(0.5f, points));
        Near(Vector3.Zero, MathLib.QuadraticBezierCurves(0.5f, points[..2]));
    }

    [Fact]
    public void AThrowFallsWithGravity() =>
        Near(new(10, 0.2f, 0), MathLib.ComputeParabolaEnd(Vector3.Zero, new(10, 10, 0), MathLib.Gravity, 1));

    [Fact]
    public void PointsLieInsidePolygons()
    {
        Vector2[] square = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];
        Assert.True(Utils.PointInPolygon(square, new(0.5f, 0.5f)));
        Assert.False(Utils.PointInPolygon(square, new(1.5f, 0.5f)));
        Assert.False(Utils.PointInPolygon([], default));
    }

    [Theory]
    [InlineData(exEase.Type.QuadOutIn, 0.25f, 0.375f)]
    [InlineData(exEase.Type.QuadOutIn, 0.75f, 0.625f)]
    [InlineData(exEase.Type.BounceOut, 0.3f, 0.68085f)]
    [InlineData(exEase.Type.BounceOut, 0.3637f, 0.5002f)]
    [InlineData(exEase.Type.BackInOut, 0.25f, -0.13125f)]
    [InlineData(exEase.Type.Smooth, 0.5f, 0.5f)]
    public void EasingFollowsItsFormula(exEase.Type type, float t, float expected) =>
        Assert.Equal(expected, exEase.GetEaseFunc(type)(t), 3);

    [Fact]
    public void EveryEasingRunsFromZeroToOne()
    {
        foreach (var type in Enum.GetValues<exEase.Type>())
        {
            var ease = exEase.GetEaseFunc(type);
            Assert.True(MathF.Abs(ease(0)) < 0.02f && MathF.Abs(ease(1) - 1) < 0.02f, $"{type}: {ease(0)} to {ease(1)}");
        }
    }

    [Theory]
    [InlineData(WrapMode.Once, 2)]
    [InlineData(WrapMode.Loop, 0.5f)]
    [InlineData(WrapMode.PingPong, 1.5f)]
    public void TimesWrap(WrapMode mode, float expected) => Assert.Equal(expected, exMath.Wrap(-2.5f, 2, mode));

    [Theory]
    [InlineData(7, WrapMode.Loop, 3)]
    [InlineData(7, WrapMode.PingPong, 1)]
    [InlineData(4, WrapMode.PingPong, 2)]
    public void IndicesWrap(int index, WrapMode mode, int expected) => Assert.Equal(expected, exMath.Wrap(index, 3, mode));

    [Fact]
    public void ARectangleIsPushedBackInside() =>
        Assert.Equal(new Vector2(-1, 2), exGeometryUtility.GetConstrainOffset(new(0, 0, 10, 10), new(6, -2, 5, 5)));

    [Fact]
    public void AMoverKeepsItsSpeedAlongThePath()
    {
        using var world = new World();
        var mover = MoverAroundASquare();

        World.Run(50);
        Assert.InRange(Vector3.Distance(Vector3.Zero, mover.Object.Position), 4.7f, 5.1f);
        Assert.Equal(0, mover.pt);

        World.Run(60);
        Assert.Equal(1, mover.pt);
        Assert.InRange(mover.Object.Forward.X, 0.99f, 1.01f);
    }

    [Fact]
    public void AMoverAllocatesNothing()
    {
        using var world = new World();
        var mover = MoverAroundASquare();
        World.Run(1);

        var before = GC.GetAllocatedBytesForCurrentThread();
        mover.Plot(0.5f);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void ATimedCurveEndsAtOne()
    {
        using var world = new World();
        var curve = new exTimebasedCurve();
        curve.Start(duration: 0.25f);
        List<float> values = [];
        for (var i = 0; i < 4; i++)
        {
            World.Run(1);
            values.Add(MathF.Round(curve.Step(), 3));
        }

        Assert.Equal([0.4f, 0.8f, 1, 1], values);
        Assert.True(curve.IsTimeUp());
        Assert.False(curve.IsPlaying());
    }

    [Fact]
    public void AFrameTimerEndsOnce()
    {
        var timer = new exFrameTimer();
        var ends = 0;
        timer.onTimesUp += () => ends++;
        timer.Start(3);

        List<int> endsByFrame = [];
        for (var i = 0; i < 5; i++)
        {
            timer.Tick();
            endsByFrame.Add(ends);
        }

        Assert.Equal([0, 0, 0, 1, 1], endsByFrame);
    }

    /// <summary>Three sides of ten metres each.</summary>
    private static BezierMover MoverAroundASquare()
    {
        var mover = new SceneObject("beam").Add<BezierMover>();
        mover.tangentLengths = 0.15f;
        Vector3[] corners = [new(0, 0, 0), new(0, 0, 10), new(10, 0, 10), new(10, 0, 0)];
        mover.points = [.. corners.Select(corner => new SceneObject { Position = corner })];
        return mover;
    }
}
