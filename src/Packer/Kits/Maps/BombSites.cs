using Vyr.Tables;

namespace Packer.Maps;

/// <summary>The table says where a bomb can be planted, and the map paints it on the ground. Both have to mean the same place.</summary>
internal static class BombSites
{
    /// <returns>One line per battle whose sites lie beside their paint.</returns>
    public static IEnumerable<string> Faults(string content)
    {
        var file = Path.Combine(content, "Database", "map.csv");
        var table = new TabFile(file, File.ReadAllText(file).ReplaceLineEndings("\r\n"));
        while (table.Next())
        {
            if (table.GetString("bomb_link_pos") is not { Length: > 0 } polygons)
                continue;
            var map = Path.Combine(content, "Scene", $"Level_{table.GetInt32("map_id")}.map");
            var planted = string.Join(" and ", polygons.Split(':').Select(Planted));
            var painted = string.Join(" and ", Painted(map));
            if (planted != painted)
                yield return $"{file}: in battle {table.GetInt32("id")} bombs can be planted at {planted}, but {map} paints {painted}";
        }
    }

    private static string Planted(string polygon)
    {
        var corners = polygon.Split(['(', ')', ','], StringSplitOptions.RemoveEmptyEntries).Select(MapFile.Number).Chunk(3).ToArray();
        return Describe(corners.Min(at => at[0]), corners.Max(at => at[0]), corners.Min(at => at[2]), corners.Max(at => at[2]));
    }

    /// <summary>In the order of their letters, as in the table.</summary>
    private static IEnumerable<string> Painted(string map) =>
        from line in MapFile.Parse(File.ReadAllText(map), map).Lines
        where line.Part == "site"
        let site = new Site(line, new(), [])
        orderby site.Text("letter", "A")
        let half = Paving.SiteSize(site) / 2
        select Describe(line.Place.X - half.X, line.Place.X + half.X, line.Place.Z - half.Z, line.Place.Z + half.Z);

    private static string Describe(float west, float east, float south, float north) =>
        FormattableString.Invariant($"x {west:0.##} to {east:0.##}, z {south:0.##} to {north:0.##}");
}
