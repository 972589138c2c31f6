using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>Ends a command. Nothing that it changed is kept.</summary>
public sealed class Refusal(ErrorCode code) : Exception($"Refused: {code}")
{
    public ErrorCode Code { get; } = code;
}
