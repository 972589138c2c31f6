using Newtonsoft.Json.Linq;

namespace Vyr.Servers;

/// <summary>Gives the answer's "data", or throws a <see cref="Refusal"/>.</summary>
public delegate JObject? Command(LobbyRequest request);

/// <summary>Everything that the lobby answers, by name.</summary>
public sealed class CommandList
{
    private readonly Dictionary<string, (Command Run, bool Changes)> commands = [];

    /// <summary>Nothing is different afterwards, so it may be asked any number of times.</summary>
    public void Reads(string name, Command run) => commands[name] = (run, false);

    /// <summary>Saves the players that it looked up. Its answer reaches the client even across a reconnection.</summary>
    public void Changes(string name, Command run) => commands[name] = (run, true);

    internal (Command Run, bool Changes)? Find(string name) => commands.TryGetValue(name, out var command) ? command : null;
}
