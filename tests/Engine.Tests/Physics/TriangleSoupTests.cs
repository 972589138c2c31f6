/*
 * Builds a soup of 300 small separate triangles and drops a ray on each one. Finish comes after
 * Add and before the first ray, and the index that comes back must be the triangle's own.
 */
namespace Engine.Tests;

public sealed class TriangleSoupTests
{
    [Fact]
    public void ARayFindsEveryTriangle()
    {
        Rand.Seed(3);
        // The grid is 20 wide with steps of 3, so i = 45 starts at x = 15, z = 6. A shift of at
        // most 1 and a reach of 0.5 keep neighbours apart.
        var places = Enumerable.Range(0, 300).Select(i =>
            new Vector3(i % 20 * 3 + Rand.Range(0f, 1f), Rand.Range(0f, 2f), i / 20 * 3 + Rand.Range(0f, 1f))).ToArray();
        var soup = new TriangleSoup();
        soup.Add(new()
        {
            Positions = [.. places.SelectMany(place =>
                (Vector3[])[place + new Vector3(-0.5f, 0, -0.5f), place + new Vector3(0, 0, 0.5f), place + new Vector3(0.5f, 0, -0.5f)])],
            Triangles = [.. Enumerable.Range(0, places.Length * 3)],
        }, Matrix4x4.Identity);
        soup.Finish();
        for (var i = 0; i < places.Length; i++)
            Assert.Equal(i, soup.Ray(places[i] + new Vector3(0, 5, 0), -Vector3.UnitY, 10, TriangleSoup.Sides.Both, out _, out _));
    }
}
