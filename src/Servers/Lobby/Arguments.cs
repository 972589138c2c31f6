using Newtonsoft.Json.Linq;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>A request's "params". What is missing or of another kind than the command needs refuses the request.</summary>
public sealed class Arguments(JArray values)
{
    private const int LongestText = 200;

    public int Count => values.Count;

    public int Int(int index) => Number(index) is var number and >= int.MinValue and <= int.MaxValue ? (int)number : throw Wrong();

    public uint Id(int index) => Number(index) is var number and >= 0 and <= uint.MaxValue ? (uint)number : throw Wrong();

    public bool Flag(int index) => Any(index) is { Type: JTokenType.Boolean } value ? (bool)value : throw Wrong();

    public string Text(int index) =>
        Any(index) is JValue { Value: string { Length: <= LongestText } text } ? text : throw Wrong();

    public JToken? Any(int index) => values.ElementAtOrDefault(index);

    private long Number(int index) => Any(index) is JValue { Value: long number } ? number : throw Wrong();

    private static Refusal Wrong() => new(ErrorCode.NotPossible);
}
