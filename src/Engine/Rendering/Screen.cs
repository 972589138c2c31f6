namespace Engine;

/// <summary>The size of what the player sees. Without a window it can be set, so that tests have a screen too.</summary>
public static class Screen
{
    public static int Width { get; set; } = 1334;
    public static int Height { get; set; } = 750;

    /// <summary>Differs from the size in units on screens of high density.</summary>
    internal static int PixelWidth => Width;
    internal static int PixelHeight => Height;
}
