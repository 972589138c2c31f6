using Vyr.Rendering;

namespace Vyr.Battle.Skills;

/// <summary>A disc or a ring around its object.</summary>
public sealed class DiscOrTorus : IndicatorShape
{
    public bool isTorus;
    public bool simpleMode;
    public int quarterSections = 3;

    // Pixels: the texture's size, where the mesh's outer and inner edges lie in it, and the artwork's own edges.
    public int textureSize;
    public int startRadius;
    public int endRadius;
    public int outterRadius;
    public int innerRadius;

    /// <summary>Metres, of the artwork's outer edge.</summary>
    public float radius = 5;

    /// <summary>Shows it, or hides it if it has no size.</summary>
    public void SetRange(float range)
    {
        radius = range;
        Show(range > 0);
        if (range > 0)
            OwnMaterial.Set(ShaderParamIDs._Radius, range * startRadius / outterRadius);
    }

    public void SetPosition(Vector3 position)
    {
        if (Object.ActiveSelf)
            Object.Position = position;
    }

    public void SetRotation(float radian)
    {
        if (Object.ActiveSelf)
            OwnMaterial.Set(ShaderParamIDs._Rotation, radian);
    }

    /// <summary>Metres; 0 for a disc.</summary>
    public float GetInnerRadious() => isTorus ? radius * innerRadius / outterRadius : 0;

    protected override MeshRenderer CreateMesh()
    {
        var outer = (float)startRadius / textureSize;
        return isTorus
            ? FXRendererUtil.CreateUnlitTorusMesh(Object, material, quarterSections, outer, (float)endRadius / textureSize,
                out _, simpleMode)
            : FXRendererUtil.CreateUnlitDiscMesh(Object, material, quarterSections, outer, out _, simpleMode);
    }

    protected override void ApplySize() => SetRange(radius);
}
