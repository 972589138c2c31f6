namespace Engine;

// The sun's shadow map for this camera.
public sealed partial class Camera
{
    private CascadedShadow? cascades;
    private FittedShadow? asLight;
    private SunShadow? shadowInUse;

    /// <summary>
    /// A light camera whose shadow map replaces this camera's cascades. Shadows appear only in frames in which
    /// <see cref="RenderShadowMap"/> is called on it. The global "_ShadowColor" tints them.
    /// </summary>
    public Camera? ShadowCamera { get; set; }

    internal (Shader? Shader, string? Tag) Replacement => (replacement, replacementTag);

    /// <summary>
    /// For an orthographic light camera with a depth-comparison target: schedules its shadow map for the first camera that needs it in this
    /// frame. Afterwards <see cref="ViewProjection"/> maps from the world into that map.
    /// </summary>
    public void RenderShadowMap() => (asLight ??= new(this)).Request();

    protected internal override void WhenDestroyed()
    {
        cascades?.Release();
        asLight?.Release();
    }

    internal void WriteTo(ref FrameData frame)
    {
        frame.ShadowRange = Vector4.Zero;
        shadowInUse?.WriteTo(ref frame);
    }

    private void DrawShadow()
    {
        shadowInUse = null;
        if (IsOrthographic || replacement != null || !SeesLitMaterial())
            return;
        SunShadow? shadow = ShadowCamera.IsAlive() ? ShadowCamera.asLight : cascades ??= new();
        if (shadow?.Draw(this) == true)
            shadowInUse = shadow;
    }

    private bool SeesLitMaterial()
    {
        for (var i = 0; i < queue.Count; i++)
        {
            if (queue[i].Material.Shader.IsLit)
                return true;
        }
        return false;
    }
}
