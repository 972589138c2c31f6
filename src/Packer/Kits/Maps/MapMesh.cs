using Vyr;

namespace Packer;

/// <summary>
/// Turns the sculptures of a map into models: soft normals, corner shadow from rays over the whole map, more vertices only where that
/// shadow needs them, and pieces small enough to be left out when nobody looks at them.
/// </summary>
internal sealed class MapMesh
{
    private const float PieceSize = 5, HardEdge = 0.5f, Shortest = 1.3f, Longest = 7, Tolerance = 0.13f;

    private readonly record struct Place(int X, int Y, int Z);

    private readonly SkyView sky;
    private readonly List<Vector3> points = [], normals = [];
    private readonly List<float> light = [];
    private readonly Dictionary<(Place, Place), int> vertices = [];
    private readonly Dictionary<(int, int), int> middles = [];
    private List<(int A, int B, int C, Paint Paint)> triangles = [];

    private readonly bool isTown;

    private MapMesh(SkyView sky, bool isTown)
    {
        this.sky = sky;
        this.isTown = isTown;
    }

    /// <param name="places">Where the parts of a layer stand: things that move do so around their own place.</param>
    public static Dictionary<MapLayer, ModelData> Make(Dictionary<MapLayer, Sculpt> sculptures, Func<MapLayer, Vector2[]> places)
    {
        var sky = new SkyView(sculptures.Where(pair => pair.Key != MapLayer.Sea).SelectMany(pair => pair.Value.Faces));
        return sculptures.ToDictionary(pair => pair.Key, pair =>
        {
            var mesh = new MapMesh(sky, pair.Key is MapLayer.Town);
            mesh.Add(pair.Value.Faces);
            if (pair.Key is MapLayer.Town)
                mesh.Refine();
            mesh.LightHidden();
            return mesh.Cut(pair.Key, pair.Key is MapLayer.Afloat or MapLayer.Birds ? places(pair.Key) : []);
        });
    }

    private void Add(IReadOnlyList<Sculpt.Face> faces)
    {
        var normals = new Vector3[faces.Count];
        Dictionary<(Place, int), List<int>> around = [];
        for (var i = 0; i < faces.Count; i++)
        {
            var face = faces[i];
            normals[i] = Vector3.Cross(face.B - face.A, face.C - face.A);
            foreach (var corner in (ReadOnlySpan<Vector3>)[face.A, face.B, face.C])
            {
                var key = (PlaceOf(corner), face.Group);
                if (!around.TryGetValue(key, out var list))
                    around[key] = list = [];
                list.Add(i);
            }
        }
        var hidden = new bool[faces.Count];
        Parallel.For(0, hidden.Length, i => hidden[i] = IsHidden(faces[i], Mathx.Normalize(normals[i])));
        for (var i = 0; i < faces.Count; i++)
        {
            var face = faces[i];
            if (hidden[i])
                continue;
            triangles.Add((Corner(face.A), Corner(face.B), Corner(face.C), face.Paint));

            int Corner(Vector3 point)
            {
                var own = Vector3.Normalize(normals[i]);
                var sum = Vector3.Zero;
                foreach (var other in around[(PlaceOf(point), face.Group)])
                {
                    if (Vector3.Dot(own, Vector3.Normalize(normals[other])) > HardEdge)
                        sum += normals[other];
                }
                // What stands on the ground goes into it a little, so that no light shines through below its bevels.
                return Vertex(isTown && point.Y is > -0.01f and < 0.085f ? point - new Vector3(0, 0.09f, 0) : point, Vector3.Normalize(sum));
            }
        }
        MeasureNew(0);
    }

    /// <summary>Most of what boxes add to a building lies inside it. Nobody will see that.</summary>
    private bool IsHidden(Sculpt.Face face, Vector3 normal)
    {
        var middle = (face.A + face.B + face.C) / 3;
        // Large faces may show somewhere in between.
        var steps = Math.Clamp((int)(Math.Max(Vector3.Distance(face.A, middle), Math.Max(Vector3.Distance(face.B, middle), Vector3.Distance(face.C, middle))) / 0.12f), 1, 24);
        for (var i = 0; i <= steps; i++)
        {
            for (var j = 0; j <= steps - i; j++)
            {
                var place = face.A + (face.B - face.A) * ((float)i / steps) + (face.C - face.A) * ((float)j / steps);
                if (!sky.IsBuried(Vector3.Lerp(place, middle, 0.08f), normal))
                    return false;
            }
        }
        return true;
    }

