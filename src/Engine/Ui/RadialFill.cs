/*
 * Fills part of a rectangle by sweeping around a centre point. The sweep is cut at the rectangle's
 * corners, OnEdge finds where each cut meets the outline, and every piece becomes one quad.
 * Positions and texture coordinates come from the same fractions, so the image is not distorted.
 */
namespace Engine;

/// <summary>Builds the triangle fan of a radial fill.</summary>
internal static class RadialFill
{
    public static void Add(UiGeometry geometry, Rect rect, Rect uv, uint color, FillDirection direction, float amount, bool inverted)
    {
        // The fan's normalized centre, start angle and sweep, in degrees clockwise from the top.
        var (axis, start, span) = direction switch
        {
            FillDirection.Radial90 => (new Vector2(0, 0), 0f, 90f),
            FillDirection.Radial180 => (new Vector2(0.5f, 0), -90f, 180f),
            _ => (new Vector2(0.5f), 0f, 360f),
        };
        // Inverting keeps the end fixed: a quarter of Radial90 then runs from 67.5 to 90 degrees.
        var from = inverted ? start + span * (1 - amount) : start;
        var to = from + span * amount;

        Span<float> stops = stackalloc float[10];
        var count = 0;
        stops[count++] = from;
        // Add a stop at each corner, so that every triangle's outer edge is straight.
        for (var corner = 0; corner < 4; corner++)
        {
            var offset = new Vector2(corner is 0 or 1 ? 1 : 0, corner is 0 or 3 ? 1 : 0) - axis;
            // This corner is the centre itself and has no direction.
            if (offset == Vector2.Zero)
                continue;
            var angle = Mathx.Wrap360(MathF.Atan2(offset.X * rect.Width, offset.Y * rect.Height) * Mathx.Rad2Deg);
            // Starts a turn early to reach negative angles, such as the upper left corner of
            // Radial180.
            for (var turn = angle - 360; turn < to; turn += 360)
            {
                if (turn > from)
                    stops[count++] = turn;
            }
        }
        stops[count++] = to;
        stops[..count].Sort();

        var center = At(axis);
        for (var i = 0; i + 1 < count; i++)
        {
            Vector2 a = OnEdge(stops[i]), b = OnEdge(stops[i + 1]);
            // The repeated corner makes the quad's second triangle degenerate.
            geometry.Add(center, At(a), At(b), At(b), Uv(axis), Uv(a), Uv(b), Uv(b), color);
        }

        Vector2 At(Vector2 fraction) => new(rect.X + rect.Width * fraction.X, rect.Y + rect.Height * fraction.Y);
        Vector2 Uv(Vector2 fraction) => new(uv.X + uv.Width * fraction.X, uv.Y + uv.Height * fraction.Y);

        Vector2 OnEdge(float degrees)
        {
            var (sin, cos) = MathF.SinCos(degrees * Mathx.Deg2Rad);
            var way = new Vector2(sin / rect.Width, cos / rect.Height);
            // The nearer of the two sides that the ray heads for ends it; a direction near zero
            // never meets its side.
            var far = float.MaxValue;
            if (Math.Abs(way.X) > 1e-7f)
                far = Math.Min(far, ((way.X > 0 ? 1 : 0) - axis.X) / way.X);
            if (Math.Abs(way.Y) > 1e-7f)
                far = Math.Min(far, ((way.Y > 0 ? 1 : 0) - axis.Y) / way.Y);
            return axis + way * Math.Max(far, 0);
        }
    }
}
