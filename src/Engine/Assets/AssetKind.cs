namespace Engine;

/// <summary>
/// The registry of asset types that bundles hold, each with its deserializer: <c>AssetKind.Add("sound", (name, bytes) => new
/// AudioClip(name, bytes));</c>
/// </summary>
public sealed class AssetKind
{
    public delegate EngineObject Reader(string name, byte[] bytes);

    private static readonly Dictionary<string, AssetKind> Kinds = [];

    private AssetKind(Type type, Reader read, Func<string, EngineObject>? placeholder)
    {
        Type = type;
        Read = read;
        Placeholder = placeholder;
    }

    public Type Type { get; }
    public Reader Read { get; }

    /// <summary>Makes the placeholder for a missing or corrupt asset; null for kinds that have none.</summary>
    public Func<string, EngineObject>? Placeholder { get; }

    public static void Add<T>(string id, Func<string, byte[], T> read, Func<string, T>? placeholder = null) where T : EngineObject =>
        Kinds[id] = new(typeof(T), (name, bytes) => read(name, bytes), placeholder);

    public static AssetKind? Find(string id) => Kinds.GetValueOrDefault(id);

    public static AssetKind? For(Type type)
    {
        foreach (var kind in Kinds.Values)
        {
            if (type.IsAssignableFrom(kind.Type))
                return kind;
        }
        return null;
    }

    private static ModelAsset MissingModel(string name) => new(name, new()
    {
        Nodes = [new("missing", -1, Vector3.Zero, Quaternion.Identity, Vector3.One)],
        Parts = [new() { Mesh = Shapes.Box(Vector3.One) }],
    });

    /// <summary>The kinds that belong to the engine itself.</summary>
    internal static void AddBuiltIn()
    {
        Add("text", static (name, bytes) => new TextAsset(name, bytes));
        Add("template", static (name, bytes) => new Template(name, new TextAsset(name, bytes).Text));
        Add("atlas", Atlas.Read);
        Add("font", static (name, bytes) => new Font(name, new TextAsset(name, bytes).Text));
        Add("manifest", BundleManifest.Read);
        Add("clip", ClipFile.ReadClip);
        Add("clips", ClipFile.ReadSet);
        Add("controller", static (name, bytes) => new AnimatorController(name, new TextAsset(name, bytes).Text));
        Add("model", static (name, bytes) => new ModelAsset(name, ModelData.Read(new BinaryReader(new MemoryStream(bytes)))), MissingModel);
        Add("sound", static (name, bytes) => new AudioClip(name, bytes));
        Add("texture", static (name, bytes) => Texture.FromImage(name, bytes), static _ => Texture.Checker);
        Add("shader", static (name, bytes) => new Shader(name, new TextAsset(name, bytes).Text), static _ => Shader.Plain);
        Add("material", static (name, bytes) => Material.Read(name, new TextAsset(name, bytes).Text), static _ => Material.Missing);
    }
}
