namespace Packer.Characters;

/// <summary>
/// Makes a fighter's camp readable from above in any outfit. The lobby gives no camp colour, so there the outfit shows as painted.
/// </summary>
internal static class CampTrim
{
    // How steeply a face must look up to count as a top, as the y of its normal.
    private const float ShoulderTop = 0.6f;
    private const float Crown = 0.8f;

    // Fighters lean forward, so the camera sees more of the upper back than of the chest.
    private static readonly Vector3 UpWhenLeaning = Mathx.Euler(-20, 0, 0).Rotate(Vector3.UnitY);

    /// <summary>Marks the tops of head and shoulders, and paints that could pass for a camp's. The rest keeps the hero's own colours.</summary>
    public static Figure Apply(Figure figure)
    {
        var shoulder = Vector3.Abs(figure.Bones["arm_R"]);
        var head = figure.Bones["head"].Y;
        figure.Sculpt.Repaint((paint, center, normal) =>
        {
            var isAtShoulder = Math.Abs(center.X) > shoulder.X * 0.65f && center.Y > shoulder.Y - 0.06f;
            var isTop = center.Y > head ? normal.Y > Crown : isAtShoulder && Vector3.Dot(normal, UpWhenLeaning) > ShoulderTop;
            return paint.Mark < 1 && (isTop || IsCampColor(paint.Color)) ? paint with { Mark = Paint.CampMark } : paint;
        });
        return figure;
    }

    private static bool IsCampColor(Color color)
    {
        var isRed = color.R > 0.75f && color.G < color.R * 0.35f && color.B < color.R * 0.45f;
        var isBlue = color.B > 0.5f && color.R < color.B * 0.5f && color.G < color.B * 0.7f;
        return isRed || isBlue;
    }
}
