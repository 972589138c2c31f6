using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>The centre mark of a <see cref="Crosshair"/>.</summary>
public sealed class CrosshairFocus : Component
{
    public Material? material;
    public float radius;

    private MeshRenderer? renderer;

    protected override void WhenCreated()
    {
        renderer = FXRendererUtil.CreateUnlitQuadMesh(Object, material, out var mesh, new Vector4(0, 1, 0, 1), fromCenter: true);
        mesh.SetBounds(Crosshair.Everywhere);
        renderer.Material.Set(ShaderParamIDs._Radius, radius * Crosshair.INV_RATIO);
    }

    public void Show(bool show) => Object.SetActive(show);

    public void SetCenter(Vector4 center) => renderer?.Material.Set(ShaderParamIDs._FocusCenter, center);

    public void SetAlpha(float alpha) => renderer?.Material.Set(ShaderParamIDs._FocusAlpha, alpha);
}
