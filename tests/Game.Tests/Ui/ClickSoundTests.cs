namespace Vyr.Tests;

public sealed class ClickSoundTests
{
    private static int Clicks(SoundCheck check) => check.MostFrequent.FirstOrDefault(sound => sound.Clip == "ui_click").Count;

    [Fact]
    public void AButtonClicksForEveryDevice()
    {
        using var game = WholeGame.InLobby();
        var check = new SoundCheck(game);
        game.Play("mouse Lobby/Hero/Next\nhold MouseLeft 0.5\nwait 0.5");
        Assert.Equal(1, Clicks(check));
        game.Play("press Tab\nwait 0.5\npress Enter\nwait 0.5");
        Assert.Equal(2, Clicks(check));
        game.Play("controller on\npress PadLeft\nwait 0.5\npress PadA\nwait 0.5");
        Assert.Equal(3, Clicks(check));
    }

    [Fact]
    public void AnotherHeroSilencesOnlyTheOneBefore()
    {
        using var game = WholeGame.InLobby();
        UIAudioManager.Instance!.PlaySound("ui_reward");
        game.Play("click Lobby/Hero/Next\nwait 0.5");
        Assert.Contains(Scene.All<AudioSource>(), source => source.IsPlaying && source.Clip!.Name.EndsWith("ui_reward"));
    }

    [Fact]
    public void AReloadIsNoClick()
    {
        using var game = WholeGame.InBattle();
        var check = new SoundCheck(game);
        game.Play("hold MouseLeft 1\npress R\nwait 1");
        Assert.Contains(check.MostFrequent, sound => sound.Clip.StartsWith("reload"));
        Assert.Equal(0, Clicks(check));
    }
}
