using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Vyr;

/// <summary>Reads what comes over the network: one whole object, texts left as they are, and no deeper than anything honest.</summary>
public static class LobbyJson
{
    private const int Deepest = 64;

    private static readonly JsonSerializer Mapper = JsonSerializer.Create(new() { NullValueHandling = NullValueHandling.Ignore });

    /// <summary>Fills the fields that have a member of their name; the others keep their defaults.</summary>
    public static T Read<T>(JToken token) => token.ToObject<T>(Mapper) ?? throw new JsonSerializationException($"There is no {typeof(T).Name}.");

    public static JObject Parse(string text)
    {
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None, MaxDepth = Deepest };
        var result = JObject.Load(reader);
        if (reader.Read()) throw new JsonReaderException("Something stands after the end of the object.");
        return result;
    }
}
