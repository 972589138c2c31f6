namespace Vyr.Servers;

/// <summary>
/// Where the servers of one game listen. Clients call them by the name <see cref="Host"/> and look the place up at each call, because it
/// changes with every start.
/// </summary>
/// <param name="Token">Part of every address: who doesn't know it gets no answer.</param>
public sealed record ServerAddress(int Port, int RoomPort, string Token)
{
    public const string Host = "vyr.localhost";
    public const string Url = $"http://{Host}/";

    private const string Loopback = "127.0.0.1";

    /// <summary>
    /// The place behind an address with the name; any other stands for itself. The address of a room holds its connection key as the user.
    /// </summary>
    /// <exception cref="IOException">The room was another game's, which has ended.</exception>
    public Uri Locate(Uri called)
    {
        if (called.Host != Host)
            return called;
        if (called.Scheme != "udp")
            return new UriBuilder(called) { Host = Loopback, Port = Port, Path = Token + called.AbsolutePath }.Uri;
        if (called.Port != RoomPort)
            throw new IOException("The room's server has ended");
        return new UriBuilder(called) { Host = Loopback, UserName = Token }.Uri;
    }
}
