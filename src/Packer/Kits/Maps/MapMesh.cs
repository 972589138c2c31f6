namespace Packer.Maps;

/// <summary>
/// Bakes a map's geometry into models: smooth normals, ray-traced vertex ambient occlusion, adaptive subdivision where the occlusion needs
/// it, and chunks small enough for frustum culling.
/// </summary>
internal sealed class MapMesh
{
    private const float ChunkSize = 5, GroundChunkSize = 20, HardEdge = 0.5f, MinEdgeLength = 1.3f, MaxEdgeLength = 7, Tolerance = 0.13f;

    private readonly record struct GridPoint(int X, int Y, int Z);

    private readonly SkyView sky;
    private readonly List<Vector3> points = [], normals = [];
    private readonly List<float> light = [];
    private readonly Dictionary<(GridPoint, GridPoint), int> vertices = [];
    private readonly Dictionary<(int, int), int> middles = [];
    private List<(int A, int B, int C, Paint Paint)> triangles = [];

    private readonly bool isTown;

    private MapMesh(SkyView sky, bool isTown)
    {
        this.sky = sky;
        this.isTown = isTown;
    }

    /// <param name="pivots">The origins of a layer's parts, which the vertex shader uses as pivots for animated ones.</param>
    public static Dictionary<MapLayer, ModelData> Make(Dictionary<MapLayer, Sculpt> sculptures, Func<MapLayer, Vector2[]> pivots)
    {
        var sky = new SkyView(sculptures.Where(pair => pair.Key != MapLayer.Sea).SelectMany(pair => pair.Value.Faces));
        return sculptures.ToDictionary(pair => pair.Key, pair =>
        {
            var mesh = new MapMesh(sky, pair.Key is MapLayer.Town);
            mesh.Add(pair.Value.Faces);
            if (pair.Key is MapLayer.Town)
                mesh.Refine();
            mesh.FillBuried();
            return mesh.ToChunks(pair.Key, pair.Key is MapLayer.Afloat or MapLayer.Birds ? pivots(pair.Key) : []);
        });
    }

    private void Add(IReadOnlyList<Sculpt.Face> faces)
    {
        var normals = new Vector3[faces.Count];
        Dictionary<(GridPoint, int), List<int>> around = [];
        for (var i = 0; i < faces.Count; i++)
        {
            var face = faces[i];
            normals[i] = Vector3.Cross(face.B - face.A, face.C - face.A);
            foreach (var corner in (ReadOnlySpan<Vector3>)[face.A, face.B, face.C])
            {
                var key = (Quantize(corner), face.Group);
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
                foreach (var other in around[(Quantize(point), face.Group)])
                {
                    if (Vector3.Dot(own, Vector3.Normalize(normals[other])) > HardEdge)
                        sum += normals[other];
                }
                // Sink props slightly into the ground, so that no light leaks under their bevels.
                var isAtGround = isTown && point.Y is > -0.01f and < 0.085f;
                return Vertex(isAtGround ? point - new Vector3(0, 0.09f, 0) : point, Vector3.Normalize(sum));
            }
        }
        BakeOcclusion(0);
    }

    /// <summary>Buildings are unions of boxes, so many of their faces are buried and can be dropped.</summary>
    private bool IsHidden(Sculpt.Face face, Vector3 normal)
    {
        var middle = (face.A + face.B + face.C) / 3;
        // Sample large faces densely: they may be exposed anywhere.
        var radius = Math.Max(Vector3.Distance(face.A, middle), Vector3.Distance(face.B, middle));
        radius = Math.Max(radius, Vector3.Distance(face.C, middle));
        var steps = Math.Clamp((int)(radius / 0.12f), 1, 24);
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
        var direction = new GridPoint((int)MathF.Round(normal.X * 50), (int)MathF.Round(normal.Y * 50), (int)MathF.Round(normal.Z * 50));
        var key = (Quantize(point), direction);
        if (vertices.TryGetValue(key, out var index))
            return index;
        vertices[key] = index = points.Count;
        points.Add(point);
        normals.Add(normal);
        return index;
    }

    private static GridPoint Quantize(Vector3 p) =>
        new((int)MathF.Round(p.X * 2000), (int)MathF.Round(p.Y * 2000), (int)MathF.Round(p.Z * 2000));

