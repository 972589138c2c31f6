using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Token = System.Text.Json.JsonTokenType;
using Utf8JsonReader = System.Text.Json.Utf8JsonReader;

namespace Vyr.Lobby;

/// <summary>Parses untrusted JSON: exactly one object, no date conversion, and a limited depth.</summary>
public static class LobbyJson
{
    private const int MaxDepth = 64;

    private static readonly JsonLoadSettings WithoutLines = new() { LineInfoHandling = LineInfoHandling.Ignore };
    private static readonly JsonSerializer Mapper = JsonSerializer.Create(new() { NullValueHandling = NullValueHandling.Ignore });

    /// <summary>Fills the fields that have a member of their name; the others keep their defaults.</summary>
    public static T Read<T>(JToken token) =>
        token.ToObject<T>(Mapper) ?? throw new JsonSerializationException($"There is no {typeof(T).Name}.");

    public static JObject Parse(string text)
    {
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None, MaxDepth = MaxDepth };
        var result = JObject.Load(reader, WithoutLines);
        if (reader.Read())
            throw new JsonReaderException("Something stands after the end of the object.");
        return result;
    }

    /// <summary>A message's "func_name", found without building anything. Throws unless the whole message is one object.</summary>
    public static string? NameOf(ReadOnlySpan<byte> message)
    {
        string? name = null;
        var reader = new Utf8JsonReader(message, new() { MaxDepth = MaxDepth });
        reader.Read();
        if (reader.TokenType != Token.StartObject)
            throw new System.Text.Json.JsonException("A message is an object.");
        while (reader.Read())
        {
            if (reader is not { CurrentDepth: 1, TokenType: Token.PropertyName } || !reader.ValueTextEquals("func_name"u8))
                continue;
            reader.Read();
            if (reader.TokenType == Token.String)
                name = reader.GetString();
        }
        return name;
    }
}
