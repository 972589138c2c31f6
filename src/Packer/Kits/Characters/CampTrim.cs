using Vyr;

namespace Packer;

/// <summary>
/// Makes a fighter's camp readable from above in any outfit. The lobby gives no camp colour, so there the outfit shows as painted.
/// </summary>
internal static class CampTrim
{
    // How steeply a face must look up to count as a top, as the y of its normal.
    private const float ShoulderTop = 0.45f;
    private const float Crown = 0.8f;

    // Fighters lean forward, so the camera sees more of the upper back than of the chest.
    private static readonly Vector3 UpWhenLeaning = Mathx.Euler(-20, 0, 0).Rotate(Vector3.UnitY);

    /// <summary>Marks the tops of head and shoulders, and every paint that could be taken for a camp's red or blue.</summary>
    public static Figure Apply(Figure figure)
    {
        var chest = figure.Bones["chest"].Y;
        var head = figure.Bones["head"].Y;
        figure.Sculpt.Repaint((paint, center, normal) =>
        {
            var isTop = center.Y > chest && (center.Y > head ? normal.Y > Crown : Vector3.Dot(normal, UpWhenLeaning) > ShoulderTop);
            return paint.Mark < 1 && (isTop || LooksLikeACamp(paint.Color)) ? paint with { Mark = Paint.CampMark } : paint;
        });
        return figure;
    }

    private static bool LooksLikeACamp(Color color)
    {
        var isRed = color.R > 0.45f && color.G < color.R * 0.45f && color.B < color.R * 0.7f;
        var isBlue = color.B > 0.55f && color.R < color.B * 0.55f && color.G < color.B * 0.85f;
        return isRed || isBlue;
    }
}
