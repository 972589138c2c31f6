using System.Globalization;
using System.Text;

namespace Packer.Maps;

/// <summary>
/// Exports a map's solids for the room server as 2D oriented rectangles, one per line: the kind (ground, low or tall), the centre's x and
/// z, the x and z of the rectangle's own x axis, its width and depth, and the height of its top.
/// </summary>
internal static class MapSolids
{
    /// <summary>Fighters walk below what begins higher, and over what ends lower. Metres.</summary>
    private const float HeadHeight = 1.8f, StepHeight = 0.25f;

    /// <summary>Muzzles are 1.2 to 1.5 m above the ground.</summary>
    private const float MuzzleHeight = 1.35f;

    public static byte[] Export(IEnumerable<MapSolid> solids)
    {
        var text = new StringBuilder();
        foreach (var solid in solids)
        {
            var bottom = solid.Center.Y - solid.Size.Y / 2;
            var top = solid.Center.Y + solid.Size.Y / 2;
            var isGround = solid.Tag == Site.Ground;
            if (!isGround && (bottom >= HeadHeight || top <= StepHeight))
                continue;

            var stopsShots = solid.Layer != Site.NeverHit && bottom < MuzzleHeight && top > MuzzleHeight;
            var kind = isGround ? "ground" : stopsShots ? "tall" : "low";
            var axis = Mathx.Euler(0, solid.Euler.Y, 0).Rotate(Vector3.UnitX);
            float[] numbers = [solid.Center.X, solid.Center.Z, axis.X, axis.Z, solid.Size.X, solid.Size.Z, top];
            text.Append(kind).Append(' ').AppendJoin(' ', numbers.Select(n => n.ToString("0.####", CultureInfo.InvariantCulture)));
            text.Append('\n');
        }
        return Encoding.UTF8.GetBytes(text.ToString());
    }
}
