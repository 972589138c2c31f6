using System.Globalization;

namespace Packer.Maps;

/// <summary>The paint on the ground where a bomb can be planted. The table says where that is.</summary>
internal static class BombSites
{
    /// <summary>No map can name it: a blank ends a word there.</summary>
    public const string Part = "bomb site";

    /// <returns>The map's "bomb_link_pos". All its battles show the same paint, so they have to agree.</returns>
    public static string In(string content, string map)
    {
        var table = Source.Table(content, "map");
        List<string?> sites = [];
        while (table.Next())
        {
            if (map.EndsWith("_" + table.GetString("map_id"), StringComparison.Ordinal))
                sites.Add(table.GetString("bomb_link_pos"));
        }
        return string.Join(" or ", sites.Distinct().Where(polygons => polygons is { Length: > 0 }));
    }

    public static IEnumerable<MapLine> Lines(string sites) =>
        sites.Split(':', StringSplitOptions.RemoveEmptyEntries).Select((polygon, i) =>
        {
            var corners = Array.ConvertAll(polygon.Split(')', StringSplitOptions.RemoveEmptyEntries), Corner);
            Vector3 low = corners.Aggregate(Vector3.Min), high = corners.Aggregate(Vector3.Max);
            var size = FormattableString.Invariant($"{high.X - low.X:0.##},{high.Z - low.Z:0.##}");
            var letter = ((char)('A' + i)).ToString();
            // Turned, the letter is upright for the battle camera.
            return new MapLine(Part, (low + high) / 2, 180, new Dictionary<string, string> { ["size"] = size, ["letter"] = letter }, 0, 0);
        });

    private static Vector3 Corner(string text) =>
        text.Split(',') is [['(', .. var x], _, var z]
        && float.TryParse(x, CultureInfo.InvariantCulture, out var east) && float.TryParse(z, CultureInfo.InvariantCulture, out var north)
            ? new(east, 0, north)
            : throw new FormatException($"map.csv: '{text})' in bomb_link_pos is no corner (x,y,z), or battles on one map differ");
}
