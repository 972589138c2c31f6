/*
 * Builds the vertex and triangle arrays of simple solids and a rectangle, centred on the origin.
 * Box, Sphere and Quad compute their own vertices, while Capsule takes a finished Sphere and moves
 * its halves apart. A call fills a new MeshData and shares no state with other calls, so a caller
 * may change the result, as Capsule does. All vertices get one color, white if none is given.
 */
namespace Engine;

/// <summary>Primitive meshes for tests, tools and placeholders.</summary>
public static class Shapes
{
    /// <summary>A box around the origin with flat sides.</summary>
    public static MeshData Box(Vector3 size, Color? color = null)
    {
        // Corners are not shared between sides, because each side needs its own normal to look
        // flat: 6 * 4 = 24 vertices and 6 * 2 * 3 = 36 indices.
        var mesh = new MeshData
        {
            Positions = new Vector3[24],
            Normals = new Vector3[24],
            Uv = new Vector2[24],
            Colors = new uint[24],
            Triangles = new int[36],
        };
        ReadOnlySpan<Vector3> sides = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];
        for (var side = 0; side < 6; side++)
        {
            var normal = sides[side];
            // The top and bottom need another up vector: the cross product of parallel vectors is
            // zero, which would collapse the side to a line.
            var up = Math.Abs(normal.Y) > 0.5f ? Vector3.UnitZ : Vector3.UnitY;
            var right = Vector3.Cross(normal, up);
            for (var i = 0; i < 4; i++)
            {
                // Clockwise from the lower left, seen from outside.
                float x = i < 2 ? -1 : 1, y = i is 1 or 2 ? 1 : -1;
                // The sum is a corner of a cube from -1 to 1, hence the half. With size (2, 4, 6),
                // corner 0 of the first side is (1, -1, -1) and becomes (1, -2, -3).
                mesh.Positions[side * 4 + i] = (normal + right * x + up * y) * size / 2;
                mesh.Normals[side * 4 + i] = normal;
            }
            ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
            for (var i = 0; i < 6; i++)
                mesh.Triangles[side * 6 + i] = side * 4 + corners[i];
        }
        Array.Fill(mesh.Colors, (color ?? Color.White).ToRgba8());
        return mesh;
    }

    /// <summary>
    /// Lays a grid over the sphere, from the top pole down and once around. The last column repeats
    /// the positions of the first, so 12 rings give 13 * 25 = 325 vertices.
    /// </summary>
    public static MeshData Sphere(float radius, Color? color = null, int rings = 12)
    {
        var columns = rings * 2;
        var count = (rings + 1) * (columns + 1);
        var mesh = new MeshData
        {
            Positions = new Vector3[count],
            Normals = new Vector3[count],
            Uv = new Vector2[count],
            Colors = new uint[count],
            Triangles = new int[rings * columns * 6],
        };
        var v = 0;
        var t = 0;
        for (var ring = 0; ring <= rings; ring++)
        {
            for (var column = 0; column <= columns; column++, v++)
            {
                float pitch = MathF.PI * ring / rings, yaw = MathF.Tau * column / columns;
                mesh.Normals[v] = new(MathF.Sin(pitch) * MathF.Sin(yaw), MathF.Cos(pitch), MathF.Sin(pitch) * MathF.Cos(yaw));
                mesh.Positions[v] = mesh.Normals[v] * radius;
                // The last ring and column only close the cells before them and start none; v
                // still advances.
                if (ring == rings || column == columns)
                    continue;
                // A row holds columns + 1 vertices, so that is the step to the vertex below. With
                // 24 columns, the cell at 0 uses 0, 26, 1 and 0, 25, 26.
                ReadOnlySpan<int> corners = [v, v + columns + 2, v + 1, v, v + columns + 1, v + columns + 2];
                corners.CopyTo(mesh.Triangles.AsSpan(t));
                t += 6;
            }
        }
        Array.Fill(mesh.Colors, (color ?? Color.White).ToRgba8());
        return mesh;
    }

    /// <summary>An upright capsule; the height includes both caps.</summary>
    public static MeshData Capsule(float radius, float height, Color? color = null)
    {
        // An odd ring count leaves no vertices on the equator, where the sphere is pulled apart.
        var mesh = Sphere(radius, color, 13);
        // With radius 0.5 and height 2, the halves move by 0.5 each, and the top rises from 0.5 to
        // 1. The band between the two middle rows stretches into the wall.
        for (var i = 0; i < mesh.Positions.Length; i++)
            mesh.Positions[i].Y += MathF.CopySign(height / 2 - radius, mesh.Positions[i].Y);
        return mesh;
    }

    /// <summary>Lies flat and faces up, or stands and faces −z.</summary>
    public static MeshData Quad(float width, float height, bool stands = false, Color? color = null)
    {
        float x = width / 2, y = height / 2;
        var mesh = new MeshData
        {
            Positions = stands
                ? [new(-x, -y, 0), new(-x, y, 0), new(x, y, 0), new(x, -y, 0)]
                : [new(-x, 0, -y), new(-x, 0, y), new(x, 0, y), new(x, 0, -y)],
            Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            Normals = new Vector3[4],
            Colors = new uint[4],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        Array.Fill(mesh.Normals, stands ? -Vector3.UnitZ : Vector3.UnitY);
        Array.Fill(mesh.Colors, (color ?? Color.White).ToRgba8());
        return mesh;
    }
}
