namespace Engine.Tests;

public sealed class AudioSourceTests : World
{
    private static AudioSource Source(AudioClip? clip = null, bool loop = false)
    {
        var source = new SceneObject("Source").Add<AudioSource>();
        source.Clip = clip;
        source.Loop = loop;
        return source;
    }

    [Fact]
    public void AClipEndsWhenItsTimeIsOverAndOnlyLoopsGoOn()
    {
        AudioSource once = Source(Waves.Clip(0.2)), fast = Source(Waves.Clip(0.2)), loop = Source(Waves.Clip(0.2), loop: true);
        fast.Pitch = 2;
        Clock.TimeScale = 0;
        foreach (var source in (AudioSource[])[once, fast, loop])
            source.Play();
        Frames(7);
        Assert.True(once.IsPlaying);
        Assert.False(fast.IsPlaying);
        Assert.True(loop.IsPlaying);
        Frames(7);
        Assert.False(once.IsPlaying);
        Assert.False(fast.IsPlaying);
        Assert.True(loop.IsPlaying);
        Assert.Equal(0.06, loop.Time, 1e-3);
    }

    [Fact]
    public void PausingKeepsThePlaceAndStoppingLosesIt()
    {
        var source = Source(Waves.Clip(1));
        source.Play();
        source.PlayOnce(Waves.Clip(0.3));
        Frames(6);
        source.Pause();
        Frames(100);
        Assert.False(source.IsPlaying);
        Assert.Equal(0.1, source.Time, 1e-3);
        source.Play();
        Assert.True(source.IsPlaying);
        Assert.Equal(0.1, source.Time, 1e-3);
        source.Stop();
        Assert.False(source.IsPlaying);
        source.Play();
        Assert.Equal(0, source.Time);
    }

    [Fact]
    public void AShortSoundHasAPitchOfItsOwnOnTopOfItsSources()
    {
        AudioSource plain = Source(), high = Source(), highOnAHighSource = Source();
        highOnAHighSource.Pitch = 1.5f;
        plain.PlayOnce(Waves.Clip(0.3));
        high.PlayOnce(Waves.Clip(0.3), pitch: 2);
        highOnAHighSource.PlayOnce(Waves.Clip(0.3), pitch: 2);
        foreach (var (frames, playing) in new[] { (8, 2), (4, 1), (9, 0) })
        {
            Frames(frames);
            Assert.Equal(playing, new[] { plain, high, highOnAHighSource }.Count(source => source.IsPlaying));
        }
    }

    [Fact]
    public void ShortSoundsPlayOverTheClipAndCountAsPlaying()
    {
        var source = Source(Waves.Clip(0.1));
        source.Play();
        source.PlayOnce(Waves.Clip(0.3));
        Frames(10);
        Assert.True(source.IsPlaying);
        Frames(10);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void ASourceThatIsSwitchedOffFallsSilentAndStartsAgainIfItShould()
    {
        var source = Source(Waves.Clip(1));
        source.PlayOnStart = true;
        source.Enabled = false;
        source.Play();
        Assert.False(source.IsPlaying);
        source.Enabled = true;
        Assert.True(source.IsPlaying);
        source.Object.SetActive(false);
        Assert.False(source.IsPlaying);
        source.Object.SetActive(true);
        Assert.True(source.IsPlaying);
        source.Clip!.Release();
        Frames();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void WhenAllVoicesAreTakenTheOldestShortSoundGivesWayButNoMusic()
    {
        var music = Source(Waves.Clip(10), loop: true);
        music.Play();
        Frames();
        var first = Source();
        first.PlayOnce(Waves.Clip(5));
        var rest = Source();
        for (var i = 0; i < Voices.MaxCount - 1; i++)
            rest.PlayOnce(Waves.Clip(5));
        Assert.True(music.IsPlaying);
        Assert.False(first.IsPlaying);
        Assert.True(rest.IsPlaying);
    }
}
