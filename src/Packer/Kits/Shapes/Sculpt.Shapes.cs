namespace Packer;

// Round and boxy solids.
public sealed partial class Sculpt
{
    /// <summary>A loft's surface, with caps. The paint may vary by its coordinates.</summary>
    public void Add(
        Loft loft, Func<float, float, Paint> paint, int sides = 14, int steps = 2, bool closedStart = true, bool closedEnd = true)
    {
        NewGroup();
        if (IsCoarse)
        {
            sides = Fewer(sides);
            steps = 1;
        }
        var rows = loft.Last * steps + 1;
        var net = new Vector3[sides, rows];
        for (var i = 0; i < sides; i++)
        {
            for (var j = 0; j < rows; j++)
                net[i, j] = loft.At(-i / (float)sides, j / (float)steps);
        }
        Net(net, (i, j) => paint(1 - (i + 0.5f) / sides, (j + 0.5f) / steps), closed: true);
        if (closedStart)
            Close(0, 1);
        if (closedEnd)
            Close(rows - 1, rows - 2);

        void Close(int row, int before)
        {
            var middle = Vector3.Zero;
            for (var i = 0; i < sides; i++)
                middle += net[i, row] / sides;
            for (var i = 0; i < sides; i++)
                Facing(net[i, row] - net[i, before], paint(1 - (i + 0.5f) / sides, row / (float)steps),
                    middle, net[i, row], net[(i + 1) % sides, row]);
        }
    }

    public void Add(Loft loft, Paint paint, int sides = 14, int steps = 2) => Add(loft, (_, _) => paint, sides, steps);

    /// <summary>The coarse LOD drops details smaller than this, in metres.</summary>
    private const float TooSmall = 0.028f;

    private static int Fewer(int sides) => Math.Max(sides * 9 / 20, Math.Min(sides, 4));

    /// <summary>A surface of revolution about the y axis, from a profile of (radius, height) that runs up its outside.</summary>
    public void Lathe(Paint paint, int sides, params (float Radius, float Height)[] profile) => Lathe(_ => paint, sides, profile);

    public void Lathe(Func<int, Paint> paint, int sides, params (float Radius, float Height)[] profile)
    {
        NewGroup();
        if (IsCoarse)
            sides = Fewer(sides);
        var net = new Vector3[sides, profile.Length];
        for (var i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos(-(i + 0.5f) * MathF.Tau / sides);
            for (var j = 0; j < profile.Length; j++)
                net[i, j] = new(sin * profile[j].Radius, profile[j].Height, cos * profile[j].Radius);
        }
        Net(net, (_, j) => paint(j), closed: true);
        for (var i = 0; i < sides; i++)
        {
            var next = (i + 1) % sides;
            Facing(-Vector3.UnitY, paint(0), new(0, profile[0].Height, 0), net[i, 0], net[next, 0]);
            Facing(Vector3.UnitY, paint(profile.Length - 2), new(0, profile[^1].Height, 0),
                net[i, profile.Length - 1], net[next, profile.Length - 1]);
        }
    }

    /// <summary>A lathe that lies along z, its profile running to the front: barrels, tubes, lenses.</summary>
    public void Barrel(Paint paint, int sides, params (float Radius, float Z)[] profile) =>
        Within(Vector3.Zero, new Vector3(90, 0, 0), () => Lathe(paint, sides, profile));

    /// <summary>A flat ring about the y axis; with a dash of n, every n-th part is left out.</summary>
    public void Hoop(Paint paint, float inner, float outer, float low, float high, int sides = 32, int dash = 0)
    {
        NewGroup();
        (float Radius, float Height)[] corners = [(inner, low), (inner, high), (outer, high), (outer, low)];
        for (var i = 0; i < sides; i++)
        {
            if (dash > 0 && i % dash == 0)
                continue;
            for (var j = 0; j < 4; j++)
            {
                var a = corners[j];
                var b = corners[(j + 1) % 4];
                var direction = j switch { 0 => -At(i + 0.5f, (1, 0)), 1 => Vector3.UnitY, 2 => At(i + 0.5f, (1, 0)), _ => -Vector3.UnitY };
                Facing(direction, paint, At(i, a), At(i, b), At(i + 1, b), At(i + 1, a));
            }
        }

        Vector3 At(float side, (float Radius, float Height) corner)
        {
            var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
            return new(sin * corner.Radius, corner.Height, cos * corner.Radius);
        }
    }

