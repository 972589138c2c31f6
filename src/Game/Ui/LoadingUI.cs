namespace Vyr;

/// <summary>Covers the screen while an answer of the lobby is awaited.</summary>
public sealed class LoadingUI : Component
{
    public static LoadingUI? instance { get; private set; }
}
