/*
 * Computes the brightness and alpha of each effect picture as a function of position alone.
 * FormulaPicture.Paint samples a formula four times per pixel and clamps alpha, so sums above 1
 * are allowed here and simply come out solid. It paints rows in parallel, so a formula must not
 * change shared state; Smoke and Bolt prepare their points once and then only read them. Variation
 * comes from Hash, which repeats for the same kind, and soft edges come from Rise and Fall. Angles
 * start at +y and grow towards +x, hence Atan2(p.X, p.Y).
 */
namespace Packer.Effects;

/// <summary>Procedural particle textures. Those that take a kind have four variants on one sheet.</summary>
internal static class EffectPictures
{
    public static Formula Star(int kind) => p =>
    {
        var alpha = Fall(p.Length(), 0.1f, 0.42f) * 0.9f;
        // Even kinds have five rays and odd kinds six.
        var rays = 5 + kind % 2;
        for (var i = 0; i < rays; i++)
        {
            var length = 0.55f + 0.42f * Hash(kind, i);
            var (along, across) = Turned(p, (i + 0.5f * Hash(kind, i + 20)) / rays);
            // Without the first test a ray would also show on the opposite side of the centre. The
            // second keeps the taper's width above zero, which Fall needs as its upper bound.
            if (along > 0 && along < length)
                alpha = Math.Max(alpha, Fall(Math.Abs(across), 0, 0.15f * (1 - along / length)) * 1.5f);
        }
        return (1, alpha);
    };

    /// <summary>A tongue of fire that points up and is widest near its foot.</summary>
    public static Formula Flame(int kind) => p =>
    {
        var up = (p.Y + 1) / 2;
        var middle = 0.16f * MathF.Sin(up * 5 + kind * 1.6f) * up;
        // The two powers make the width zero at both ends and largest at up = 0.375. Samples lie
        // strictly between -1 and 1, so neither power gets a negative base.
        var width = 0.85f * MathF.Pow(up, 0.45f) * MathF.Pow(1 - up, 0.75f) * (1 + 0.15f * MathF.Sin(up * 13 + kind * 2));
        var inside = 1 - Math.Abs(p.X - middle) / Math.Max(width, 0.001f);
        return (0.8f + 0.2f * inside, Rise(inside, 0, 0.35f));
    };

    /// <summary>A round cloud with light from above.</summary>
    public static Formula Smoke(int kind)
    {
        // Seven puffs sit on a ring of radius 0.48 and the eighth fills the middle. A ring puff's
        // radius is at most 0.48, so the cloud reaches no further than 0.96 and is not cut off by
        // the frame.
        var puffs = Enumerable.Range(0, 8).Select(i =>
        {
            var (sin, cos) = MathF.SinCos((i + 0.6f * Hash(kind, i)) * MathF.Tau / 7);
            return i == 7
                ? (At: Vector2.Zero, Radius: 0.74f)
                : (At: new Vector2(sin, cos) * 0.48f, Radius: 0.36f + 0.12f * Hash(kind, i + 60));
        }).ToArray();
        return p =>
        {
            float alpha = 0, shade = 0, deepest = 0;
            foreach (var (at, radius) in puffs)
            {
                var inside = 1 - Vector2.Distance(p, at) / radius;
                alpha = Math.Max(alpha, Rise(inside, 0, 0.4f));
                // The shade comes from the puff in which the point lies deepest relative to its
                // radius, so each puff appears lit on its own.
                if (inside > deepest)
                {
                    deepest = inside;
                    shade = (p.Y - at.Y) / radius;
                }
            }
            return (0.84f + 0.13f * p.Y + 0.08f * shade, alpha);
        };
    }