    private int Vertex(Vector3 point, Vector3 normal)
    {
        var key =
            (PlaceOf(point), new Place((int)MathF.Round(normal.X * 50), (int)MathF.Round(normal.Y * 50), (int)MathF.Round(normal.Z * 50)));
        if (vertices.TryGetValue(key, out var index))
            return index;
        vertices[key] = index = points.Count;
        points.Add(point);
        normals.Add(normal);
        return index;
    }

    private static Place PlaceOf(Vector3 p) =>
        new((int)MathF.Round(p.X * 2000), (int)MathF.Round(p.Y * 2000), (int)MathF.Round(p.Z * 2000));

    private void MeasureNew(int from)
    {
        var light = new float[points.Count - from];
        Parallel.For(0, light.Length, i => light[i] = sky.At(points[from + i], normals[from + i]));
        this.light.AddRange(light);
    }

    /// <summary>
    /// Splits edges whose middle is lighter or darker than its ends suggest. An edge is judged once for all triangles on it, so no gaps
    /// open.
    /// </summary>
    private void Refine()
    {
        for (var round = 0; round < 6; round++)
        {
            var known = points.Count;
            List<(int, int)> asked = [];
            foreach (var (a, b, c, _) in triangles)
            {
                Ask(a, b);
                Ask(b, c);
                Ask(c, a);
            }
            MeasureNew(known);
            foreach (var edge in asked)
            {
                var middle = middles[edge];
                var (a, b) = edge;
                var length = Vector3.Distance(points[a], points[b]);
                // Where an end is hidden, only places in between can tell the light.
                var isWhole = float.IsNaN(light[a] + light[b])
                    ? float.IsNaN(light[middle]) || length < 2.6f
                    : length < Longest && Math.Abs(light[middle] - (light[a] + light[b]) / 2) < Tolerance;
                if (isWhole)
                    middles[edge] = -1;
            }
            var before = triangles.Count;
            triangles = [.. triangles.SelectMany(Split)];
            if (triangles.Count == before)
                break;

            void Ask(int a, int b)
            {
                var edge = Edge(a, b);
                if (middles.ContainsKey(edge))
                    return;
                if (Vector3.Distance(points[a], points[b]) < Shortest)
                {
                    middles[edge] = -1;
                    return;
                }
                middles[edge] = Vertex((points[a] + points[b]) / 2, Vector3.Normalize(normals[a] + normals[b]));
                asked.Add(edge);
            }
        }
    }

    /// <summary>Corners that lie inside something take the light of those beside them, or their darkness would show around it.</summary>
    private void LightHidden()
    {
        for (var round = 0; round < 4; round++)
        {
            Dictionary<int, (float Sum, int Count)> beside = [];
            foreach (var (a, b, c, _) in triangles)
            {
                Take(a, b);
                Take(b, c);
                Take(c, a);
            }
            foreach (var (vertex, (sum, count)) in beside)
                light[vertex] = sum / count;

            void Take(int a, int b)
            {
                if (float.IsNaN(light[a]))
                    (a, b) = (b, a);
                if (float.IsNaN(light[a]) || !float.IsNaN(light[b]))
                    return;
                var (sum, count) = beside.GetValueOrDefault(b);
                beside[b] = (sum + light[a], count + 1);
            }
        }
        for (var i = 0; i < light.Count; i++)
            light[i] = float.IsNaN(light[i]) ? 0.3f : light[i];
    }

    private static (int, int) Edge(int a, int b) => a < b ? (a, b) : (b, a);

