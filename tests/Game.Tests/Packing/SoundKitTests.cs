using Packer;
using Packer.Sounds;

namespace Vyr.Tests;

/// <summary>Measures the faults of synthesis that would otherwise only show by ear.</summary>
public sealed class SoundKitTests
{
    private static readonly HashSet<string> Loops = ["shot_flame", "Grenade_Firebombs_burning", "bomb_work", "bomb_defuse"];

    [Fact]
    public void NoSoundIsCutOffOrClicksOrLeansToOneSide()
    {
        var recipes = new SoundKit().Recipes.ToArray();
        Assert.Equal(recipes.Length, recipes.DistinctBy(recipe => recipe.Path.Split('/')[^1]).Count());
        var faults =
            recipes.AsParallel().Select(recipe => (recipe.Path, Fault: FaultOf(recipe))).Where(result => result.Fault != null).ToList();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static string? FaultOf(Recipe recipe)
    {
        var clip = new AudioClip(recipe.Path, recipe.Make());
        var samples = clip.ToSamples();
        var (first, last) = (Math.Abs((int)samples[0]), Math.Abs((int)samples[^1]));
        var peak = samples.Max(sample => Math.Abs((int)sample));
        if (peak is < 1000 or >= short.MaxValue)
            return $"its peak is {peak}";
        if (Math.Abs(samples.Average(sample => (double)sample)) > 60)
            return "its middle is not at zero";
        if (!recipe.Path.Contains("/BGM/") && !Loops.Contains(recipe.Path.Split('/')[^1]))
            return last > 40 ? $"it ends at {last}" : null;

        // Where a loop closes, the step must be one of those that the sound makes all the time.
        var steps = samples.Skip(clip.Channels).Zip(samples, (next, before) => Math.Abs(next - before)).ToArray();
        var seam = Math.Abs(samples[0] - samples[^clip.Channels]);
        return seam > steps.Max() / 2 ? $"its loop jumps by {seam}, from {last} to {first}" : null;
    }

    [Theory]
    [InlineData("Fmaj7")]
    [InlineData("Am9")]
    [InlineData("Cmaj9")]
    [InlineData("C9")]
    [InlineData("Dm")]
    public void TheNotesOfAChordStandCloseButNeverASemitoneApart(string chord)
    {
        for (var around = Harmony.Note("G3"); around <= Harmony.Note("C5"); around++)
        {
            var notes = Harmony.Close(chord, around);
            Assert.Equal(Harmony.Rooted(chord, around).Select(note => note % 12).Order(), notes.Select(note => note % 12).Order());
            Assert.All(notes, note => Assert.InRange(note, around - 14, around + 14));
            Assert.All(notes, note => Assert.DoesNotContain(note + 1, notes));
            Assert.All(notes, note => Assert.DoesNotContain(note + 13, notes));
        }
    }

    [Fact]
    public void WhatRingsAfterTheLastBarIsHeardInTheFirst()
    {
        Sound Long(float hertz, float seconds) => Sound.Tone(1, hertz);
        var song = new Song(120, 0, 1, "C").Chords(Long, ".... .... .... ...0", "C4", new(1, Room: 0));
        var samples = new AudioClip("song", song.Finish(-20)).ToSamples();
        // One bar lasts two seconds, its last step an eighth of one; the note goes on for 0.87 s more.
        double Power(double from, double to) =>
            samples[((int)(from * 44100) * 2)..((int)(to * 44100) * 2)].Average(sample => (double)sample * sample);
        Assert.Equal(1, Power(0.1, 0.8) / Power(1.9, 1.99), 0.1);
        Assert.True(Power(1, 1.8) < Power(0.1, 0.8) / 1000);
    }
}
