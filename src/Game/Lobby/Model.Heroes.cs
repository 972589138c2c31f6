namespace Vyr;

public sealed partial class Model
{
    /// <summary>By hero id.</summary>
    public Dictionary<uint, object> heroes { get; } = [];

    public object? player { get; }
}
