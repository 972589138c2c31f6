namespace Vyr.Tests;

public sealed class UIAudioManagerTests : IDisposable
{
    private readonly UiWorld world = new();
    private readonly AudioClip calm = Clip("calm"), wild = Clip("wild");

    public void Dispose() => world.Dispose();

    private static AudioClip Clip(string name) => new(name, WaveFile.Write(new short[8000 * 10], 1, 8000));

    private static UIAudioManager Sounds => UIAudioManager.Instance!;
    private static AudioSource Music => Sounds.Object.Find("BgmAudioSourcs")!.Get<AudioSource>()!;

    [Fact]
    public void TheLastPieceThatWasAskedForPlays()
    {
        var volume = SystemSettings.instance.BgmVolume;
        Sounds.PalyBgm(calm, 1, true);
        UiWorld.Run(2);
        Assert.Equal((calm, volume), (Music.Clip, Music.Volume));
        var time = Music.Time;
        Sounds.PalyBgm(calm, 1, true);
        UiWorld.Run(0.1);
        Assert.True(Music.Time > time);

        // Changed one's mind while it fades out: it comes back where it was.
        Sounds.PalyBgm(wild, 1, true);
        UiWorld.Run(0.1);
        Sounds.PalyBgm(calm, 1, true);
        UiWorld.Run(2);
        Assert.Equal((calm, volume), (Music.Clip, Music.Volume));
        Sounds.PalyBgm(wild, 1, true);
        UiWorld.Run(2);
        Assert.Equal(wild, Music.Clip);
        Assert.Equal(volume, Music.Volume);
        Assert.True(Music.IsPlaying);

        Sounds.PalyBgm(calm, 1, true);
        Sounds.StopBgm();
        UiWorld.Run(2);
        Assert.False(Music.IsPlaying);
    }

    [Fact]
    public void InABattleButtonsSoundButNoLobbyMusicStarts()
    {
        Sounds.SetUIAudioListenerEnabled(false);
        Sounds.PlaySound(calm, 1, false);
        Sounds.PalyBgm(wild, 1, true);
        UiWorld.Run(1);
        Assert.True(AudioListener.IsAnyEnabled);
        Assert.Equal([calm], Scene.All<AudioSource>().Where(source => source.IsPlaying).Select(source => source.Clip));
    }

    [Fact]
    public void SoundsUseIdleSourcesAgain()
    {
        for (var i = 0; i < 3; i++)
            Sounds.PlaySound(calm, 1, false);
        World.Run(1);
        Sounds.StopSound();
        World.Run(1);
        Sounds.PlaySound(calm, 1, false);
        Sounds.PlaySound(calm, 0.005f, false);
        World.Run(1);
        var sources =
            Sounds.Object.Children.Where(child => child.Name == "SoundEffAudioSourcs").Select(child => child.Get<AudioSource>()!.IsPlaying);
        Assert.Equal([true, false, false], sources);
    }
}
