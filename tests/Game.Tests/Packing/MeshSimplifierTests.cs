using Packer;

namespace Vyr.Tests;

public sealed class MeshSimplifierTests
{
    private const int Cells = 16;

    [Fact]
    public void AFloorKeepsItsOutlineAndTheBorderBetweenItsColours()
    {
        var floor = Floor((x, _) => x < 5 ? 0xFF0000FF : 0xFF00FF00);
        var made = MeshSimplifier.Make(floor, 0.01f)!;
        Assert.True(made.Triangles.Length < floor.Triangles.Length / 10);
        foreach (var color in floor.Colors.Distinct())
            Assert.Equal(Area(floor, color), Area(made, color), 0.01f);
        Assert.All(made.Normals, normal => Assert.Equal(Vector3.UnitY, normal));
    }

    [Fact]
    public void AHillStaysWithinTheErrorAndAnEdgeBetweenMaterialsStaysWhereItWas()
    {
        const float error = 0.05f;
        var hill = Floor((_, _) => uint.MaxValue);
        for (var i = 0; i < hill.Positions.Length; i++)
            hill.Positions[i].Y = MathF.Sin(hill.Positions[i].X * 0.4f);
        hill.Sections = [0, hill.Triangles.Length / 2];
        var made = MeshSimplifier.Make(hill, error)!;
        Assert.Equal(2, made.Sections.Length);
        Assert.InRange(made.Sections[1], 3, made.Triangles.Length - 3);
        for (var i = 0; i < made.Triangles.Length; i += 3)
        {
            var middle =
                (made.Positions[made.Triangles[i]] + made.Positions[made.Triangles[i + 1]] + made.Positions[made.Triangles[i + 2]]) / 3;
            Assert.Equal(MathF.Sin(middle.X * 0.4f), middle.Y, error * 3);
        }
    }

    private static MeshData Floor(Func<int, int, uint> colorOf)
    {
        List<Vector3> positions = [];
        List<uint> colors = [];
        for (var z = 0; z < Cells; z++)
        {
            for (var x = 0; x < Cells; x++)
            {
                positions.AddRange([new(x, 0, z), new(x, 0, z + 1), new(x + 1, 0, z + 1), new(x + 1, 0, z)]);
                colors.AddRange(Enumerable.Repeat(colorOf(x, z), 4));
            }
        }
        return new()
        {
            Positions = [.. positions],
            Normals = [.. positions.Select(_ => Vector3.UnitY)],
            Colors = [.. colors],
            Triangles = [.. Enumerable.Range(0, Cells * Cells)
                .SelectMany(quad => (int[])[quad * 4, quad * 4 + 1, quad * 4 + 2, quad * 4, quad * 4 + 2, quad * 4 + 3])],
        };
    }

    private static float Area(MeshData mesh, uint color) => Enumerable.Range(0, mesh.Triangles.Length / 3)
        .Select(i => mesh.Triangles.AsSpan(i * 3, 3).ToArray())
        .Where(t => mesh.Colors[t[0]] == color)
        .Sum(t => Vector3.Cross(mesh.Positions[t[1]] - mesh.Positions[t[0]], mesh.Positions[t[2]] - mesh.Positions[t[0]]).Length() / 2);
}
