namespace Packer;

/// <summary>
/// Collects a procedural model's faces. Shapes are added in the space of the enclosing <see cref="Within(Matrix4x4, Action)"/> calls, with
/// the current <see cref="Skin"/>.
/// </summary>
public sealed partial class Sculpt
{
    internal readonly record struct Face(Vector3 A, Vector3 B, Vector3 C, Paint Paint, Skin Skin, bool Mirrored, int Group);

    private readonly List<Face> faces = [];
    private Matrix4x4 place = Matrix4x4.Identity;
    private bool mirrored;
    private int group;

    /// <summary>The skin weights of the faces that are added from now on.</summary>
    public Skin Skin { get; set; } = Skin.To("");

    /// <summary>Builds the coarse LOD: fewer sides, no bevels.</summary>
    public bool IsCoarse { get; init; }

    internal IReadOnlyList<Face> Faces => faces;

    public void Within(Matrix4x4 place, Action build)
    {
        var outer = this.place;
        this.place = place * outer;
        build();
        this.place = outer;
    }

    public void Within(Vector3 position, Quaternion rotation, Action build) =>
        Within(Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position), build);

    public void Within(Vector3 position, Vector3 euler, Action build) => Within(position, Mathx.Euler(euler), build);

    /// <summary>Builds the right side as written, and the left side as its mirror image with the left side's bones.</summary>
    public void BothSides(Action build)
    {
        build();
        mirrored = !mirrored;
        build();
        mirrored = !mirrored;
    }

    /// <summary>Gives every face so far a new paint, chosen by its old paint, its centre and its normal.</summary>
    public void Repaint(Func<Paint, Vector3, Vector3, Paint> choose)
    {
        for (var i = 0; i < faces.Count; i++)
        {
            var face = faces[i];
            var normal = Vector3.Normalize(Vector3.Cross(face.B - face.A, face.C - face.A));
            faces[i] = face with { Paint = choose(face.Paint, (face.A + face.B + face.C) / 3, normal) };
        }
    }

    /// <summary>Starts a new smoothing group. Normals are shared only within a group.</summary>
    public void NewGroup() => group++;

    /// <summary>Clockwise seen from outside.</summary>
    public void Triangle(Vector3 a, Vector3 b, Vector3 c, Paint paint)
    {
        a = Vector3.Transform(a, place);
        b = Vector3.Transform(b, place);
        c = Vector3.Transform(c, place);
        if (Vector3.Cross(b - a, c - a).LengthSquared() < 1e-14f)
            return;
        if (mirrored)
            (a, b, c) = (Mirror(a), Mirror(c), Mirror(b));
        faces.Add(new(a, b, c, paint, Skin, mirrored, group));
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Paint paint)
    {
        // Split a non-planar quad along its shorter diagonal.
        if ((a - c).LengthSquared() <= (b - d).LengthSquared())
        {
            Triangle(a, b, c, paint);
            Triangle(a, c, d, paint);
        }
        else
        {
            Triangle(a, b, d, paint);
            Triangle(b, c, d, paint);
        }
    }

    /// <summary>Adds a triangle or quad of either winding, facing the given direction.</summary>
    private void Facing(Vector3 direction, Paint paint, Vector3 a, Vector3 b, Vector3 c, Vector3? d = null)
    {
        var turned = Vector3.Dot(Vector3.Cross(b - a, c - a), direction) < 0;
        if (d is { } last)
            Quad(a, turned ? last : b, c, turned ? b : last, paint);
        else
            Triangle(a, turned ? c : b, turned ? b : c, paint);
    }

    /// <summary>A grid of points. Seen from outside, the first index runs to the right and the second one up.</summary>
    public void Net(Vector3[,] points, Func<int, int, Paint> paint, bool closed = false)
    {
        int columns = points.GetLength(0), rows = points.GetLength(1);
        for (var i = 0; i < (closed ? columns : columns - 1); i++)
        {
            var next = (i + 1) % columns;
            for (var j = 0; j + 1 < rows; j++)
                Quad(points[i, j], points[i, j + 1], points[next, j + 1], points[next, j], paint(i, j));
        }
    }

    public void Net(Vector3[,] points, Paint paint, bool closed = false) => Net(points, (_, _) => paint, closed);

    internal static Vector3 Mirror(Vector3 v) => v with { X = -v.X };
}
