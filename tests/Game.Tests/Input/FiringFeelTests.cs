using System.Reflection;
using Vyr.Desktop;
using Xunit.Abstractions;

namespace Vyr.Tests;

/// <summary>What a click does: how soon, how often and where to.</summary>
public sealed class FiringFeelTests(ITestOutputHelper output)
{
    [Theory]
    [InlineData(Desk.RailRifle, "running", 1f)]
    [InlineData(Desk.TwinPistols, "running", 0.5f)]
    [InlineData(Desk.Shotgun, "standing", 0f)]
    [InlineData(Desk.Shotgun, "setting off", 1f)]
    public void OneClickIsOneQuickShotAtTheCursor(int skin, string gait, float buttonSize)
    {
        using var desk = new Desk(skin);
        SystemSettings.instance.ButtonSizeVolume = buttonSize;
        SystemSettings.instance.WeakEnemyLockState = false;
        var spread = typeof(WeaponBase).GetField("dispersion", BindingFlags.Instance | BindingFlags.NonPublic)!;
        foreach (var gun in Desk.Hero.agent!.Object.GetAllInChildren<WeaponBase>())
            spread.SetValue(gun, 0f);
        List<string> misses = [];
        foreach (var (index, degrees) in ((int[])[10, 190, 100, 145, 325, 260]).Index())
        {
            var key = index % 2 == 0 ? Key.W : Key.S;
            if (gait == "running")
                InputFeed.Press(key);
            desk.Game.Run(0.3);
            var way = Desk.Direction(degrees);
            var turn = Mathx.Angle(Desk.Hero.agent.Forward, way);
            desk.Requests.Clear();
            if (gait == "setting off")
                InputFeed.Press(key);
            InputFeed.Press(Key.MouseLeft);
            InputFeed.Release(Key.MouseLeft);

            var delay = desk.MillisecondsUntil(() => desk.Shots > 0, () => Desk.PointAt(Desk.Position + BattleView.GunHeight + way * 6));
            InputFeed.Release(key);
            desk.Game.Run(Math.Max(Desk.Hero.CurrentFireSpeed, 0.4));

            var off = Math.Abs(Mathx.DeltaAngle(desk.Requests.OfType<InDoShoot>().First().angle, degrees));
            var line = $"after a turn of {turn:0}°: {desk.Shots} shots, the first after {delay:0} ms and {off:0}° off";
            output.WriteLine(line);
            if (desk.Shots != 1 || delay > (turn > 90 ? 150.1 : 120) || off > 3)
                misses.Add(line);
        }
        Assert.Empty(misses);
    }

    [Fact]
    public void TheFirstShotGoesToTheCursorAtAnyFrameRateAlsoForNewcomers()
    {
        using var desk = new Desk();
        List<string> misses = [];
        foreach (var isNewcomer in (bool[])[false, true])
        {
            foreach (var framesPerSecond in (int[])[60, 30, 15, 8])
            {
                CUIJoyStickPanel.instance!.rightJoystick.IsNewBieMode = isNewcomer;
                desk.Game.FrameSeconds = 1.0 / framesPerSecond;
                desk.Play(framesPerSecond % 2 == 0 ? "hold W 0.3" : "hold S 0.3");
                var way = Desk.OnScreen(1, 0);
                desk.Requests.Clear();
                InputFeed.Press(Key.MouseLeft);
                desk.MillisecondsUntil(() => desk.Shots > 0, () => Desk.PointAt(Desk.Position + BattleView.GunHeight + way * 6));
                InputFeed.Release(Key.MouseLeft);
                desk.Game.Run(0.5);

                var off = Mathx.Angle(Desk.Direction(desk.Requests.OfType<InDoShoot>().First().angle), way);
                if (off > 8)
                    misses.Add($"{off:0}° off at {framesPerSecond} frames a second, newcomer: {isNewcomer}");
            }
        }
        Assert.True(misses.Count == 0, string.Join('\n', misses));
    }

    [Theory]
    [InlineData(Desk.RailRifle, 0, -5, 60)]
    [InlineData(Desk.RailRifle, 8, 2, 20)]
    [InlineData(Desk.Sniper, -8, -3, 60)]
    public void ATargetUnderTheCrosshairStaysThereWhileTheViewPans(int skin, float right, float up, float leastPan)
    {
        using var desk = new Desk(skin);
        var camera = GameCamera.Instance!.MainCamera;
        var target = Desk.Position + BattleView.GunHeight + Desk.OnScreen(right, up) * new Vector2(right, up).Length();
        Desk.PointAt(target);
        var start = camera.WorldToScreen(target).AsVector2();
        var (panned, slipped) = (0f, 0f);

        void Measure()
        {
            var at = camera.WorldToScreen(target).AsVector2();
            panned = Math.Max(panned, Vector2.Distance(at, start));
            slipped = Math.Max(slipped, Vector2.Distance(at, Input.MousePosition));
        }
        InputFeed.Press(Key.MouseLeft);
        for (var frame = 0; frame < 120; frame++)
        {
            desk.Game.Frame();
            Measure();
        }
        InputFeed.Release(Key.MouseLeft);
        for (var frame = 0; frame < 120; frame++)
        {
            desk.Game.Frame();
            Measure();
        }

        output.WriteLine($"the view panned by {panned:0} pixels, the crosshair slipped by {slipped:0.0}");
        Assert.InRange(panned, leastPan, 400);
        // Each shot shakes the view a little.
        Assert.InRange(slipped, 0, 6);
    }

