namespace Showcase.Scenes;

/// <summary>A battle map as a battle loads it, with the battle's camera following one fighter.</summary>
internal static class Arena
{
    public const string OldHarbour = "Level_813001", DryDock = "Level_813002", LanternHill = "Level_813004", BreakersBeach = "Level_813005";

    /// <summary>Gives the followed fighter.</summary>
    public static SceneObject Open(string map, Vector3 start)
    {
        AtOnce.Run(LevelLoader.Open(map)!.Build());
        var fighter = Fighters.Add(0, false, start, 90, Fighters.Battle(0)).Object;
        Fighters.Camp(fighter, Color.Hex("57BEFF"));
        GameCamera.Instance!.Object.Position = start;
        GameCamera.Instance.targetPlayer = fighter;
        return fighter;
    }

    /// <summary>Waits until the shadow manager has started and made its choice.</summary>
    public static void SwitchShadowMapOff() =>
        SceneShadowManager.Instance!.CallLater(0, () => Scene.First<FullscreenShadowCamera>()!.Cast(false));

    /// <summary>The fighter runs along these corners, round and round.</summary>
    public static void Tour(string map, params Vector2[] way) => Open(map, new(way[0].X, 0, way[0].Y)).Add<Walk>().Way = way;

    private sealed class Walk : Component
    {
        private const float Speed = 5;

        public Vector2[] Way = [];

        private int next;

        protected override void WhenStarted()
        {
            Get<Animator>()!.SetInt("action_move", 1);
            Get<Animator>()!.SetFloat("move_speed", Speed);
        }

        protected override void EachFrame()
        {
            var goal = new Vector3(Way[next].X, 0, Way[next].Y);
            if (Object.Position == goal)
            {
                next = (next + 1) % Way.Length;
                return;
            }
            Object.Rotation = Mathx.RotateTowards(Object.Rotation, Mathx.LookRotation(goal - Object.Position), 720 * Clock.FrameTime);
            Object.Position = Mathx.MoveTowards(Object.Position, goal, Speed * Clock.FrameTime);
        }
    }
}

public sealed class OldHarbour : IShowcaseScene
{
    public string About => "the first arena through the battle's camera, lane by lane";

    public void Open() => Arena.Tour(
        Arena.OldHarbour,
        new(-27, 0), new(-9, 0), new(-3, 3), new(3, 3), new(9, 0), new(27, 0), new(28, 10), new(16, 12), new(10, 16), new(4, 16),
        new(3, 13), new(-7, 14.5f), new(-20, 14.5f), new(-20, -13), new(-10, -16), new(-4, -16), new(-3, -13), new(7, -14.5f),
        new(20, -14.5f), new(20, 0), new(9, 0), new(3, -3), new(-3, -3), new(-9, 0));
}

public sealed class DryDock : IShowcaseScene
{
    public string About => "the boss's arena through the battle's camera";

    public void Open() => Arena.Tour(
        Arena.DryDock,
        new(-18, 0), new(10, 0), new(15, 12), new(-5, 13), new(-6, 8),
        new(-16, 8), new(-16, -8), new(-6, -8), new(-5, -12), new(15, -12));
}

public sealed class LanternHill : IShowcaseScene
{
    public string About => "the village above the harbour through the battle's camera, from ring to ring";

    public void Open() => Arena.Tour(
        Arena.LanternHill,
        new(-26, 0), new(-19, 0), new(-15, -6), new(-7, -7), new(0, -7), new(7, -7), new(8, 0), new(7, 7), new(0, 7), new(-7, 7),
        new(-8, 16), new(0, 16), new(12, 14), new(19, 12), new(19, -8), new(18, -15), new(8, -16), new(0, -16), new(-12, -16),
        new(-19, -12));
}

public sealed class BreakersBeach : IShowcaseScene
{
    public string About => "the beach of broken ships through the battle's camera, around the ring and through the middle";

    public void Open() => Arena.Tour(
        Arena.BreakersBeach,
        new(-25, 0), new(-14, 0), new(-3, 3), new(3, 3), new(14, 0), new(24, 0), new(24, 16), new(12, 18), new(3, 14), new(-8, 15),
        new(-20, 17), new(-18, 8.5f), new(-9, 8.5f), new(9, 8.5f), new(18, 0), new(18, -8.5f), new(0, -8.5f), new(-8, -14), new(-24, -16),
        new(-14, -18), new(8, -15), new(24, -10), new(14, -2), new(-3, -3));
}
