namespace Vyr.Rendering;

/// <summary>Housekeeping of every battle scene: the random seed, shader warm-up, the shaders' clock, and silence without focus.</summary>
public class Campaign : Component
{
    private Routine? warmUp;

    public static bool isShaderWarmup { get; set; }

    public static Campaign? Instance { get => field.OrNull(); private set; }

    /// <summary>Frames are slow until it is done: on a new machine for about a second.</summary>
    public bool IsWarmingUp => warmUp is { IsDone: false };

    /// <summary>Replaces the wall clock's second as the seed, so that a battle can be played again.</summary>
    public static int? FixedSeed { get; set; }

    protected override void WhenCreated()
    {
        Instance = this;
        Rand.Seed(FixedSeed ?? DateTime.Now.Second);
    }

    protected override void WhenStarted()
    {
        if (!isShaderWarmup)
            warmUp = StartRoutine(ShaderWarmUp.Scene());
    }

    protected override void AfterFrame() => Shader.Globals.Set(ShaderParamIDs._GlobalTime, Clock.GameTime);

    protected override void WhenFocused(bool focused) => AudioListener.Volume = focused ? 1 : 0;

    protected override void WhenDestroyed()
    {
        Instance = null;
        // A battle may end in the background, and the lobby would stay mute.
        AudioListener.Volume = 1;
    }
}
