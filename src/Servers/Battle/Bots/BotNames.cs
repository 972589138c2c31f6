using Vyr.Tables;

namespace Vyr.Servers.Battle;

internal static class BotNames
{
    /// <summary>A name of which the taken ones hold no word, as long as there are enough words.</summary>
    public static string Pick(Random random, IReadOnlyList<NpcNameVo> words, IEnumerable<string> taken)
    {
        string[][] others = [.. taken.Select(name => name.Split(' '))];
        var byLikeness =
            from first in words
            from last in words
            let name = (string[])[first.Firstname, last.Lastname]
            group string.Join(' ', name) by others.Select(other => other.Intersect(name).Count()).DefaultIfEmpty().Max();
        return random.Pick([.. byLikeness.MinBy(names => names.Key)!]);
    }
}
