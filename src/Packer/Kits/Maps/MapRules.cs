namespace Packer.Maps;

/// <summary>Validation of battle maps. The packer rejects a map that breaks a rule.</summary>
internal static class MapRules
{
    /// <summary>Muzzles lie between these heights, in metres: client and server would disagree about a solid that ends there.</summary>
    public const float LowCoverMax = 1.1f, TallCoverMin = 1.7f;

    /// <summary>The largest fraction of the walkable floor on which the player may be hidden from the battle camera.</summary>
    public const float MaxHiddenShare = 0.03f;

    private const float Tolerance = 0.001f, FighterRadius = 0.4f, FighterHeight = 1.8f, SampleSpacing = 0.2f;

    // As in Battle/CameraRig.
    private const float CameraDistance = 24, LookAtHeight = 1;
    private static readonly Vector3 ToCamera = -Mathx.Euler(52, 180, 0).Rotate(Mathx.Forward);

    public static void Check(string file, IReadOnlyList<MapSolid> solids, IEnumerable<Sculpt.Face> faces)
    {
        foreach (var solid in solids)
        {
            var top = solid.Center.Y + solid.Size.Y / 2;
            if (top is > LowCoverMax + Tolerance and < TallCoverMin - Tolerance)
            {
                throw new FormatException(FormattableString.Invariant(
                    $"{file}, line {solid.Line}: the solid at {solid.Center.X}, {solid.Center.Z} ends at {top} m, between low and tall cover"));
            }
        }
        var hidden = HiddenShare(solids, faces);
        if (hidden > MaxHiddenShare)
            throw new FormatException(FormattableString.Invariant($"{file}: roofs hide the player on {hidden:P1} of the floor"));
    }

    public static float HiddenShare(IReadOnlyList<MapSolid> solids, IEnumerable<Sculpt.Face> faces)
    {
        var soup = SkyView.SoupOf(faces);
        var floor = solids.First(solid => solid.Tag == Site.Ground).Size / 2 - new Vector3(FighterRadius);
        var obstacles = solids.Where(solid => solid.Tag != Site.Ground && solid.Center.Y - solid.Size.Y / 2 < FighterHeight).ToArray();
        int walkable = 0, hidden = 0;
        for (var x = -floor.X; x <= floor.X; x += SampleSpacing)
        {
            for (var z = -floor.Z; z <= floor.Z; z += SampleSpacing)
            {
                var chest = new Vector3(x, LookAtHeight, z);
                if (Array.Exists(obstacles, solid => Touches(solid, chest)))
                    continue;
                walkable++;
                if (soup.Ray(chest, ToCamera, CameraDistance, TriangleSoup.Sides.Both, out _, out _) >= 0)
                    hidden++;
            }
        }
        return (float)hidden / Math.Max(walkable, 1);
    }

    private static bool Touches(MapSolid solid, Vector3 fighter)
    {
        var local = Mathx.Euler(0, -solid.Euler.Y, 0).Rotate(fighter - solid.Center);
        var outside = Vector3.Max(Vector3.Abs(local) - solid.Size / 2, Vector3.Zero) with { Y = 0 };
        return outside.Length() < FighterRadius;
    }
}
