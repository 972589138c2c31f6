namespace Packer.Characters;

// Cloth hangs on chains of bones of its own; the clips let those swing behind the body.
public sealed partial class Figure
{
    /// <summary>Bones that hang from another one, named name_1, name_2 and so on. Gives the skin that follows them.</summary>
    public Skin Tail(string name, string from, params Vector3[] joints)
    {
        var chain = new (string, Vector3)[joints.Length];
        for (var i = 0; i < joints.Length; i++)
        {
            Bones.Bone($"{name}_{i + 1}", i == 0 ? from : $"{name}_{i}", joints[i]);
            chain[i] = ($"{name}_{i + 1}", joints[i]);
        }
        Bones.Tails.Add([.. chain.Select(joint => joint.Item1)]);
        return Skin.Along(0.08f, [(from, joints[0] + (joints[0] - joints[1])), .. chain]);
    }

    /// <summary>
    /// A piece of cloth around the body, open at the front: from ring to ring of a loft, between two turns.
    /// </summary>
    public void Drape(Loft on, Paint outside, Paint inside, float from, float to, float low, float high, int columns = 12, int rows = 5)
    {
        if (Sculpt.IsCoarse)
        {
            columns = (columns + 1) / 2;
            rows = (rows + 2) / 3;
        }
        var points = new Vector3[columns + 1, rows + 1];
        for (var i = 0; i <= columns; i++)
        {
            for (var j = 0; j <= rows; j++)
                points[i, j] = on.At(to + (from - to) * i / columns, low + (high - low) * j / rows);
        }
        Sculpt.Sheet(points, outside, inside);
    }

    /// <summary>A long band with folds, from its fixed end to its free one.</summary>
    public void Ribbon(Paint outside, Paint inside, Vector3[] path, float width, float endWidth)
    {
        var points = new Vector3[5, path.Length];
        for (var j = 0; j < path.Length; j++)
        {
            var half = (width + (endWidth - width) * j / (path.Length - 1)) / 2;
            var up = Vector3.Normalize(path[Math.Min(j + 1, path.Length - 1)] - path[Math.Max(j - 1, 0)]);
            var back = Vector3.Cross(Vector3.UnitX, up);
            for (var i = 0; i < 5; i++)
                points[i, path.Length - 1 - j] = path[j] + new Vector3((i / 2f - 1) * half, 0, 0) + back * (i % 2 == 0 ? 0.007f : -0.007f);
        }
        Sculpt.Sheet(points, outside, inside);
    }
}
