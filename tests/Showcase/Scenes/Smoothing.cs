namespace Showcase.Scenes;

/// <summary>
/// A runner reports its state twenty times a second, late and unevenly. Each way of smoothing follows it on a lane of its own.
/// </summary>
public sealed class Smoothing : IShowcaseScene
{
    public string About => "raw, interpolated and extrapolated snapshots, and character controllers that follow them up to a wall";

    public void Open()
    {
        DrillYard.Open();
        Marker("Raw", -8, "FFB826", SmoothTransform.EProxySimulationType.RawData).extrapolationLimit = 0;
        Marker("Interpolated", -6, "6EE28C", SmoothTransform.EProxySimulationType.PrefferInterpolation).interpolationBackTime = 100;
        Marker("Extrapolated", -4, "57BEFF", SmoothTransform.EProxySimulationType.RawData);

        var fighter = DrillYard.Remote(SkinCfgMgr.instance[3000011]!, DrillYard.Ours, new(0, 0, -2)).model!;
        fighter.Add<SmoothTransform>();
        fighter.Add<StrictCharacterProxy>().Activate();
        fighter.Add<SnapshotFeed>().Lane = -2;

        var local = DrillYard.Remote(SkinCfgMgr.instance[3000021]!, DrillYard.Ours, new(0, 0, 2)).model!;
        local.Add<SmoothTransform>();
        local.Add<StrictCharacterOwner>().Activate();
        local.Add<SnapshotFeed>().Lane = 2;
        DrillYard.Solid("Wall", new(-5, 0, 0), new(0.6f, 2, 6), "3F8F93");
    }

    private static SmoothTransform Marker(string name, float lane, string color, SmoothTransform.EProxySimulationType type)
    {
        var marker = new SceneObject(name);
        Blocks.Add("Block", default, new(0.8f), Color.Hex(color), parent: marker);
        var smooth = marker.Add<SmoothTransform>();
        smooth.SimulationType = type;
        marker.Add<SnapshotFeed>().Lane = lane;
        return smooth;
    }
}

/// <summary>Stands in for the network, and applies the smoothed pose where no proxy does.</summary>
public sealed class SnapshotFeed : Component
{
    private const float Reach = 8;

    public float Lane;

    private float nextReport;

    protected override void EachFrame()
    {
        var smooth = Get<SmoothTransform>()!;
        if (Clock.RealTime >= nextReport)
        {
            nextReport = Clock.RealTime + Rand.Range(0.03f, 0.09f);
            var velocity = new Vector3(MathF.Cos(Clock.RealTime) * Reach, 0, 0);
            smooth.AddState(SmoothTransform.TimeNow(), new(MathF.Sin(Clock.RealTime) * Reach, 0, Lane), velocity,
                Mathx.LookRotation(velocity));
        }
        if (Get<StrictCharacterProxy>() != null || !smooth.UpdateCustom())
            return;
        if (Get<StrictCharacterOwner>() is not { } owner)
            Object.SetPose(smooth.Position, smooth.Rotation);
        else
            owner.SetTransform(smooth.Position, smooth.Rotation, smooth.Velocity, testCollisions: true);
    }
}
