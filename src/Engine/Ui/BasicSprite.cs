namespace Engine;

public enum SpriteType
{
    /// <summary>The whole image, stretched.</summary>
    Simple,
    /// <summary>Nine-slice: corners keep their size, edges and centre stretch.</summary>
    Sliced,
    /// <summary>The image repeats at its native size.</summary>
    Tiled,
    /// <summary>A fraction of the image, by <see cref="BasicSprite.FillAmount"/>.</summary>
    Filled,
}

public enum FillDirection { Horizontal, Vertical, Radial90, Radial180, Radial360 }

/// <summary>Base of the widgets that show an atlas sprite or a texture.</summary>
public abstract class BasicSprite : Widget
{
    private SpriteType type;
    private FillDirection direction;
    private float amount = 1;
    private bool inverted;

    [Authored]
    public SpriteType Type
    {
        get => type;
        set
        {
            if (type == value)
                return;
            type = value;
            Rebuild();
        }
    }

    /// <summary>
    /// Radial fills run clockwise: a full circle from the top, a quarter about the lower left corner, a half about the lower edge.
    /// </summary>
    [Authored]
    public FillDirection FillDirection
    {
        get => direction;
        set
        {
            if (direction == value)
                return;
            direction = value;
            Rebuild();
        }
    }

    /// <summary>0 to 1. Horizontal and vertical fills crop every sprite type, including sliced ones.</summary>
    [Authored]
    public float FillAmount
    {
        get => amount;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (amount == value)
                return;
            amount = value;
            Rebuild();
        }
    }

    /// <summary>Fills from the opposite end, or counter-clockwise.</summary>
    [Authored]
    public bool FillInverted
    {
        get => inverted;
        set
        {
            if (inverted == value)
                return;
            inverted = value;
            Rebuild();
        }
    }

    /// <summary>The image's UV rectangle, native size, border and outset. False if there is nothing to show.</summary>
    private protected abstract bool TryGetImage(out Rect uv, out Vector2 size, out Vector4 border, out float outset);

    /// <summary>Resizes the widget to the image's native size.</summary>
    public void MakePixelPerfect()
    {
        if (TryGetImage(out _, out var size, out _, out var outset))
            Size = size - new Vector2(outset * 2);
    }

    private protected override void Build(UiGeometry geometry, uint color)
    {
        if (!TryGetImage(out var uv, out var size, out var border, out var outset) || Width == 0 || Height == 0 || amount == 0)
            return;
        var rect = LocalRect;
        if (type == SpriteType.Filled && direction >= FillDirection.Radial90)
        {
            if (amount >= 1)
                geometry.Add(rect, uv, color);
            else
                RadialFill.Add(geometry, rect, uv, color, direction, amount, inverted);
            return;
        }
        rect = new(rect.X - outset, rect.Y - outset, rect.Width + outset * 2, rect.Height + outset * 2);
        var target = new Target(geometry, color, CutOf(rect));
        switch (type)
        {
            case SpriteType.Sliced: Slice(target, rect, uv, size, border); break;
            case SpriteType.Tiled: Tile(target, rect, uv, size); break;
            default: target.Add(rect, uv); break;
        }
    }

    private Rect CutOf(Rect rect)
    {
        if (amount >= 1)
            return rect;
        if (direction == FillDirection.Vertical)
            return new(rect.X, inverted ? rect.Top - rect.Height * amount : rect.Y, rect.Width, rect.Height * amount);
        return new(inverted ? rect.Right - rect.Width * amount : rect.X, rect.Y, rect.Width * amount, rect.Height);
    }

    /// <summary>Adds quads, cropped to the fill.</summary>
    private readonly struct Target(UiGeometry geometry, uint color, Rect cut)
    {
        public void Add(Rect rect, Rect uv)
        {
            float x0 = Math.Max(rect.X, cut.X), x1 = Math.Min(rect.Right, cut.Right);
            float y0 = Math.Max(rect.Y, cut.Y), y1 = Math.Min(rect.Top, cut.Top);
            if (x1 <= x0 || y1 <= y0)
                return;
            float u = uv.Width / rect.Width, v = uv.Height / rect.Height;
            var croppedUv = new Rect(uv.X + (x0 - rect.X) * u, uv.Y + (y0 - rect.Y) * v, (x1 - x0) * u, (y1 - y0) * v);
            geometry.Add(new(x0, y0, x1 - x0, y1 - y0), croppedUv, color);
        }
    }

    private static void Slice(Target target, Rect rect, Rect uv, Vector2 size, Vector4 border)
    {
        // Borders shrink when the widget is smaller than their sum.
        var fit =
            Math.Min(1, Math.Min(rect.Width / Math.Max(border.X + border.Z, 0.01f), rect.Height / Math.Max(border.Y + border.W, 0.01f)));
        ReadOnlySpan<float> x = [rect.X, rect.X + border.X * fit, rect.Right - border.Z * fit, rect.Right];
        ReadOnlySpan<float> y = [rect.Y, rect.Y + border.Y * fit, rect.Top - border.W * fit, rect.Top];
        ReadOnlySpan<float> u = [uv.X, uv.X + uv.Width * border.X / size.X, uv.Right - uv.Width * border.Z / size.X, uv.Right];
        ReadOnlySpan<float> v = [uv.Y, uv.Y + uv.Height * border.Y / size.Y, uv.Top - uv.Height * border.W / size.Y, uv.Top];
        for (var column = 0; column < 3; column++)
        {
            for (var row = 0; row < 3; row++)
            {
                if (x[column + 1] > x[column] && y[row + 1] > y[row])
                    target.Add(new(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]),
                        new(u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]));
            }
        }
    }

    private static void Tile(Target target, Rect rect, Rect uv, Vector2 size)
    {
        if (size.X < 1 || size.Y < 1)
            return;
        for (var y = rect.Y; y < rect.Top; y += size.Y)
        {
            for (var x = rect.X; x < rect.Right; x += size.X)
            {
                float w = Math.Min(size.X, rect.Right - x), h = Math.Min(size.Y, rect.Top - y);
                target.Add(new(x, y, w, h), new(uv.X, uv.Y, uv.Width * w / size.X, uv.Height * h / size.Y));
            }
        }
    }
}