    /// <summary>Burning gas: ragged licks with gaps between them. The brightness is the heat, for Shaders/Effects/Fire.</summary>
    public static Formula Blaze(int kind) => p =>
    {
        // Each kind reads a different region of the same noise.
        var at = p + new Vector2(7.3f * kind, 3.1f * kind);
        // Bending the coordinates by a coarse noise turns the fine one's lumps into tongues.
        var bent = at * 2.6f + new Vector2(Noise(at * 1.7f), Noise(at * 1.7f + new Vector2(31, 17))) * 1.6f;
        var lumps = 0.65f * Noise(bent) + 0.35f * Noise(bent * 2.1f);
        // A strong lump can still have positive density at the frame's edge: with lumps = 1 and a
        // length of 1 it is 0.62. The Fall in the next step therefore forces alpha to 0 by 0.98.
        var density = 0.8f - 1.05f * p.Length() + 1.5f * (lumps - 0.42f);
        return (Math.Clamp(density * 0.95f, 0, 1), Rise(density, 0, 0.6f) * Fall(p.Length(), 0.72f, 0.98f));
    };

    public static Formula Bolt(int kind)
    {
        // The points climb from y = -0.98 to 0.98 in steps of 0.28. The first and last stay at x =
        // 0, and the others stray up to 0.45 to either side.
        var points = Enumerable.Range(0, 8).Select(i =>
            new Vector2(i is 0 or 7 ? 0 : (Hash(kind, i) - 0.5f) * 0.9f, -0.98f + i * 0.28f)).ToArray();
        return p =>
        {
            var near = 2f;
            for (var i = 1; i < points.Length; i++)
                near = Math.Min(near, ToLine(p, points[i - 1], points[i]));
            var ends = Fall(Math.Abs(p.Y), 0.7f, 1);
            // A solid core up to 0.02 from the line sits in a faint glow that reaches 0.3.
            return (1, (Fall(near, 0.02f, 0.07f) + 0.4f * Fall(near, 0, 0.3f)) * ends);
        };
    }

    /// <summary>A broken piece with two facets; long ones are splinters.</summary>
    public static Formula Shard(int kind, float width) => p =>
    {
        var inside = 2f;
        var corners = 4 + kind % 2;
        for (var i = 0; i < corners; i++)
        {
            // Each corner is a cutting line, shifted by up to 0.7 of its sector. With four
            // corners, neighbouring directions are then at most 153 degrees apart; at 180 or more
            // the shape would be open on one side.
            var (sin, cos) = MathF.SinCos((i + 0.7f * Hash(kind, i)) * MathF.Tau / corners);
            // The smallest distance to any cutting line is positive only inside them all. Dividing
            // x by width squeezes the shape, to about a quarter for 0.26.
            inside = Math.Min(inside, 0.62f + 0.2f * Hash(kind, i + 9) - Vector2.Dot(new(p.X / width, p.Y), new(sin, cos)));
        }
        var ridge = p.X / width + p.Y * (Hash(kind, 40) - 0.5f);
        return (ridge > 0.08f ? 1 : 0.68f, Rise(inside, 0, 0.04f));
    };

    public static (float, float) Ring(Vector2 p)
    {
        var r = p.Length();
        // A sharp band, full from 0.9 to 0.92, lies over a faint glow that builds up from 0.45.
        return (1, Rise(r, 0.84f, 0.9f) * Fall(r, 0.92f, 0.98f) + 0.35f * Rise(r, 0.45f, 0.9f) * Fall(r, 0.9f, 0.98f));
    }

    /// <summary>A wave that is brightest at its front.</summary>
    public static (float, float) Wave(Vector2 p) => (1, MathF.Pow(Rise(p.Length(), 0.25f, 0.93f), 2) * Fall(p.Length(), 0.92f, 0.99f));

    public static (float, float) Disc(Vector2 p) => (1, Fall(p.Length(), 0.94f, 0.98f));

    public static (float, float) Cog(Vector2 p)
    {
        var r = p.Length();
        // The cosine is positive eight times per turn, which gives eight teeth that reach 0.95
        // with gaps at 0.72.
        var teeth = MathF.Cos(MathF.Atan2(p.X, p.Y) * 8) > 0 ? 0.95f : 0.72f;
        return (p.Y - p.X > 0 ? 1 : 0.75f, Fall(r, teeth - 0.03f, teeth) * Rise(r, 0.28f, 0.31f));
    }

