namespace Vyr.Tests;

/// <summary>The lobby's pages with a controller alone.</summary>
public sealed class PadMenuTests : IDisposable
{
    private readonly WholeGame game = new();

    private static SceneObject Focused => Scene.All<Sprite>().Single(sprite => sprite.Object.Name == "PadFocus").Object.Parent!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void AControllerWorksSlidersSwitchesDropDownsAndLists()
    {
        game.LogIn();
        game.Play("timeout 5\nclick Purse/Settings\nwait 0.5\npress PadY\nwait 0.3\npress PadUp\npress PadA\nwait 0.5");
        var rate = Focused.Name;
        game.Play("press PadDown\npress PadA\nwait 0.5");
        Assert.Equal(("30", 60), (rate, GameSettings.FrameRate));
        Assert.True(Focused.Get<PopupList>() is { Value: "60" }, "the focus returns to the drop-down");
        game.Play("press PadA\nwait 0.5\npress PadB\nwait 0.5\nwait Settings/Body");

        var settings = SystemSettings.instance;
        var volume = settings.BgmVolume;
        game.Play("click \"Sound\"\npress PadY\nwait 0.3\nrepeat 3\npress PadUp\nend\npress PadLeft\npress PadRight\npress PadDown");
        game.Play("press PadA\npress PadRight\npress PadLeft\npress PadLeft\npress PadA\nwait 0.1");
        Assert.False(settings.BgmSwitches);
        Assert.Equal(volume - 0.1f, settings.BgmVolume, 0.001f);

        game.Play("press PadB\nclick \"Guns\"\nwait 0.5\npress PadY\nwait 0.3");
        var list = Scene.All<ScrollView>().Single();
        var top = list.Object.LocalPosition.Y;
        game.Play("press PadLeft\npress PadLeft\npress PadDown");
        Assert.True(list.Object.LocalPosition.Y > top + 100, "the list follows the focus");
        game.Play("stick right 0 1\nwait 1");
        Assert.Equal(top, list.Object.LocalPosition.Y, 1f);
    }
}
