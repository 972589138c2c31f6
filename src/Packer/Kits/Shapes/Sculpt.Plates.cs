namespace Packer;

/// <summary>
/// The shape of a plate: how far it stands off, how wide its bevel is, how round its corners are (0 to 1), how much its middle bulges.
/// </summary>
public readonly record struct PlateForm(float Height = 0.012f, float Bevel = 0.008f, float Round = 0.25f, float Bulge = 0);

// Things that follow another surface: armour, trim, visors, cloth.
public sealed partial class Sculpt
{
    /// <summary>
    /// A plate on a loft between four places (turns around, rings along); "from" has fewer turns than "to".
    /// </summary>
    public void Plate(Loft on, Paint paint, PlateForm form, (float Around, float Along) lowFrom, (float Around, float Along) highFrom,
        (float Around, float Along) highTo, (float Around, float Along) lowTo) =>
        Plate((x, y, height) =>
        {
            // Turns run to the character's right, which is the viewer's left.
            var around = Mix(Mix(lowTo.Around, lowFrom.Around, x), Mix(highTo.Around, highFrom.Around, x), y);
            var along = Mix(Mix(lowTo.Along, lowFrom.Along, x), Mix(highTo.Along, highFrom.Along, x), y);
            return on.At(around, Math.Clamp(along, 0, on.Last), height);

            static float Mix(float a, float b, float t) => a + (b - a) * t;
        }, paint, form);

    /// <summary>A rectangular plate between two turns and two rings.</summary>
    public void Plate(Loft on, Paint paint, PlateForm form, float from, float to, float low, float high) =>
        Plate(on, paint, form, (from, low), (from, high), (to, high), (to, low));

    /// <summary>A plate on a parametric surface, which maps (u to the right, v upwards, height above the surface) to a point.</summary>
    public void Plate(Func<float, float, float, Vector3> surface, Paint paint, PlateForm form)
    {
        NewGroup();
        var width = (surface(1, 0.5f, 0) - surface(0.5f, 0.5f, 0)).Length() + (surface(0.5f, 0.5f, 0) - surface(0, 0.5f, 0)).Length();
        var length = (surface(0.5f, 1, 0) - surface(0.5f, 0.5f, 0)).Length() + (surface(0.5f, 0.5f, 0) - surface(0.5f, 0, 0)).Length();
        var across = Stops(Cells(t => surface(t, 0.5f, 0)), form.Bevel / width);
        var upwards = Stops(Cells(t => surface(0.5f, t, 0)), form.Bevel / length);
        var net = new Vector3[across.Length, upwards.Length];
        for (var i = 0; i < across.Length; i++)
        {
            for (var j = 0; j < upwards.Length; j++)
            {
                // The outermost line is sunk, so that no gap shows; the next one is the foot of the bevel, the third its top.
                var fromEdge = Math.Min(Math.Min(i, across.Length - 1 - i), Math.Min(j, upwards.Length - 1 - j));
                var ring = IsCoarse ? fromEdge * 2 : fromEdge;
                float a = across[i] * 2 - 1, b = upwards[j] * 2 - 1;
                var height = ring switch
                {
                    0 => -0.006f,
                    1 => Math.Max(form.Height - form.Bevel, form.Height * 0.3f),
                    _ => form.Height + form.Bulge * (1 - a * a) * (1 - b * b)
                };
                var x = a * MathF.Sqrt(1 - form.Round * b * b / 2);
                var y = b * MathF.Sqrt(1 - form.Round * a * a / 2);
                net[i, j] = surface(x / 2 + 0.5f, y / 2 + 0.5f, height);
            }
        }
        Net(net, paint);

        // Tessellate by curvature, with a higher minimum for a bulge.
        int Cells(Func<float, Vector3> line)
        {
            const int samples = 12;
            var bend = 0f;
            for (var i = 1; i < samples; i++)
                bend += Mathx.Angle(
                    line(i / (float)samples) - line((i - 1) / (float)samples), line((i + 1) / (float)samples) - line(i / (float)samples));
            return IsCoarse
                ? Math.Clamp((int)MathF.Ceiling(bend / 45), 1, 4)
                : Math.Clamp((int)MathF.Ceiling(bend / 15), form.Bulge > 0 ? 3 : 2, 12);
        }

        float[] Stops(int count, float bevel)
        {
            bevel = Math.Min(bevel, 0.3f);
            List<float> stops = [0, 0];
            for (var i = 0; i <= count; i++)
                stops.Add(bevel + (1 - 2 * bevel) * i / count);
            return IsCoarse ? [.. stops[1..], 1] : [.. stops, 1, 1];
        }
    }

    /// <summary>A plate on an ellipsoid, centred on the side that the rotation faces. Wide and high are angles in degrees.</summary>
    public void Dome(Vector3 center, Vector3 radius, Vector3 turn, float wide, float high, Paint paint, PlateForm form) =>
        Within(center, turn, () => Plate((x, y, height) =>
        {
            var direction = Mathx.Euler((0.5f - y) * high, (0.5f - x) * wide, 0).Rotate(Vector3.UnitZ);
            return direction * radius + Mathx.Normalize(direction / radius) * height;
        }, paint, form));

    /// <summary>Cloth: a grid of points with a thickness, visible from both sides.</summary>
    public void Sheet(Vector3[,] points, Paint outside, Paint inside, float thickness = 0.008f)
    {
        int columns = points.GetLength(0), rows = points.GetLength(1);
        var back = new Vector3[columns, rows];
        for (var i = 0; i < columns; i++)
        {
            for (var j = 0; j < rows; j++)
            {
                var right = points[Math.Min(i + 1, columns - 1), j] - points[Math.Max(i - 1, 0), j];
                var up = points[i, Math.Min(j + 1, rows - 1)] - points[i, Math.Max(j - 1, 0)];
                back[columns - 1 - i, j] = points[i, j] - Mathx.Normalize(Vector3.Cross(up, right)) * thickness;
            }
        }
        NewGroup();
        Net(points, outside);
        Net(back, inside);
        // The hem joins both sides.
        for (var j = 0; j + 1 < rows; j++)
        {
            Quad(points[columns - 1, j], points[columns - 1, j + 1], back[0, j + 1], back[0, j], outside);
            Quad(back[columns - 1, j], back[columns - 1, j + 1], points[0, j + 1], points[0, j], outside);
        }
        for (var i = 0; i + 1 < columns; i++)
        {
            Quad(back[columns - 1 - i, 0], points[i, 0], points[i + 1, 0], back[columns - 2 - i, 0], outside);
            Quad(points[i, rows - 1], back[columns - 1 - i, rows - 1], back[columns - 2 - i, rows - 1], points[i + 1, rows - 1], outside);
        }
    }
}
