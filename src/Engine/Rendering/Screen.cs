namespace Engine;

/// <summary>The size of the window. Headless, tests set it.</summary>
public static class Screen
{
    public static int Width { get; set; } = 1334;
    public static int Height { get; set; } = 750;

    /// <summary>Width / height.</summary>
    public static float Aspect => (float)Width / Math.Max(Height, 1);

    /// <summary>
    /// A locked pointer stays on what it points at: a view shows as much from top to bottom as before, around the same middle.
    /// </summary>
    internal static void Resize(int width, int height)
    {
        var fromMiddle = Input.MousePosition - new Vector2(Width, Height) / 2;
        var target = new Vector2(width, height) / 2 + fromMiddle * height / Math.Max(Height, 1);
        (Width, Height) = (width, height);
        Input.MovePointer(target - Input.MousePosition);
    }

    /// <summary>The size of the back buffer.</summary>
    internal static int PixelWidth => Width;
    internal static int PixelHeight => Height;
}