    [Fact]
    public void TheCrosshairWaitsWhileThePlayerIsInAnotherWindow()
    {
        using var desk = new Desk();
        var crosshair = Input.MousePosition;

        desk.Play("focus off\nwait 0.1\nmouse 100 700\nwait 0.1\nfocus on\nwait 0.1");

        Assert.InRange(Vector2.Distance(crosshair, Input.MousePosition), 0, 0.1f);
    }

    [Fact]
    public void TheCrosshairStaysOnTheScreenWhileTheHeroWalks()
    {
        using var desk = new Desk();
        var crosshair = Input.MousePosition;
        var start = Desk.Position;

        desk.Play("hold A 1");

        Assert.True(Vector3.Distance(start, Desk.Position) > 2);
        Assert.Equal(crosshair, Input.MousePosition);
    }

    [Theory]
    [InlineData(Desk.RailRifle)]
    [InlineData(Desk.Shotgun)]
    [InlineData(Desk.Sniper)]
    public void NoRhythmOfClicksOutshootsTheGun(int skin)
    {
        const double Seconds = 2.4;
        using var desk = new Desk(skin);
        var most = (int)(Seconds / Desk.Hero.CurrentFireSpeed) + 1;
        if (skin != Desk.Sniper)
        {
            desk.Play($"hold MouseLeft {Seconds}");
            Assert.InRange(desk.Shots, most - 1, most);
            most = desk.Shots;
        }
        foreach (var period in (double[])[1 / 30.0, 0.1, 0.2])
        {
            desk.Play("wait 1.7\npress R\nwait 3");
            desk.Requests.Clear();
            for (var end = Clock.PreciseRealTime + Seconds - period / 2; Clock.PreciseRealTime < end; desk.Game.Run(period))
            {
                InputFeed.Press(Key.MouseLeft);
                InputFeed.Release(Key.MouseLeft);
            }
            Assert.InRange(desk.Shots, 1, most);
        }
    }

    [Theory]
    [InlineData(Desk.Shotgun)]
    [InlineData(Desk.Sniper)]
    public void AClickStillFiresAtFiveFramesASecond(int skin)
    {
        using var desk = new Desk(skin);
        desk.Game.FrameSeconds = 0.2;

        desk.Play("press MouseLeft\nwait 2");

        Assert.Equal(1, desk.Shots);
    }

    [Fact]
    public void AHeldButtonFiresOnAfterTheAutomaticReload()
    {
        using var desk = new Desk(Desk.Shotgun);
        var magazine = (int)Desk.Hero.GetGunInfo()!.Magazine;

        desk.Play("hold MouseLeft");
        desk.Game.Until(() => Desk.Hero.IsReloading);
        Assert.Equal(magazine, desk.Shots);
        desk.Game.Until(() => desk.Shots > magazine, seconds: Desk.Hero.CurrentRSpd + 0.5);
    }

    [Fact]
    public void AScopeAimsWhileHeldAndFiresOnRelease()
    {
        using var desk = new Desk(Desk.Sniper);

        desk.Play("hold MouseLeft\nwait 1");
        Assert.True(Desk.Hero.IsAiming);
        Assert.Equal(0, desk.Shots);

        InputFeed.Release(Key.MouseLeft);
        Assert.InRange(desk.MillisecondsUntil(() => desk.Shots > 0), 0, 120);
    }

    [Theory, InlineData("press Q"), InlineData("press Space"), InlineData("wait 0.1")]
    public void EveryScopedShotCounts(string between)
    {
        using var desk = new Desk(Desk.Sniper);
        var gun = desk.Fighter.Body.Gun!;

        desk.Play($"hold MouseLeft 0.3\nwait 0.2\n{between}\nwait 0.3\nrepeat 8\nhold MouseLeft 0.2\nwait 0.2\nend");

        Assert.InRange(desk.Shots, 2, 3);
        Assert.Equal(gun.MagazineSize - desk.Shots, gun.Bullets);
    }

    [Fact]
    public void AControllerWalksFiresAndThrows()
    {
        using var desk = new Desk();
        desk.Play("stick left 0.2 0\ntrigger right 0.35\nwait 0.5");
        Assert.False(Desk.Hero.IsMoving || desk.Shots > 0);

        desk.Play("stick left 0 1\nstick right -1 0\ntrigger right 0.5\nwait 0.2\nstick right 0 0\ntrigger right 0.35\nwait 0.4");
        Assert.True(Desk.Hero.IsFiring, "a trigger lets go later than it presses");
        Assert.InRange(Mathx.Angle(Desk.Hero.MoveDir, Desk.OnScreen(0, 1)), 0, 1);
        Assert.InRange(Mathx.Angle(Desk.Direction(desk.Requests.OfType<InDoShoot>().Last().angle), Desk.OnScreen(-1, 0)), 0, 6);

        var grenade = Desk.Hero.owner!.CurrentBombInfo!.CurrentSkill!;
        desk.Play("stick left 0 0\ntrigger right 0\nstick right 0 0.625\ntrigger left 1\nwait 0.3");
        Assert.Equal(0.5f, grenade.AimingDir.Length(), 0.02f);
        desk.Play("trigger left 0\nwait 0.3");
        Assert.Equal(1, desk.Casts);
    }
}
