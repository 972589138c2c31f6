using Packer.Sounds;

namespace Vyr.Tests;

/// <summary>Records a running game's mix and its stems, and measures how far the local player's sounds stand out of it.</summary>
public sealed class SoundCheck
{
    private const int WindowFrames = SoundRecorder.Rate / 10;
    private static readonly char[] TakeNumber = ['_', '1', '2', '3', '4'];

    private readonly SoundRecorder ownGun, hitsTaken, music, otherEffects;
    private readonly List<int> shotStarts = [], hitStarts = [];
    private readonly Dictionary<AudioSource, string> lastClips = [];
    private readonly List<(string Clip, int Frame)> starts = [];

    public SoundCheck(WholeGame game)
    {
        Mix = new(Note);
        ownGun = new(IsOwnShot);
        hitsTaken = new(IsHitTaken);
        music = new((_, clip) => IsMusic(clip));
        otherEffects = new((source, clip) => !IsOwnShot(source, clip) && !IsHitTaken(source, clip) && !IsMusic(clip));
        SoundRecorder[] recorders = [Mix, ownGun, hitsTaken, music, otherEffects];
        game.AfterFrame += () => Array.ForEach(recorders, recorder => recorder.Capture());
    }

    public SoundRecorder Mix { get; }
    public int ShotCount => shotStarts.Count;
    public int HitCount => hitStarts.Count;

    /// <summary>The largest sample of the mix; 1 is full scale.</summary>
    public float Peak => Mix.Frames.ToArray().Max(frame => Math.Max(Math.Abs(frame.X), Math.Abs(frame.Y)));

    /// <summary>For each own shot, lowest first: its decibels above the sum of all other effects in its first 100 ms.</summary>
    public float[] ShotsOverEffects => Margins(shotStarts, ownGun, otherEffects);

    public float[] ShotsOverMusic => Margins(shotStarts, ownGun, music);
    public float[] HitsOverEffects => Margins(hitStarts, hitsTaken, otherEffects);
    public float[] HitsOverMusic => Margins(hitStarts, hitsTaken, music);

    /// <summary>The battle's sources that are playing now, by their last clip.</summary>
    public IEnumerable<string> StillPlaying => lastClips.Where(last => last.Key.IsPlaying).Select(last => last.Value).Order();

    /// <summary>Sounds by their number of starts, with the most starts within a second. The takes of one sound count together.</summary>
    public IEnumerable<(string Clip, int Count, int MostInASecond)> MostFrequent => starts
        .GroupBy(start => start.Clip, start => start.Frame)
        .Select(clip => (clip.Key, clip.Count(), clip.Max(first => clip.Count(frame => frame >= first && frame < first + SoundRecorder.Rate))))
        .OrderByDescending(clip => clip.Item2);

    /// <summary>The loudness of the mix between two moments, in decibels.</summary>
    public float LoudnessBetween(int fromFrame, int toFrame)
    {
        var part = Mix.Frames[fromFrame..toFrame].ToArray();
        return Loudness.Whole([.. part.Select(frame => frame.X)], [.. part.Select(frame => frame.Y)]);
    }

    private static bool IsMusic(AudioClip clip) => clip.Name.Contains("bgm_");

    private static bool IsOwnShot(AudioSource source, AudioClip clip) =>
        clip.Name.Contains("shot_") && source.Get<WeaponGun>()?.Owner is { IsOwner: true };

    private static bool IsHitTaken(AudioSource source, AudioClip clip) =>
        source.Get<AgentHuman>() is { IsOwner: true } && (clip.Name.Contains("hit_taken") || clip.Name.Contains("hurt_"));

    private static float[] Margins(List<int> starts, SoundRecorder signal, SoundRecorder noise) =>
    [
        .. starts.Distinct()
            .Where(start => start + WindowFrames <= signal.Frames.Length)
            .Select(start => Decibels(signal, start) - Decibels(noise, start))
            .Order(),
    ];

    private static float Decibels(SoundRecorder stem, int start)
    {
        var window = stem.Frames.Slice(start, WindowFrames).ToArray();
        return Loudness.Whole([.. window.Select(frame => frame.X)], [.. window.Select(frame => frame.Y)]);
    }

    private bool Note(AudioSource source, AudioClip clip)
    {
        starts.Add((Path.GetFileName(clip.Name).TrimEnd(TakeNumber), Mix.Frames.Length));
        if (IsOwnShot(source, clip))
            shotStarts.Add(Mix.Frames.Length);
        if (IsHitTaken(source, clip))
            hitStarts.Add(Mix.Frames.Length);
        if (source.Object.GetInParents<UIAudioManager>() == null)
            lastClips[source] = Path.GetFileName(clip.Name);
        return true;
    }
}
