namespace Vyr;

/// <summary>The object that carries the client's long-lived services.</summary>
public sealed partial class GameRoot : Singleton<GameRoot>;