    /// <summary>Cracks that fan out forwards from the centre, 90 degrees wide.</summary>
    public static (float, float) Cracks(Vector2 p)
    {
        float r = p.Length(), angle = MathF.Atan2(p.X, p.Y), alpha = 0;
        if (Math.Abs(angle) > 0.95f || r > 0.97f)
            return (1, 0);
        for (var i = 0; i < 7; i++)
        {
            var step = r * 7 + i * 0.37f;
            // The bend is interpolated between hashes at whole steps, so a crack kinks about every
            // seventh of the radius and stays joined, as both pieces use the same hash at a kink.
            // The i * 0.37 in step staggers the kinks between cracks.
            var bend = Mathx.Lerp(Hash((int)step, i) - 0.5f, Hash((int)step + 1, i) - 0.5f, step % 1) * 0.2f;
            // Multiplying by r turns the angle into an arc length; otherwise the cracks would
            // widen outwards like wedges.
            var away = Math.Abs(angle - (i - 3) * 0.235f - bend) * r;
            var end = 0.7f + 0.27f * Hash(i, 77);
            // The soft edge narrows from 0.047 at the centre to 0.012 at the crack's end. Max
            // keeps it above 0.008 beyond that.
            alpha = Math.Max(alpha, Fall(away, 0.008f, 0.012f + 0.035f * Math.Max(1 - r / end, 0)) * Fall(r, end - 0.1f, end));
        }
        return (1, alpha);
    }

    /// <summary>A blade's sweep, from a thin tail on the left to its point on the right.</summary>
    public static (float, float) Slash(Vector2 p)
    {
        // along runs from 0 to 1 between the angles -0.38 and 0.34 radians.
        float r = p.Length(), along = (MathF.Atan2(p.X, p.Y) + 0.38f) / 0.72f;
        if (along is < 0 or > 1)
            return (1, 0);
        // The added 0.004 keeps the division below from hitting zero at the two ends. The blade is
        // thickest at about along = 0.73.
        var thick = 0.6f * MathF.Pow(along, 0.8f) * MathF.Pow(1 - along, 0.3f) + 0.004f;
        var depth = (0.96f - r) / thick;
        return (1, depth is < 0 or > 1 ? 0 : Rise(depth, 0, 0.08f) * MathF.Pow(1 - depth, 0.8f) * Rise(along, 0, 0.5f));
    }

    public static (float, float) Hexagon(Vector2 p)
    {
        var inside = 0.9f - HexDistance(p);
        return (1, inside < 0 ? 0 : 0.3f + 0.7f * Fall(inside, 0.08f, 0.14f));
    }

    /// <summary>A translucent sphere with a bright rim.</summary>
    public static (float, float) Bubble(Vector2 p)
    {
        var r = p.Length();
        var shine = Fall(Vector2.Distance(p, new(-0.42f, 0.5f)), 0.05f, 0.3f) * 0.35f;
        return (1, (0.1f + 0.75f * MathF.Pow(r, 5) + shine) * Fall(r, 0.95f, 0.98f));
    }

    /// <summary>A translucent sphere tiled with hexagons.</summary>
    public static (float, float) HexBubble(Vector2 p)
    {
        // The cap keeps Asin within its domain in the frame's corners, where the length exceeds 1.
        // Those points still come out clear, because 0.999 is past the final Fall.
        var r = Math.Min(p.Length(), 0.999f);
        // Spherical mapping: cells narrow towards the rim.
        var at = p * (r < 0.01f ? 1 : MathF.Asin(r) / r) * 3.2f;
        var edge = Math.Min(HexEdge(at), 1);
        return (1, (0.14f + 0.55f * MathF.Pow(r, 5) + 0.6f * Fall(edge, 0.03f, 0.1f)) * Fall(r, 0.96f, 0.99f));
    }

    /// <summary>Light that stands on the ground and fades upwards.</summary>
    public static (float, float) Column(Vector2 p)
    {
        var x = Math.Abs(p.X);
        return (1, (0.5f * Fall(x, 0.75f, 0.95f) + 0.5f * Fall(x, 0, 0.6f)) * MathF.Pow((1 - p.Y) / 2, 1.4f) * Rise(p.Y, -0.99f, -0.84f));
    }