    private IEnumerable<(int, int, int, Paint)> Split((int A, int B, int C, Paint Paint) t)
    {
        var (a, b, c, paint) = t;
        int ab = middles[Edge(a, b)], bc = middles[Edge(b, c)], ca = middles[Edge(c, a)];
        // Turned so that the first edge is split, and with two of them the second one too.
        for (var turn = 0; turn < 2 && (ab < 0 || ca >= 0 && bc < 0); turn++)
            (a, b, c, ab, bc, ca) = (b, c, a, bc, ca, ab);
        return (ab >= 0, bc >= 0, ca >= 0) switch
        {
            (false, _, _) => [t],
            (true, false, _) => [(a, ab, c, paint), (ab, b, c, paint)],
            (true, true, false) => [(ab, b, bc, paint), (a, ab, bc, paint), (a, bc, c, paint)],
            _ => [(a, ab, ca, paint), (ab, b, bc, paint), (ca, bc, c, paint), (ab, bc, ca, paint)],
        };
    }

    private ModelData Cut(MapLayer layer, Vector2[] places)
    {
        var whole = layer is not (MapLayer.Town or MapLayer.Ground or MapLayer.Afloat);
        // What hides other things comes first, so that little is painted in vain: on the ground the upper layers, elsewhere what light
        // reaches.
        triangles = [.. triangles.OrderByDescending(t => layer is MapLayer.Ground ? points[t.A].Y : MathF.Round((light[t.A] + light[t.B] + light[t.C]) * 2))];
        var pieces = triangles.GroupBy(t =>
        {
            var middle = (points[t.A] + points[t.B] + points[t.C]) / 3;
            return whole ? (0, 0) : ((int)MathF.Floor(middle.X / PieceSize), (int)MathF.Floor(middle.Z / PieceSize));
        });
        var model = new ModelData();
        foreach (var piece in pieces.OrderBy(piece => piece.Key))
        {
            model.Nodes.Add(new(whole ? layer.ToString() : $"{layer} {piece.Key.Item1} {piece.Key.Item2}", -1, Vector3.Zero, Quaternion.Identity, Vector3.One));
            model.Parts.Add(new() { Node = model.Nodes.Count - 1, Mesh = Lean(MeshOf(piece, places), layer), Materials = [MaterialOf(layer)] });
        }
        return model;
    }

    /// <summary>Splitting leaves vertices that are not needed, least of all in the far layer. The ground keeps its grid.</summary>
    private static MeshData Lean(MeshData mesh, MapLayer layer) =>
        layer is MapLayer.Ground or MapLayer.BombSites ? mesh
            : MeshSimplifier.Make(mesh, layer is MapLayer.Far ? 0.015f : 0.002f) ?? mesh;

    private static string MaterialOf(MapLayer layer) => layer switch
    {
        MapLayer.Ground or MapLayer.BombSites => "Materials/Paving",
        MapLayer.Sea => "Materials/Water",
        MapLayer.Afloat => "Materials/Afloat",
        MapLayer.Birds => "Materials/Birds",
        _ => "Materials/Scenery",
    };

    private MeshData MeshOf(IEnumerable<(int A, int B, int C, Paint Paint)> triangles, Vector2[] places)
    {
        Dictionary<(int, Paint), int> known = [];
        List<(int Vertex, Paint Paint)> corners = [];
        List<int> indices = [];
        foreach (var (a, b, c, paint) in triangles)
        {
            foreach (var vertex in (ReadOnlySpan<int>)[a, b, c])
            {
                if (!known.TryGetValue((vertex, paint), out var index))
                {
                    known[(vertex, paint)] = index = corners.Count;
                    corners.Add((vertex, paint));
                }
                indices.Add(index);
            }
        }
        return new()
        {
            Positions = [.. corners.Select(corner => points[corner.Vertex])],
            Normals = [.. corners.Select(corner => normals[corner.Vertex])],
            Uv = [.. corners.Select(corner => new Vector2(corner.Paint.Shine, corner.Paint.Mark))],
            Uv2 = places.Length == 0 ? [] : [.. corners.Select(corner => places.MinBy(place => Vector2.DistanceSquared(place, new(points[corner.Vertex].X, points[corner.Vertex].Z))))],
            Colors = [.. corners.Select(corner => corner.Paint.Color.WithAlpha(light[corner.Vertex]).ToRgba8())],
            Triangles = [.. indices],
        };
    }
}
