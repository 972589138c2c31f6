using System.Text.RegularExpressions;

namespace Vyr.Desktop;

/// <summary>One line of a playthrough. The steps that open a block have the lines up to their "end" as their body.</summary>
/// <param name="Words">After the verb. A quoted text is one word and keeps its quotes.</param>
internal sealed record Step(string Source, int Line, string Verb, string[] Words)
{
    public List<Step> Body { get; } = [];

    public override string ToString() => $"{Source}:{Line}: {Verb} {string.Join(' ', Words)}";
}

/// <summary>A playthrough did not get to its end; the message names the step and the reason.</summary>
internal sealed class PlaythroughException(string message) : Exception(message);

/// <summary>A readable list of what a player does. tests/Playthroughs/README.md describes the steps.</summary>
internal sealed partial class Playthrough
{
    private const int MaxIncludeDepth = 8;

    private Playthrough() { }

    public List<Step> Steps { get; } = [];

    /// <exception cref="FormatException">A step is misspelt.</exception>
    public static Playthrough Load(string file) => Parse(File.ReadAllText(file), file);

    /// <param name="source">Names the text in messages; included files are found beside it.</param>
    public static Playthrough Parse(string text, string source = "script")
    {
        var playthrough = new Playthrough();
        Read(text, source, playthrough.Steps, depth: 0);
        return playthrough;
    }

    private static void Read(string text, string source, List<Step> into, int depth)
    {
        Stack<Step> open = [];
        foreach (var (index, line) in text.Split('\n').Index())
        {
            string[] words = [.. Word().Matches(line).Select(match => match.Value).TakeWhile(word => word[0] != '#')];
            if (words.Length == 0)
                continue;
            var step = new Step(Path.GetFileName(source), index + 1, words[0], words[1..]);
            var block = open.TryPeek(out var outer) ? outer.Body : into;
            switch (words)
            {
                case ["end"] when open.Count > 0:
                    open.Pop();
                    break;
                case ["include", var name]:
                    if (depth == MaxIncludeDepth)
                        throw new FormatException($"{step}: the files include each other");
                    var file = Path.Combine(Path.GetDirectoryName(source) ?? "", name.Trim('"'));
                    Read(File.ReadAllText(file), file, block, depth + 1);
                    break;
                default:
                    PlaythroughRunner.Check(step);
                    block.Add(step);
                    if (step.Verb is "if" or "until" or "repeat")
                        open.Push(step);
                    break;
            }
        }
        if (open.TryPeek(out var unclosed))
            throw new FormatException($"{unclosed}: its \"end\" is missing");
    }

    [GeneratedRegex("""
        "[^"]*"|\S+
        """)]
    private static partial Regex Word();
}