    public static (float, float) Thorn(Vector2 p)
    {
        var up = (p.Y + 1) / 2;
        // The centre line bends from x = -0.1 at the foot to 0.25 at the tip, while the width
        // shrinks to nothing.
        var middle = 0.35f * up * up - 0.1f;
        var width = 0.3f * (1 - up);
        var side = p.X - middle;
        return (side > -width * 0.2f ? 1 : 0.66f, Fall(Math.Abs(side), width - 0.03f, width));
    }

    public static (float, float) FivePoints(Vector2 p)
    {
        // Fold the angle onto half of one point, where the edge is a straight line.
        var part = Math.Abs(MathF.Atan2(p.X, p.Y) / MathF.Tau * 5);
        // The rest is the distance to the nearest point of the star, from 0 to 0.5 of a fifth
        // turn. For p on +x the angle gives 1.25, which folds to 0.25 or 18 degrees.
        part = Math.Abs(part - MathF.Round(part));
        var (sin, cos) = MathF.SinCos(part * MathF.Tau / 5);
        Vector2 at = new Vector2(cos, sin) * p.Length(), tip = new(0.95f, 0), notch = new Vector2(0.809f, 0.588f) * 0.45f;
        var way = Vector2.Normalize(notch - tip);
        // The cross product is the signed distance to the edge from tip to notch, negative on the
        // side of the centre: at the origin it is about -0.39, so alpha is 1.
        return (1, Fall((at.X - tip.X) * way.Y - (at.Y - tip.Y) * way.X, -0.02f, 0.02f));
    }

    public static (float, float) Eye(Vector2 p)
    {
        var lid = 0.55f * (1 - p.X * p.X / 0.9f);
        // The lids meet at about |x| = 0.95. Beyond that the band round them would run on to the
        // frame's edge, so it is cut at 0.97.
        var rim = Fall(Math.Abs(Math.Abs(p.Y) - lid), 0.08f, 0.13f) * (Math.Abs(p.X) < 0.97f ? 1 : 0);
        return (1, Math.Max(rim, Fall(p.Length(), 0.24f, 0.29f)));
    }

    public static (float, float) Chevron(Vector2 p)
    {
        var away = Math.Abs(p.Y - 0.35f + Math.Abs(p.X) * 0.8f);
        return (1, Fall(away, 0.2f, 0.25f) * Fall(Math.Abs(p.X), 0.82f, 0.87f));
    }

    public static (float, float) Plus(Vector2 p)
    {
        float x = Math.Abs(p.X), y = Math.Abs(p.Y);
        return (1, Math.Max(Fall(x, 0.24f, 0.28f) * Fall(y, 0.82f, 0.86f), Fall(y, 0.24f, 0.28f) * Fall(x, 0.82f, 0.86f)));
    }

    /// <summary>A shell case, lying on its side.</summary>
    public static (float, float) Case(Vector2 p)
    {
        // From the left: a wide base, a narrow groove and the body.
        var rim = p.X < -0.74f ? 0.3f : p.X < -0.66f ? 0.2f : 0.26f;
        return (0.6f + 0.4f * Fall(Math.Abs(p.Y - 0.08f), 0.02f, 0.16f),
            Fall(Math.Abs(p.Y), rim, rim + 0.03f) * Fall(Math.Abs(p.X), 0.86f, 0.9f));
    }

    /// <summary>An attack telegraph: a sector of the given angle that points forwards, with a bold outline.</summary>
    public static Formula Warning(float degrees) => p =>
    {
        var toSide = (degrees / 2 * Mathx.Deg2Rad - MathF.Abs(MathF.Atan2(p.X, p.Y))) * p.Length();
        // A full circle has no sides. Without the case for 360, toSide would drop to 0 straight
        // behind the centre and draw an outline there.
        var depth = Math.Min(0.98f - p.Length(), degrees < 360 ? toSide : 1);
        return (1, Rise(depth, -0.004f, 0.004f) * (0.26f + 0.74f * Fall(depth, 0.018f, 0.028f)));
    };

    /// <summary>For trails and beams, which run along x.</summary>
    public static (float, float) Line(Vector2 p) => (1, Fall(Math.Abs(p.Y), 0.3f, 0.95f));

