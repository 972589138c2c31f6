using Vyr.Rendering;

namespace Vyr.Battle.Skills;

/// <summary>A sector around its object's forward axis, filled or as a band at its rim. Only its owner shows and hides it.</summary>
public sealed class FanOrArc : IndicatorShape
{
    public bool isArc;

    /// <summary>Sections on each side of the axis.</summary>
    public int halfSections = 4;

    public bool wide;

    // Pixels: the texture's size, where the mesh's rim lies in it, where an arc's band ends, and the artwork's own rim.
    public int textureSize;
    public int startRadius;
    public int endRadius;
    public int outterRadius;

    /// <summary>Metres, of the artwork's rim.</summary>
    public float radius = 5;

    /// <summary>Degrees.</summary>
    public float angle = 60;

    public void SetRange(float r, float a)
    {
        radius = r;
        angle = a;
        ApplySize();
    }

    public void SetRadius(float r) => SetRange(r, angle);

    public void SetAngle(float a) => SetRange(radius, a);

    public override void SetColor(Color c) => Tint(c);

    protected override MeshRenderer CreateMesh()
    {
        var outer = (float)startRadius / textureSize;
        return isArc
            ? FXRendererUtil.CreateUnlitArcMesh(Object, material, halfSections, outer, (float)endRadius / textureSize, out _, wide)
            : FXRendererUtil.CreateUnlitFanMesh(Object, material, halfSections, outer, out _, wide);
    }

    protected override void ApplySize()
    {
        if (radius <= 0 || angle <= 0)
            return;
        OwnMaterial.Set(ShaderParamIDs._Radius, radius * startRadius / outterRadius);
        OwnMaterial.Set(ShaderParamIDs._Rotation, angle * Mathx.Deg2Rad / (2 * halfSections));
    }
}