    private void BakeOcclusion(int from)
    {
        var light = new float[points.Count - from];
        Parallel.For(0, light.Length, i => light[i] = sky.At(points[from + i], normals[from + i]));
        this.light.AddRange(light);
    }

    /// <summary>
    /// Splits edges whose midpoint's occlusion differs from the interpolated one. Each edge is decided once for all its triangles, which
    /// avoids T-junctions.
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
            BakeOcclusion(known);
            foreach (var edge in asked)
            {
                var middle = middles[edge];
                var (a, b) = edge;
                var length = Vector3.Distance(points[a], points[b]);
                // With a buried end there is nothing to interpolate, so split long edges to find an exposed sample.
                var isWhole = float.IsNaN(light[a] + light[b])
                    ? float.IsNaN(light[middle]) || length < 2.6f
                    : length < MaxEdgeLength && Math.Abs(light[middle] - (light[a] + light[b]) / 2) < Tolerance;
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
                if (Vector3.Distance(points[a], points[b]) < MinEdgeLength)
                {
                    middles[edge] = -1;
                    return;
                }
                middles[edge] = Vertex((points[a] + points[b]) / 2, Vector3.Normalize(normals[a] + normals[b]));
                asked.Add(edge);
            }
        }
    }

    /// <summary>Buried vertices take their neighbours' occlusion, or their darkness would bleed onto visible surfaces.</summary>
    private void FillBuried()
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
        // Rotate until the first edge is split, and with two splits the second one too.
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

    private ModelData ToChunks(MapLayer layer, Vector2[] pivots)
    {
        var whole = layer is not (MapLayer.Town or MapLayer.Ground or MapLayer.Afloat);
        // Likely occluders first, to reduce overdraw: the ground's upper layers, elsewhere the least occluded faces.
        triangles = [.. triangles.OrderByDescending(t =>
            layer is MapLayer.Ground ? points[t.A].Y : MathF.Round((light[t.A] + light[t.B] + light[t.C]) * 2))];
        var size = layer is MapLayer.Ground ? GroundChunkSize : ChunkSize;
        var chunks = triangles.GroupBy(t =>
        {
            var middle = (points[t.A] + points[t.B] + points[t.C]) / 3;
            return whole ? (0, 0) : ((int)MathF.Floor(middle.X / size), (int)MathF.Floor(middle.Z / size));
        });
        var model = new ModelData();
        foreach (var chunk in chunks.OrderBy(chunk => chunk.Key))
        {
            var name = whole ? layer.ToString() : $"{layer} {chunk.Key.Item1} {chunk.Key.Item2}";
            var mesh = Simplify(MeshOf(chunk, pivots), layer);
            model.Nodes.Add(new(name, -1, Vector3.Zero, Quaternion.Identity, Vector3.One));
            model.Parts.Add(new() { Node = model.Nodes.Count - 1, Mesh = mesh, Materials = [MaterialOf(layer)] });
        }
        return model;
    }

    /// <summary>
    /// Removes the redundant vertices that subdivision left, most aggressively in the far layer. The ground keeps its grid.
    /// </summary>
    private static MeshData Simplify(MeshData mesh, MapLayer layer) =>
        layer is MapLayer.Ground or MapLayer.BombSites
            ? mesh
            : MeshSimplifier.Make(mesh, layer is MapLayer.Far ? 0.015f : 0.002f) ?? mesh;

    private static string MaterialOf(MapLayer layer) => layer switch
    {
        MapLayer.Ground or MapLayer.BombSites => "Materials/Paving",
        MapLayer.Sea => "Materials/Water",
        MapLayer.Afloat => "Materials/Afloat",
        MapLayer.Birds => "Materials/Birds",
        _ => "Materials/Scenery",
    };

    private MeshData MeshOf(IEnumerable<(int A, int B, int C, Paint Paint)> triangles, Vector2[] pivots)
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
            Uv2 = pivots.Length == 0 ? [] : [.. corners.Select(corner => NearestPivot(points[corner.Vertex]))],
            Colors = [.. corners.Select(corner => corner.Paint.Color.WithAlpha(light[corner.Vertex]).ToRgba8())],
            Triangles = [.. indices],
        };

        Vector2 NearestPivot(Vector3 point) => pivots.MinBy(pivot => Vector2.DistanceSquared(pivot, new(point.X, point.Z)));
    }
}
