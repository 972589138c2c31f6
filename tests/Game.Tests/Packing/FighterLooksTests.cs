using Xunit.Abstractions;

namespace Vyr.Tests;

public sealed class FighterLooksTests(ITestOutputHelper output)
{
    /// <summary>From a fighter's back to the battle camera.</summary>
    private static readonly Vector3 ToCamera = Vector3.Normalize(new(0, MathF.Sin(52 * Mathx.Deg2Rad), -MathF.Cos(52 * Mathx.Deg2Rad)));

    [Fact]
    public void EveryOutfitShowsItsCampFromAboveAndKeepsItsOwnColours()
    {
        List<string> faults = [];
        foreach (var hero in Packer.Characters.Hero.All.Where(hero => hero.Name != "atlas"))
        {
            foreach (var isSecond in (bool[])[false, true])
            {
                var mesh = hero.MakeModel(isSecond).Parts[0].Mesh.NextLod!;
                float marked = 0, seen = 0;
                for (var i = 0; i < mesh.Triangles.Length; i += 3)
                {
                    var (a, b, c) = (mesh.Triangles[i], mesh.Triangles[i + 1], mesh.Triangles[i + 2]);
                    var way = Vector3.Cross(mesh.Positions[b] - mesh.Positions[a], mesh.Positions[c] - mesh.Positions[a]);
                    var area = Math.Max(Vector3.Dot(way, ToCamera), 0);
                    seen += area;
                    if (mesh.Uv[a].Y is > 0.5f and <= 1)
                        marked += area;
                }
                var line = $"{hero.Name}{(isSecond ? "_b" : "")}: {marked / seen:P0} in the camp's colour";
                output.WriteLine(line);
                if (marked / seen is < 0.07f or > 0.5f)
                    faults.Add(line);
            }
        }
        Assert.Empty(faults);
    }
}
