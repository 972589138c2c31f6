/*
 * Plays clips through scene sources and measures the samples a mixer puts out. Hear runs a game
 * frame, mixes one buffer covering the same stretch of time and appends it to heard; Peak and Jump
 * then examine that recording, so positions in the assertions are counts of 20 ms buffers since
 * the test began. Two tests work without this recording loop: one opens a second mixer late, and
 * the gun test publishes its own snapshots to a mixer with an explicit clock.
 */
namespace Engine.Tests;

/// <summary>What would leave the loudspeakers.</summary>
public sealed class MixerTests : World
{
    /// <summary>
    /// A fiftieth of a second matches the 0.02 s of a default game frame, so game time and recorded
    /// sound advance together.
    /// </summary>
    private const int FrameLength = Mixer.Rate / 50;

    private readonly Mixer mixer = new(Voices.ToMixer);
    private readonly List<Vector2> heard = [];

    public MixerTests() => new SceneObject("Ear").Add<AudioListener>();

    private static AudioSource Play(AudioClip clip, float volume = 1, bool loop = false)
    {
        var source = new SceneObject("Source").Add<AudioSource>();
        source.Clip = clip;
        source.Volume = volume;
        source.Loop = loop;
        source.Play();
        return source;
    }

    private void Hear(int frames)
    {
        var buffer = new Vector2[FrameLength];
        for (var i = 0; i < frames; i++)
        {
            Frames();
            mixer.Mix(buffer);
            heard.AddRange(buffer);
        }
    }

    /// <summary>
    /// Counts in buffers, with from included and to left out: Peak(38, 39) examines one buffer. The
    /// louder of the two sides counts.
    /// </summary>
    private float Peak(int from, int to) =>
        heard[(from * FrameLength)..(to * FrameLength)].Max(frame => Math.Max(Math.Abs(frame.X), Math.Abs(frame.Y)));

