using Vyr.Tables;

namespace Packer.Art;

/// <summary>The guns' models as the tables name them, so that pictures show the same guns as battles.</summary>
internal static class GunModels
{
    /// <summary>The model that each outfit holds, by the outfit's id.</summary>
    public static IReadOnlyDictionary<int, string> Held { get; private set; } = new Dictionary<int, string>();

    /// <summary>The model on each picture of a gun, by the picture's number.</summary>
    public static IReadOnlyDictionary<int, string> Pictured { get; private set; } = new Dictionary<int, string>();

    public static void Read(string content)
    {
        var shapes = Column("prefab_shape", "id", table => table.GetString("prefab_name"));
        var guns = Column("gun_effect", "id", table => shapes.GetValueOrDefault(table.GetInt32("prefab_id")));
        Held = Column("skin", "id", GunOf);
        Pictured = Column("gun", "img_id", GunOf);

        string? GunOf(TabFile table) => guns.GetValueOrDefault(table.GetInt32("gun_effect_id"));

        Dictionary<int, string> Column(string name, string key, Func<TabFile, string?> value)
        {
            var table = Source.Table(content, name);
            Dictionary<int, string> values = [];
            while (table.Next())
                values[table.GetInt32(key)] = value(table) ?? "";
            return values;
        }
    }
}
