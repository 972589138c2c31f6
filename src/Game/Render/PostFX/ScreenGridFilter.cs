namespace Vyr.Rendering;

/// <summary>
/// Base of the image filters that draw through a grid over the screen, so that ripples are computed per vertex, not per pixel.
/// A filter combines the ripples with its own effect in one pass; where that effect is off, a plain shader draws only the ripples.
/// </summary>
public abstract class ScreenGridFilter : Component, IImageFilter
{
    public int screenGridsX = 30, screenGridsY = 25;

    /// <summary>Whether the scene wants the filter's own effect.</summary>
    public bool combineEffects = true;

    /// <summary>Whether quality and platform allow that effect. Subclasses set this and the shader before creation.</summary>
    protected bool enableCombineEffects;
    protected string shaderName = "";

    private Shader? shader;
    private Material? posftfxMaterial;
    private Mesh? mesh;

    public bool CombineEffects => combineEffects && enableCombineEffects;

    public ExplosionWaves Waves { get; } = new();

    public Material Material => posftfxMaterial ??= new(shader);

    /// <summary>The shader that draws without the filter's own effect.</summary>
    protected abstract string PlainShaderName { get; }

    /// <summary>False when <see cref="DoInit"/> failed; the image then passes unchanged.</summary>
    protected bool initOK => mesh != null;

    protected override void WhenDestroyed()
    {
        posftfxMaterial?.Release();
        mesh?.Release();
    }

    public bool DoInit()
    {
        if (CombineEffects)
            shader = FindSupported(shaderName);
        enableCombineEffects &= shader != null;
        shader ??= FindSupported(PlainShaderName);
        // Otherwise the first explosion would stall the game while its pass compiles.
        shader?.WarmUp();
        return shader != null && InitMeshes();
    }

    public bool InitMeshes()
    {
        if (screenGridsX < 2 || screenGridsY < 2)
            return false;
        var uv = new Vector2[screenGridsX * screenGridsY];
        List<int> triangles = [];
        for (var i = 0; i < uv.Length; i++)
        {
            var (row, column) = Math.DivRem(i, screenGridsX);
            uv[i] = new(column / (screenGridsX - 1f), row / (screenGridsY - 1f));
            var above = i + screenGridsX;
            if (row + 1 < screenGridsY && column + 1 < screenGridsX)
                triangles.AddRange(above, i + 1, i, above, above + 1, i + 1);
        }
        mesh = new("screen space grid");
        mesh.SetPositions(Array.ConvertAll(uv, corner => new Vector3(corner, 0)));
        mesh.SetUv(uv);
        mesh.SetTriangles([.. triangles]);
        return true;
    }

    public void Filter(RenderTexture source, RenderTexture? target)
    {
        if (!initOK)
        {
            Painter.Blit(source, target);
            return;
        }
        Material.MainTexture = source;
        Draw(source, target);
    }

    /// <summary>The destination is the current render target, and the source is the material's main texture.</summary>
    protected abstract void Draw(RenderTexture source, RenderTexture? destination);

    /// <summary>Draws into the current render target. If the shader lacks the pass, the source is copied unchanged.</summary>
    protected void DrawGrid(RenderTexture source, int pass)
    {
        if (!Painter.Draw(mesh!, Matrix4x4.Identity, Material, pass: pass))
            Painter.Blit(source, Painter.Target);
    }

    protected static Shader? FindSupported(string name) => Shader.Find(name) is { IsSupported: true } found ? found : null;
}
