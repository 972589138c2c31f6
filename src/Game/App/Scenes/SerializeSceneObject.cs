using System.ComponentModel;
using Newtonsoft.Json;

namespace Vyr.App;

/// <summary>
/// A map's description, stored beside its templates: objects with their transforms, the lightmaps, and each mesh's lightmap tile.
/// </summary>
public sealed class SerializeSceneObject
{
    public string Name = "";
    public List<SceneGoInfo> Lights = [];
    public List<SceneGoInfo> Cameras = [];

    /// <summary>Placed last, so that static batching leaves them out.</summary>
    public List<SceneGoInfo> Shadows = [];

    public List<SceneGoInfo> SceneGos = [];
    public List<SceneGoInfo> Colliders = [];
    public List<SceneGoInfo> StaticEffects = [];
    public List<MeshRendererInfo> MeshRenders = [];
    public List<SceneLightMapInfo> LightMapInfos = [];
    public int LightMapModeInfo;
    public List<SHInfo> BakedProbes = [];

    /// <summary>Null, with a line in the log, when the text is no description.</summary>
    public static SerializeSceneObject? Read(TextAsset file)
    {
        try
        {
            return JsonConvert.DeserializeObject<SerializeSceneObject>(file.Text, new Vector3Reader(), new Vector4Reader());
        }
        catch (JsonException error)
        {
            EngineLog.Error($"The scene description '{file.Name}' can't be read: {error.Message}");
            return null;
        }
    }

    private sealed class Vector3Reader : JsonConverter<Vector3>
    {
        public override Vector3 ReadJson(JsonReader reader, Type type, Vector3 old, bool hasOld, JsonSerializer serializer) =>
            serializer.Deserialize<float[]>(reader) is [var x, var y, var z]
                ? new(x, y, z)
                : throw new JsonSerializationException("a vector has three numbers");

        public override void WriteJson(JsonWriter writer, Vector3 value, JsonSerializer serializer) =>
            serializer.Serialize(writer, new[] { value.X, value.Y, value.Z });
    }

    private sealed class Vector4Reader : JsonConverter<Vector4>
    {
        public override Vector4 ReadJson(JsonReader reader, Type type, Vector4 old, bool hasOld, JsonSerializer serializer) =>
            serializer.Deserialize<float[]>(reader) is [var x, var y, var z, var w]
                ? new(x, y, z, w)
                : throw new JsonSerializationException("this vector has four numbers");

        public override void WriteJson(JsonWriter writer, Vector4 value, JsonSerializer serializer) =>
            serializer.Serialize(writer, new[] { value.X, value.Y, value.Z, value.W });
    }
}

public struct SceneGoInfo
{
    public Vector3 Pos;
    public Vector3 Scale;

    /// <summary>In degrees.</summary>
    public Vector3 Rotation;

    /// <summary>Only the file's name counts, up to its first dot.</summary>
    public string? Path;

    public string? Parent;
    public string? Name;
}

public struct MeshRendererInfo
{
    public string? GoName;

    /// <summary>The scene object whose descendants are searched.</summary>
    public string? prefabName;

    public int Index;
    public LightMapInfo LightMapData;
    public List<MaterailInfo>? Materials;
}

public struct LightMapInfo
{
    /// <summary>Index into the description's own lightmaps.</summary>
    public int Index;

    public Vector4 ScaleOffset;

    /// <summary>Index into the scene's loaded lightmaps; −1 for none.</summary>
    [DefaultValue(-1), JsonProperty(DefaultValueHandling = DefaultValueHandling.Populate)]
    public int RTIndex;

    public Vector4 RTScaleOffset;
}

public struct MaterailInfo
{
    public string? Name;
    public string? Path;
}

public struct SceneLightMapInfo
{
    public int Index;

    /// <summary>The colour lightmap.</summary>
    public string? FarName;

    /// <summary>The directional lightmap, if there is one.</summary>
    public string? NearName;
}

/// <summary>One light probe.</summary>
public struct SHInfo
{
    /// <summary>The probe's position.</summary>
    public Vector3 Pos;

    public List<ChannelColorInfo>? ccList;
}

public struct ChannelColorInfo
{
    /// <summary>0 red, 1 green, 2 blue.</summary>
    public int Channel;

    public float ColorValue;

    /// <summary>The spherical-harmonics coefficient, 0 to 8.</summary>
    public int Index;
}
