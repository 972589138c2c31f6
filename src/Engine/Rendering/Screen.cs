namespace Engine;

/// <summary>The size of the window. Headless, tests set it.</summary>
public static class Screen
{
    public static int Width { get; set; } = 1334;
    public static int Height { get; set; } = 750;

    /// <summary>The size of the back buffer.</summary>
    internal static int PixelWidth => Width;
    internal static int PixelHeight => Height;
}
