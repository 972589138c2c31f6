using Vyr.Rendering;

namespace Vyr.Battle.Skills;

/// <summary>A mark on the ground. Its mesh is built once; size, angle and colour are values of its own material.</summary>
public abstract class IndicatorShape : Component
{
    public Material? material;

    /// <summary>Clear keeps the material's tint.</summary>
    public Color color;

    public BlendMode destBlend = BlendMode.Additive;

    private MeshRenderer? meshRenderer;

    /// <summary>An indicator sizes its shapes while it is still inactive, so whichever comes first builds the mesh.</summary>
    protected Material OwnMaterial
    {
        get
        {
            Build();
            return meshRenderer!.Material;
        }
    }

    public void Show(bool show) => Object.SetActive(show);

    /// <summary>Clear hides the shape.</summary>
    public virtual void SetColor(Color c)
    {
        Tint(c);
        Show(c != Color.Clear);
    }

    protected override void WhenCreated() => Build();

    protected abstract MeshRenderer CreateMesh();

    /// <summary>Applies the size that the template gives.</summary>
    protected abstract void ApplySize();

    protected void Tint(Color c)
    {
        if (c != Color.Clear)
            OwnMaterial.Set(ShaderParamIDs._TintColor, c);
        color = c;
    }

    private void Build()
    {
        if (meshRenderer != null)
            return;
        meshRenderer = CreateMesh();
        OwnMaterial.Blend = destBlend;
        Tint(color == Color.Clear ? OwnMaterial.GetColor(ShaderParamIDs._TintColor) : color);
        ApplySize();
    }
}
