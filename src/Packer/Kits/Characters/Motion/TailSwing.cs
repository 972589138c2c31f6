namespace Packer.Characters;

/// <summary>Secondary motion of scarves, capes and coats: a Verlet chain with springs towards its rest shape.</summary>
internal sealed class TailSwing(Skeleton bones, string[] chain)
{
    private const int Substeps = 4;

    private readonly Vector3[] points = new Vector3[chain.Length + 1], before = new Vector3[chain.Length + 1];
    private bool isPlaced;

    /// <summary>The turn of each bone in its parent's space after some time; the wind blows in model space, in metres per second.</summary>
    public Quaternion[] Step(Vector3 parentPosition, Quaternion parentRotation, Vector3 wind, float seconds)
    {
        var parent = bones.ParentOf(chain[0])!;
        var anchor = parentPosition + parentRotation.Rotate(bones[chain[0]] - bones[parent]);
        if (!isPlaced)
        {
            for (var i = 0; i < points.Length; i++)
                points[i] = before[i] = anchor + parentRotation.Rotate(Rest(i) - Rest(0));
            isPlaced = true;
        }
        for (var step = 0; step < Substeps; step++)
            Move(anchor, parentRotation, wind, seconds / Substeps);

        var turns = new Quaternion[chain.Length];
        var above = parentRotation;
        for (var i = 0; i < chain.Length; i++)
        {
            var turn = Quaternion.Normalize(Mathx.FromTo(above.Rotate(Rest(i + 1) - Rest(i)), points[i + 1] - points[i]) * above);
            turns[i] = Quaternion.Normalize(Quaternion.Conjugate(above) * turn);
            above = turn;
        }
        return turns;
    }

    private Vector3 Rest(int i) => i < chain.Length ? bones[chain[i]] : bones[chain[^1]] * 2 - bones[chain[^2]];

    private void Move(Vector3 anchor, Quaternion parentRotation, Vector3 wind, float seconds)
    {
        points[0] = before[0] = anchor;
        // Long chains are scarves, which the air carries; short ones are heavier cloth.
        var lightness = chain.Length * chain.Length / 16f;
        for (var i = 1; i < points.Length; i++)
        {
            var speed = (points[i] - before[i]) * MathF.Exp(-7 * lightness * seconds);
            // Near the body cloth keeps its rest shape; further out it continues straight.
            var length = (Rest(i) - Rest(i - 1)).Length();
            var shape = points[i - 1] + parentRotation.Rotate(Rest(i) - Rest(i - 1));
            var straight = i < 2 ? shape : points[i - 1] + Vector3.Normalize(points[i - 1] - points[i - 2]) * length;
            var pull =
                (shape - points[i]) * (40f / (i * i)) + (straight - points[i]) * 130 + new Vector3(0, -8, 0) + wind * (2.6f * lightness);
            before[i] = points[i];
            points[i] += speed + pull * seconds * seconds;
        }
        for (var i = 1; i < points.Length; i++)
        {
            var length = (Rest(i) - Rest(i - 1)).Length();
            points[i] = points[i - 1] + Vector3.Normalize(points[i] - points[i - 1]) * length;
            // Cloth on the back stays behind the back.
            var local = Quaternion.Conjugate(parentRotation).Rotate(points[i] - anchor);
            var limit = Rest(i).Z - Rest(0).Z + 0.02f;
            if (local.Z > limit)
                points[i] = anchor + parentRotation.Rotate(local with { Z = limit });
        }
    }
}