    /// <summary>For walls of light: bright at the foot, with bars that rise from it.</summary>
    public static (float, float) Wall(Vector2 p)
    {
        var up = (p.Y + 1) / 2;
        // Four bars fit across the picture, and the cosine has the same value at both edges, so
        // the picture repeats without a seam. The cube narrows the bars.
        var bars = MathF.Pow(0.5f + 0.5f * MathF.Cos(p.X * MathF.PI * 4), 3);
        return (1, Fall(up, 0.05f, 0.08f) + MathF.Pow(1 - up, 1.7f) * (0.45f + 0.4f * bars));
    }

    /// <summary>
    /// Keeps the fraction of a large multiple of a sine, so near inputs give unrelated values
    /// between 0 and 1. Callers add offsets such as 20 or 60 to number to get independent values
    /// for the same kind.
    /// </summary>
    private static float Hash(int kind, int number)
    {
        var value = MathF.Sin(kind * 127.1f + number * 311.7f + 1) * 43758.547f;
        return value - MathF.Floor(value);
    }

    /// <summary>Smooth from 0 to 1, with lumps of size 1.</summary>
    private static float Noise(Vector2 p)
    {
        // Floor is needed before the cast, which alone would round negative coordinates towards
        // zero and merge the cells on either side of it.
        int x = (int)MathF.Floor(p.X), y = (int)MathF.Floor(p.Y);
        float right = Rise(p.X - x, 0, 1), up = Rise(p.Y - y, 0, 1);
        return Mathx.Lerp(
            Mathx.Lerp(Hash(x, y), Hash(x + 1, y), right),
            Mathx.Lerp(Hash(x, y + 1), Hash(x + 1, y + 1), right), up);
    }

    /// <summary>
    /// Splits p into its part along a direction and its part across it. A quarter turn points to
    /// +x, so along is then p.X.
    /// </summary>
    private static (float Along, float Across) Turned(Vector2 p, float turns)
    {
        var (sin, cos) = MathF.SinCos(turns * MathF.Tau);
        return (p.X * sin + p.Y * cos, p.X * cos - p.Y * sin);
    }

    private static float ToLine(Vector2 p, Vector2 a, Vector2 b)
    {
        // The clamp measures to the end points beyond the segment. a and b must differ, as their
        // squared distance is the divisor.
        var part = Math.Clamp(Vector2.Dot(p - a, b - a) / (b - a).LengthSquared(), 0, 1);
        return Vector2.Distance(p, a + (b - a) * part);
    }

    /// <summary>
    /// Equals the distance from the centre to a flat side of the hexagon through p, which has level
    /// sides at top and bottom. Abs folds the plane into one quadrant, where two side directions
    /// are enough.
    /// </summary>
    private static float HexDistance(Vector2 p)
    {
        p = Vector2.Abs(p);
        return Math.Max(p.X * 0.8660254f + p.Y * 0.5f, p.Y);
    }

    /// <summary>The distance to the nearest edge of a honeycomb with cells of height 1.</summary>
    private static float HexEdge(Vector2 p)
    {
        var cell = new Vector2(1.7320508f, 1);
        Vector2 Within(Vector2 q) => new(q.X - MathF.Round(q.X / cell.X) * cell.X, q.Y - MathF.Round(q.Y));
        // The cell centres form two rectangular grids, offset by half a cell. Each Within finds
        // the nearest centre of one grid, and the closer of the two owns the point. The result is
        // 0.5 at a centre and 0 on an edge.
        var a = Within(p);
        var b = Within(p - cell / 2);
        return 0.5f - HexDistance(a.LengthSquared() < b.LengthSquared() ? a : b);
    }

    /// <summary>
    /// Eases from 0 to 1 with no slope at either end: halfway gives 0.5 and a quarter of the way
    /// about 0.16. from and to must differ, because their difference divides.
    /// </summary>
    private static float Rise(float value, float from, float to)
    {
        var part = Math.Clamp((value - from) / (to - from), 0, 1);
        return part * part * (3 - 2 * part);
    }

    private static float Fall(float value, float from, float to) => 1 - Rise(value, from, to);
}
