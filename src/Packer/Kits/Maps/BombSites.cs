using System.Text.RegularExpressions;

namespace Packer.Maps;

/// <summary>The paint on the ground where a bomb can be planted. The table says where that is.</summary>
internal static partial class BombSites
{
    /// <summary>No map can name it: a blank ends a word there.</summary>
    public const string Part = "bomb site";

    /// <returns>The map's "bomb_link_pos", or "" if no bomb is planted there.</returns>
    public static string In(string content, string map) =>
        Battles(content).Find(battle => map.EndsWith("_" + battle.Map, StringComparison.Ordinal)).Sites ?? "";

    /// <returns>One line per battle whose sites can't be painted. All battles on a map show the same paint, so they have to agree.</returns>
    public static IEnumerable<string> Faults(string content)
    {
        var battles = Battles(content);
        foreach (var (line, map, sites) in battles)
        {
            var first = battles.Find(battle => battle.Map == map);
            if (!Polygons().IsMatch(sites))
                yield return $"{line}: bomb_link_pos \"{sites}\" should be corners like (14,0,9.5), with a colon between two sites";
            else if (sites != first.Sites)
                yield return $"{line}: bomb_link_pos differs from that of {first.Line}, a battle on the same map";
        }
    }

    public static IEnumerable<MapLine> Lines(string sites) =>
        sites.Split(':', StringSplitOptions.RemoveEmptyEntries).Select((polygon, i) =>
        {
            var corners = polygon.Split(['(', ')', ','], StringSplitOptions.RemoveEmptyEntries).Select(MapFile.Number).Chunk(3)
                .Select(at => new Vector3(at[0], 0, at[2])).ToArray();
            Vector3 low = corners.Aggregate(Vector3.Min), high = corners.Aggregate(Vector3.Max);
            var size = FormattableString.Invariant($"{high.X - low.X:0.##},{high.Z - low.Z:0.##}");
            var letter = ((char)('A' + i)).ToString();
            // Turned, the letter is upright for the battle camera.
            return new MapLine(Part, (low + high) / 2, 180, new Dictionary<string, string> { ["size"] = size, ["letter"] = letter }, 0, 0);
        });

    /// <summary>The battles with a bomb. The first line is the header's.</summary>
    private static List<(string Line, string Map, string Sites)> Battles(string content)
    {
        var table = Source.Table(content, "map");
        List<(string, string, string)> battles = [];
        while (table.Next())
        {
            if (table.GetString("bomb_link_pos") is { Length: > 0 } sites)
                battles.Add(($"{table.FileName}, line {table.CurrentLine + 2}", table.GetString("map_id")!, sites));
        }
        return battles;
    }

    [GeneratedRegex(@"^((^|:)(\(-?\d+(\.\d+)?(,-?\d+(\.\d+)?){2}\)){3,})+$")]
    private static partial Regex Polygons();
}
