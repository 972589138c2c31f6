using Vyr.Rendering;

namespace Vyr.Battle.Skills;

/// <summary>A strip that starts at its object.</summary>
public sealed class Arrow : IndicatorShape
{
    // Pixels: the texture's size, and the rectangle of the artwork in it.
    public int textureWidth;
    public int textureHeight;
    public int horizontalStart;
    public int horizontalEnd;
    public int verticalStart;
    public int verticalEnd;

    // Metres.
    public float width;
    public float length;

    /// <summary>Shows it, or hides it if it has no size.</summary>
    public void SetRange(float w, float l)
    {
        width = w;
        length = l;
        Show(w > 0 && l > 0);
        if (w <= 0 || l <= 0)
            return;
        OwnMaterial.Set(ShaderParamIDs._Width, w);
        OwnMaterial.Set(ShaderParamIDs._Length, l);
    }

    protected override MeshRenderer CreateMesh()
    {
        var artwork = new Vector4(horizontalStart, horizontalEnd, verticalStart, verticalEnd);
        var ratios = artwork / new Vector4(textureWidth, textureWidth, textureHeight, textureHeight);
        return FXRendererUtil.CreateUnlitQuadMesh(Object, material, out _, ratios, fromCenter: false);
    }

    protected override void ApplySize() => SetRange(width, length);
}
