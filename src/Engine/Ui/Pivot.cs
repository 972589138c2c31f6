namespace Engine;

/// <summary>Which point of a widget its object's position is.</summary>
public enum Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

public static class Pivots
{
    /// <summary>0 to 1 from the lower left corner.</summary>
    public static Vector2 Normalized(this Pivot pivot) => new((int)pivot % 3 / 2f, 1 - (int)pivot / 3 / 2f);
}
