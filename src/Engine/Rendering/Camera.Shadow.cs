namespace Engine;

// The sun's shadow in the camera's picture.
public sealed partial class Camera
{
    private CascadedShadow? cascades;
    private FittedShadow? asLight;
    private SunShadow? shadowInUse;

    /// <summary>
    /// A light camera whose shadow map takes the place of this camera's cascades. There is shadow only in the frames in which
    /// <see cref="RenderShadowMap"/> is called on it.
    /// </summary>
    public Camera? ShadowCamera { get; set; }

    internal (Shader? Shader, string? Tag) Replacement => (replacement, replacementTag);

    /// <summary>
    /// On an orthographic light camera whose target compares depths: has the casters in its view drawn into the target, ahead of this
    /// frame's first picture that needs them. From here on <see cref="ViewProjection"/> leads from the world into that map.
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
