namespace Packer;

/// <summary>
/// An asset that code makes: a logical path, the kind of asset, and how to make its bytes.
/// A file in the content folder with the same path and kind takes its place.
/// </summary>
public sealed record Recipe(string Path, string Kind, Func<byte[]> Make)
{
    public static Recipe Model(string path, Func<ModelData> make, bool hasLods = true) =>
        new(path, "model", () => BytesOf(make(), hasLods));

    /// <summary>A model's file, with coarser meshes for what is far away.</summary>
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

/// <summary>A family of recipes. The packer finds every kit by itself.</summary>
public interface IKit
{
    IEnumerable<Recipe> Recipes { get; }

    /// <summary>
    /// Folders and files outside its own, seen from "Kits", whose code it calls: a change there makes its assets anew too.
    /// </summary>
    IEnumerable<string> Uses => ["Shapes"];
}
