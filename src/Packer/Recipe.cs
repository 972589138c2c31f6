namespace Packer;

/// <summary>
/// A procedural asset: its logical path, its kind, and the function that builds its bytes. A content file with the same path and kind
/// overrides it.
/// </summary>
public sealed record Recipe(string Path, string Kind, Func<byte[]> Make)
{
    public static Recipe Model(string path, Func<ModelData> make, bool hasLods = true) =>
        new(path, "model", () => BytesOf(make(), hasLods));

    /// <summary>Serializes a model, by default with generated LODs.</summary>
    public static byte[] BytesOf(ModelData model, bool hasLods = true)
    {
        foreach (var part in hasLods ? model.Parts : [])
            MeshSimplifier.AddTo(part.Mesh);
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        model.Write(writer);
        writer.Flush();
        return bytes.ToArray();
    }

    public static Recipe Template(string path, string text) => new(path, "template", () => System.Text.Encoding.UTF8.GetBytes(text));
}

/// <summary>A family of recipes. The packer discovers all kits by reflection.</summary>
public interface IKit
{
    IEnumerable<Recipe> Recipes { get; }

    /// <summary>Its source dependencies outside its own folder, relative to "Kits". A change there rebuilds its assets too.</summary>
    IEnumerable<string> Uses => ["Shapes"];

    /// <summary>Reads what it needs from the tables, and returns it as text: a change there rebuilds its assets too.</summary>
    string ReadTables(string content) => "";
}
