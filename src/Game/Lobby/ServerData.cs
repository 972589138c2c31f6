namespace Vyr;

/// <summary>A lobby or fight server to choose from.</summary>
public sealed class ServerData;
