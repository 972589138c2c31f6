namespace Engine;

/// <summary>
/// The address that is really called. A program may know a server by a name of its own, whose place it looks up at each call; any other
/// address stands for itself.
/// </summary>
public static class AddressBook
{
    /// <summary>On any thread. An exception fails the call, as if the server had refused it.</summary>
    public static Func<Uri, Uri> Find { get; set; } = static address => address;
}
