namespace Packer.Sounds;

/// <summary>
/// A sound effect's recipe. The level is its loudness in decibels: −13 for the heaviest guns, −16 for rifles, −24 for gun handling,
/// −27 for steps and clicks.
/// </summary>
internal sealed record Effect(string Name, float Level, Func<Sound> Make, bool Loops = false)
{
    public byte[] ToFile()
    {
        SeededRandom.Start(Name);
        return WaveFile.Write(Master.Effect(Make(), Level, Loops), 1, Sound.Rate);
    }
}