    /// <summary>The largest jump between neighbours: a click where it is larger than the sound's own slope.</summary>
    private float Jump() => heard.Zip(heard.Skip(1), (a, b) => Math.Abs(b.X - a.X)).Max();

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 1)]
    [InlineData(true, 2)]
    public void AToneComesOutAtItsHeightAndLevelWhateverItsFormat(bool compressed, int channels)
    {
        // 500 Hz at pitch 2 sounds as 1000 Hz, and a tone of height 0.5 at volume 0.5 peaks at
        // 0.25. The one-second clip now lasts 25 buffers, so the window from 5 to 15 stays clear
        // of both its ends.
        Play(Waves.Clip(1, 500, compressed, channels), volume: 0.5f).Pitch = 2;
        Hear(20);
        Assert.Equal(0.25, Peak(5, 15), 0.005);
        var crossings = 0;
        // Ten buffers are 0.2 s, in which 1000 Hz rises through zero 200 times, give or take one
        // where the window cuts a wave.
        for (var i = 5 * FrameLength; i < 15 * FrameLength; i++)
            crossings += heard[i].X < 0 && heard[i + 1].X >= 0 ? 1 : 0;
        Assert.InRange(crossings, 199, 201);
    }

    [Fact]
    public void NothingClicksWhenSoundsStopPauseLoopAndChange()
    {
        // 0.4 s hold 44 whole waves, so the loop is seamless.
        var source = Play(Waves.Clip(0.4, 110), loop: true);
        // 0.6 s of sound, so the seam at 0.4 s is passed once.
        Hear(30);
        source.Volume = 0.2f;
        Hear(3);
        source.Volume = 1;
        Hear(3);
        source.Pause();
        Hear(3);
        // The pause came at buffer 36; two buffers may go on fading, the third has to be silent.
        Assert.Equal(0, Peak(38, 39));
        source.Play();
        Hear(3);
        source.Time = 0.123f;
        Hear(3);
        source.Mute = true;
        Hear(3);
        source.Mute = false;
        Hear(3);
        source.Stop();
        Hear(3);
        Assert.Equal(0, Peak(53, 54));
        // At 44100 Hz this tone climbs by at most about 0.008 from sample to sample, while a cut
        // at its crest would jump by 0.5.
        Assert.True(Jump() < 0.02, $"a jump of {Jump()}");
    }

    [Fact]
    public void MusicFadesOutEvenIfItsSourceIsDestroyed()
    {
        var music = Play(Waves.Clip(0.4, 110), loop: true);
        Hear(10);
        music.FadeOut(0.4f);
        // The source goes while its fade has just begun, so the fade has to carry on without it.
        SceneObject.DestroyNow(music.Object);
        Hear(50);
        Assert.InRange(Peak(12, 13), 0.2f, 0.45f);
        // The fade of 0.4 s runs from buffer 10 to 30, so this is its middle. A straight line from
        // 0.5 would still stand at 0.25 here; the level has to fall faster than that.
        Assert.InRange(Peak(20, 21), 0.01f, 0.1f);
        Assert.Equal(0, Peak(50, 60));
        Assert.True(Jump() < 0.02, $"a jump of {Jump()}");
    }

    [Fact]
    public void ALoopThatBeginsInTheMiddleOfAWaveDoesNotClick()
    {
        // A wave of 110 Hz takes about 401 samples, so sample 100 lies a quarter wave in, at the
        // crest.
        var fromItsCrest = Waves.Tone(110, 0.5)[100..];
        // Silence has to be recorded first, or Jump would have no neighbour to compare the loop's
        // first sample with.
        Hear(1);
        Play(new AudioClip("loop", WaveFile.Write(fromItsCrest, 1, 44100)), loop: true);
        Hear(5);
        Assert.True(Jump() < 0.02, $"a jump of {Jump()}");
    }

    [Fact]
    public void ABeginningKeepsItsPunchAndWhatStartsTogetherSoundsTogether()
    {
        var click = new short[2000];
        click[0] = 12000;
        var clip = new AudioClip("click", WaveFile.Write(click, 1, Mixer.Rate));
        Hear(1);
        Play(clip);
        Play(clip);
        Hear(2);
        // Two clicks of 12000 add up to 24000 only if both fall on the same sample and neither is
        // softened at its start; apart, they would peak at half of that.
        Assert.Equal(24000 / 32768f, heard.Max(frame => frame.X), 0.01);
    }

    [Theory]
    [InlineData(10)]
    [InlineData(60)]
    public void AGunIsAsSteadyAsItFiresHoweverMuchADeviceTakesAtOnce(int milliseconds)
    {
        const double ShotSeconds = 0.1;
        var click = new SoundData { Channels = 1, Rate = Mixer.Rate, Bytes = new byte[] { 0, 64, 0, 0 }, Frames = 2 };
        var commands = new MixBuffer();
        var device = new Mixer(commands);
        var buffer = new Vector2[Mixer.Rate * milliseconds / 1000];
        var shots = 0;
        for (var now = 1.0; now < 5; now += milliseconds / 1000.0)
        {
            // Publishes the shots that have fallen due. At 60 ms, a shot due at 1.1 is published
            // at 1.12, so spacing the shots by the arrival of snapshots would give uneven gaps;
            // the mixer has to go by Start. Voice 0 is reused for each shot, and the new Number
            // tells one from the next.
            for (; 1 + shots * ShotSeconds <= now; shots++)
            {
                var snapshot = commands.Begin();
                snapshot.Gain = 1;
                snapshot.Voices[0] = new() { Number = shots + 1, Data = click, Start = 1 + shots * ShotSeconds, Gain = 1, Pitch = 1 };
                commands.Publish();
            }
            device.Mix(buffer, now);
            heard.AddRange(buffer);
        }

        var starts = heard.Index().Where(frame => frame.Item.X > 0.1f).Select(frame => frame.Index).ToArray();
        // The last shot may not have come out yet when the loop ends.
        Assert.InRange(starts.Length, shots - 1, shots);
        // Measures from the second shot on, leaving out the gap after the first.
        Assert.All(starts.Skip(2).Zip(starts.Skip(1), (next, last) => next - last), gap =>
            Assert.Equal(ShotSeconds, (double)gap / Mixer.Rate, 0.002));
    }

    [Fact]
    public void ManyLoudSoundsAreTurnedDownNotCutOff()
    {
        for (var i = 0; i < 12; i++)
            Play(Waves.Clip(1, 200 + i * 10, volume: 0.9f));
        Hear(40);
        // Twelve tones of 0.9 could add up to more than 10. The lower bound also rules out turning
        // them down too far.
        Assert.InRange(Peak(0, 40), 0.5f, 0.98f);
        // A wave that is cut off stays at its peak for several samples.
        var flat = heard.Zip(heard.Skip(1), (a, b) => Math.Abs(a.X) > 0.9f && a.X == b.X).Count(same => same);
        Assert.Equal(0, flat);
    }

    [Fact]
    public void SoundGoesOnUnheardWithoutAListener()
    {
        var ear = Scene.First<AudioListener>()!;
        var source = Play(Waves.Clip(10));
        ear.Enabled = false;
        Hear(5);
        Assert.Equal(0, Peak(0, 5));
        ear.Enabled = true;
        AudioListener.Volume = 0.5f;
        Hear(10);
        // Three buffers are allowed for the sound to return; then 0.5 from the tone times 0.5 from
        // the listener gives 0.25.
        Assert.Equal(0.25, Peak(8, 15), 0.01);
        // Fifteen frames have run, five of them unheard, and the position stands one frame short
        // of their 0.3 s.
        Assert.Equal(0.28, source.Time, 0.01);
    }

    [Fact]
    public void ADeviceThatOpensLateJoinsInAndRepeatsNothing()
    {
        Play(Waves.Clip(0.1));
        Frames(20);
        var music = Play(Waves.Clip(0.5));
        Frames(20);
        var late = new Mixer(Voices.ToMixer);
        var buffer = new Vector2[Mixer.Rate];
        late.Mix(buffer);
        Assert.True(music.IsPlaying);
        // The music is about 0.38 s in when the device opens, so 0.12 s of its 0.5 s remain.
        // Starting it afresh would leave sound up to 0.5 s.
        Assert.Equal(0.12, Array.FindLastIndex(buffer, frame => frame != default) / (float)Mixer.Rate, 0.02);
    }

    [Fact]
    public void MixingAllocatesNothing()
    {
        for (var i = 0; i < 30; i++)
            Play(Waves.Clip(0.3, compressed: i % 2 == 0), loop: true);
        // Warms up first: 0.6 s takes the 0.3 s loops round their seams, so first-time allocations
        // fall before the count begins. The measured part leaves heard alone, as growing that list
        // would allocate.
        Hear(30);
        var buffer = new Vector2[FrameLength];
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 50; i++)
        {
            Frames();
            mixer.Mix(buffer);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
