namespace Vyr;

/// <summary>Plays videos.</summary>
public sealed class VideoUI : Component
{
    public static VideoUI? instance { get; private set; }
}
