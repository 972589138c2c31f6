/*
 * Aims five times without firing, reopens the stick page and then shoots, following the gesture
 * through the stored count and the object on the page.
 */
namespace Vyr.Tests;

/// <summary>The gesture for a player who keeps aiming without firing.</summary>
public sealed class AimGestureTests
{
    private const int FreeForAll = 801101;
    private const string CountKey = "GuideAimCount";

    [Fact]
    public void TheGestureShowsOverTheAimStickUntilTheFirstShot()
    {
        using var desk = new Desk(mapRow: FreeForAll, people: 2);
        var device = PlayerInputAdapter.GetInstance().GetJoystickInput();
        for (var aims = 0; aims < 5; aims++)
        {
            device.rightJoystickStart(Vector2.UnitY);
            desk.Game.Run(0.05);
            device.rightJoystickStop(default);
            desk.Game.Run(0.05);
        }
        // The fifth aim is already stored, yet the page that is open still hides the gesture.
        Assert.Equal((5, false), (Preferences.GetInt(CountKey), Gesture().ActiveSelf));

        // The next battle's page shows it from its first frame.
        CUIPage.CloseAllPage();
        CUIPage.ShowPage<CUIJoyStickPanel>();
        desk.Game.Run(0.05);
        Assert.True(Gesture().ActiveSelf);
        // The lower bound matters too: the gesture sits beside the circle's centre, not on it.
        Assert.InRange(Vector3.Distance(Gesture().Position, CUIJoyStickPanel.instance!.rightJoystick.circle.Position), 0.3f, 0.4f);

        desk.Play("press MouseLeft\nwait 0.3");
        // One shot turns the count from 5 to -1 and hides the gesture without reopening the page.
        Assert.Equal((-1, false), (Preferences.GetInt(CountKey), Gesture().ActiveSelf));

        // Looked up at each call, so that no check holds an object of the closed page.
        static SceneObject Gesture() => CUIJoyStickPanel.instance!.gameObject!.Find("GestureDynamicsTips")!;
    }
}
