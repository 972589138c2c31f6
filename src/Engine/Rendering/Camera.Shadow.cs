namespace Engine;

// The sun's shadow in the camera's picture.
public sealed partial class Camera
{
    private CascadedShadow? _cascades;
    private FittedShadow? _asLight;
    private SunShadow? _shadowInUse;

    /// <summary>
    /// A light camera whose shadow map takes the place of this camera's cascades. There is shadow only in the frames in which
    /// <see cref="RenderShadowMap"/> is called on it.
    /// </summary>
    public Camera? ShadowCamera { get; set; }

    internal (Shader? Shader, string? Tag) Replacement => (_replacement, _replacementTag);

    /// <summary>
    /// On an orthographic light camera whose target compares depths: has the casters in its view drawn into the target, ahead of this
    /// frame's first picture that needs them. From here on <see cref="ViewProjection"/> leads from the world into that map.
    /// </summary>
    public void RenderShadowMap() => (_asLight ??= new(this)).Request();

    protected internal override void WhenDestroyed()
    {
        _cascades?.Release();
        _asLight?.Release();
    }

    internal void Describe(ref FrameData frame)
    {
        frame.ShadowRange = Vector4.Zero;
        _shadowInUse?.Describe(ref frame);
    }

    private void DrawShadow()
    {
        _shadowInUse = null;
        if (IsOrthographic || _replacement != null || !SeesLitMaterial())
            return;
        SunShadow? shadow = ShadowCamera.IsAlive() ? ShadowCamera._asLight : _cascades ??= new();
        if (shadow?.Draw(this) == true)
            _shadowInUse = shadow;
    }

    private bool SeesLitMaterial()
    {
        for (var i = 0; i < _queue.Count; i++)
        {
            if (_queue[i].Material.Shader.IsLit)
                return true;
        }
        return false;
    }
}
