namespace Vyr.Tests;

public sealed class EffectTests : IDisposable
{
    private readonly World world = new();
    private readonly Func<string, Type, object?>? source = Asset.Source;

    public void Dispose()
    {
        Asset.Source = source;
        world.Dispose();
    }

    private static void Content(params (string Path, string Text)[] templates) => Asset.Source = (path, _) =>
        templates.Where(template => template.Path == path).Select(template => new Template(path, template.Text)).FirstOrDefault();

    [Fact]
    public void SoundPlayersTakeTurnsOnceAFrame()
    {
        Content(("Audios/AudioObject", "object AudioObject\n  AudioSource\n  AudioController\n"));
        var pool = new exAudioPool { size = 2 };
        var sounds = new SceneObject("sounds");
        pool.Init(sounds);
        Assert.Equal(("AudioObject", 2), (EngineUtil.Load("Audios/AudioObject", new SceneObject())!.Name, sounds.ChildCount));
        var (first, second) = (pool.Request(), pool.Request());
        Assert.NotSame(first, second);
        Assert.Same(first, pool.Request());

        pool.Reset();
        pool.SetVolume(0.5f);
        Assert.Equal(0.5f, second!.Get<AudioSource>()!.Volume);
        var clip = new AudioClip("silence", Silence(44100));
        pool.PlayOneShot(clip);
        pool.PlayOneShot(clip);
        Assert.Equal((true, false), (first!.Get<AudioSource>()!.IsPlaying, second.Get<AudioSource>()!.IsPlaying));
        World.Run(1);
        pool.PlayOneShot(clip);
        Assert.True(second.Get<AudioSource>()!.IsPlaying);
    }

    [Fact]
    public void ANewSoundCutsOffTheOldestOnlyWhenAllPlayersAreBusy()
    {
        Content(("Audios/AudioObject", "object AudioObject\n  AudioSource\n  AudioController\n"));
        var pool = new exAudioPool { size = 2 };
        pool.Init(new SceneObject("sounds"));
        AudioClip brief = new("brief", Silence(4410)), lasting = new("lasting", Silence(441000));
        AudioController Play(AudioClip clip)
        {
            var player = pool.Request()!;
            player.StartPlay(clip);
            return player;
        }

        var first = Play(lasting);
        var second = Play(brief);
        World.Run(30);
        Assert.Same(second, Play(lasting));
        Assert.Same(first, Play(lasting));
    }

    private static byte[] Silence(int samples)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        writer.Write(36 + samples * 2);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(44100);
        writer.Write(88200);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(samples * 2);
        writer.Write(new byte[samples * 2]);
        return stream.ToArray();
    }

    [Fact]
    public void EffectsShareTheirPlaceInTheRings()
    {
        Content(("Data/particlePoolData", "object Data\n  ParticlePoolData\n"),
            ("Model/Fx/hit", "object Hit\n  ParticleSystem\n  exParticleFX\n"), ("Model/Fx/smoke", "object Smoke\n  exParticleFX\n"));
        var pool = new exParticlePool();
        pool.Init();
        pool.Add("hit", 2);
        pool.Add("smoke", 3);
        var first = pool.Request<exParticleFX>("hit", new(1, 2, 3))!;
        Assert.Equal(new Vector3(1, 2, 3), first.Object.Position);
        pool.Request("hit");
        var third = pool.Request("smoke");
        pool.AllReset();
        Assert.False(third!.ActiveSelf);
        Assert.Same(first.Object, pool.Request("hit"));
        Assert.NotSame(third, pool.Request("smoke"));
        Assert.Same(third, pool.Request("smoke"));

        first.Play();
        Assert.True(first.Get<ParticleSystem>()!.IsPlaying);
        first.Stop();
        Assert.False(first.Object.ActiveSelf);
    }

    [Fact]
    public void SpritesPlayTheirPicturesInTime()
    {
        var animator = new SceneObject("sprite").Add<SpriteAnimator>();
        animator.animations =
        [
            new() { name = "run", fps = 10, frames = [new(), new(), new(), new()] },
            new() { name = "hit", fps = 10, frames = [new(), new()] },
        ];
        animator.Play("run");
        List<int> frames = [];
        for (var i = 0; i < 5; i++)
        {
            World.Run(1);
            frames.Add(animator.currentFrame);
        }
        Assert.Equal([1, 2, 3, 0, 1], frames);
        World.Run(1, 0.2);
        Assert.Equal(3, animator.currentFrame);

        animator.Play("hit", loop: false);
        World.Run(2);
        Assert.Equal((1, false), (animator.currentFrame, animator.IsPlaying("hit")));
    }
}