    public void Ball(Vector3 center, Vector3 radius, Paint paint, int sides = 12, int rows = 7)
    {
        if (IsCoarse && Math.Max(radius.X, Math.Max(radius.Y, radius.Z)) < TooSmall)
            return;
        if (IsCoarse)
            rows = Math.Min(rows, 4);
        var profile = new (float, float)[rows + 1];
        for (var j = 0; j <= rows; j++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * j / rows);
            profile[j] = (sin, -cos);
        }
        Within(Matrix4x4.CreateScale(radius) * Matrix4x4.CreateTranslation(center), () => Lathe(paint, sides, profile));
    }

    /// <summary>A bevelled box. Its top may taper, and shift to the front.</summary>
    public void Box(Vector3 center, Vector3 size, Paint paint, float bevel = 0.01f, float taper = 1, float shift = 0)
    {
        if (IsCoarse && Math.Max(size.X, Math.Max(size.Y, size.Z)) < TooSmall * 2)
            return;
        NewGroup();
        if (IsCoarse)
            bevel = 0;
        var half = size / 2;
        bevel = Math.Min(bevel, Math.Min(half.X, Math.Min(half.Y, half.Z)) * 0.9f);
        // Each face is the rectangle inside its bevels; the bevels join the faces.
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            Face(side, 0);
            Face(side, 1);
            Face(side, 2);
            foreach (var other in (ReadOnlySpan<float>)[-1, 1])
            {
                Edge(0, 1, side, other);
                Edge(1, 2, side, other);
                Edge(2, 0, side, other);
                foreach (var third in (ReadOnlySpan<float>)[-1, 1])
                {
                    var sign = new Vector3(side, other, third);
                    Facing(sign, paint, Corner(sign, 0), Corner(sign, 1), Corner(sign, 2));
                }
            }
        }

        void Face(float side, int axis)
        {
            int u = (axis + 1) % 3, v = (axis + 2) % 3;
            Vector3 Sign(float a, float b)
            {
                var sign = default(Vector3);
                sign[axis] = side;
                sign[u] = a;
                sign[v] = b;
                return sign;
            }
            Facing(Sign(0, 0), paint, Corner(Sign(-1, -1), axis), Corner(Sign(1, -1), axis),
                Corner(Sign(1, 1), axis), Corner(Sign(-1, 1), axis));
        }

        void Edge(int axis, int other, float a, float b)
        {
            var along = 3 - axis - other;
            Vector3 low = default, high, direction;
            low[axis] = a;
            low[other] = b;
            low[along] = -1;
            high = low;
            direction = low;
            high[along] = 1;
            direction[along] = 0;
            Facing(direction, paint, Corner(low, axis), Corner(high, axis), Corner(high, other), Corner(low, other));
        }

        // The corner of the face that looks along an axis.
        Vector3 Corner(Vector3 sign, int axis)
        {
            var inset = new Vector3(bevel);
            inset[axis] = 0;
            var p = sign * (half - inset);
            var up = (p.Y + half.Y) / size.Y;
            var narrow = 1 + (taper - 1) * up;
            return center + new Vector3(p.X * narrow, p.Y, p.Z * narrow + shift * up);
        }
    }

    /// <summary>A tube along a path, with a linearly changing radius. A flatness below 1 squashes it into a ribbon.</summary>
    public void Tube(Paint paint, float start, float end, Vector3[] path, int sides = 8, float flat = 1, Vector3? up = null)
    {
        if (IsCoarse && Math.Max(start, end) < TooSmall * 0.4f)
            return;
        // The axis that the path follows least.
        var front = up ?? ((Vector3[])[Vector3.UnitZ, Vector3.UnitY, Vector3.UnitX])
            .MinBy(axis =>
                path.Skip(1).Zip(path, (to, from) => Math.Abs(Vector3.Dot(Vector3.Normalize(to - from), axis))).Max() > 0.9f ? 1 : 0);
        var rings = path.Select((point, i) =>
        {
            var radius = start + (end - start) * i / (path.Length - 1);
            return new Ring(point, radius, radius * flat, radius * flat);
        });
        Add(new Loft([.. rings]) { Front = front }, paint, sides, 1);
    }
}
