namespace Showcase;

/// <summary>
/// One small scene that shows one facility of the engine. Every public class that implements this is in the list,
/// under its class name; it is opened in an empty world.
/// </summary>
public interface IShowcaseScene
{
    /// <summary>One line for the list.</summary>
    string About { get; }

    void Open();
}
