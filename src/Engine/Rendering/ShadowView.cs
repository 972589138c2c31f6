namespace Engine;

/// <summary>
/// One orthographic view from the sun, kept in one part of a shadow map. Static casters are drawn into a cache only when the view
/// moves or one of them changes; each frame copies the cache and adds the dynamic casters.
/// </summary>
internal sealed class ShadowView
{
    private const int FramesUntilStatic = 20;

    private static readonly DrawQueue Queue = new();
    private static readonly List<Renderer> Casters = [];

    private Vector3 direction;
    private float texelSize;
    private long staticHash;
    private bool isCacheValid, hadDynamic;

    public Vector3 Center { get; private set; }
    public Matrix4x4 ToClip { get; private set; }

    /// <summary>Its region of the shadow map, in texels.</summary>
    public (int X, int Width, int Height) Region { get; set; }

    /// <summary>Dynamic casters inside this sphere are skipped, because a nearer cascade covers them.</summary>
    public (Vector3 Center, float Radius) Covered { get; set; }

    /// <summary>Snaps the view to whole texels, so that shadow edges do not shimmer. Near and far are relative to the centre.</summary>
    public void Place(Vector3 center, Quaternion rotation, Vector2 halfSize, float near, float far)
    {
        var toLight = Quaternion.Conjugate(rotation);
        var texel = 2 * halfSize / new Vector2(Region.Width, Region.Height);
        var inLight = toLight.Rotate(center);
        inLight.X = MathF.Floor(inLight.X / texel.X) * texel.X;
        inLight.Y = MathF.Floor(inLight.Y / texel.Y) * texel.Y;
        var view = Matrix4x4.CreateFromQuaternion(toLight) * Matrix4x4.CreateTranslation(-inLight) * Matrix4x4.CreateScale(1, 1, -1);
        ToClip = view * Camera.Orthographic(halfSize.X, halfSize.Y, near, far);
        Center = center;
        direction = rotation.Rotate(Mathx.Forward);
        texelSize = texel.X;
        isCacheValid = false;
    }

    /// <summary>From world space to its region's texture coordinates and depth.</summary>
    public Matrix4x4 ToTexture(int mapWidth)
    {
        var half = new Vector3(0.5f * Region.Width / mapWidth, 0.5f, 0.5f);
        return ToClip * Matrix4x4.CreateScale(half) * Matrix4x4.CreateTranslation(half + new Vector3((float)Region.X / mapWidth, 0, 0));
    }

    /// <param name="tag">Only materials whose tag matches the shader's cast; with null, all opaque ones do.</param>
    public void Draw(RenderTexture map, RenderTexture cache, int layers, Shader shader, string? tag = null)
    {
        Casters.Clear();
        RenderWorld.Cull(new ViewFrustum(ToClip), layers, Casters);
        var staticHash = 0L;
        var hasDynamic = false;
        foreach (var caster in Casters)
        {
            if (!Casts(caster))
                continue;
            if (IsStatic(caster))
                staticHash += (caster.Id * 1000003L + caster.Object.TransformVersion) * 31;
            else
                hasDynamic = true;
        }
        if (!isCacheValid || staticHash != this.staticHash)
        {
            DrawCasters(cache, shader, tag, areStatic: true);
            this.staticHash = staticHash;
            isCacheValid = true;
        }
        else if (!hasDynamic && !hadDynamic)
        {
            return;
        }
        hadDynamic = hasDynamic;
        RenderTexture.CopyDepth(cache, map, Region.X, 0, Region.Width, Region.Height);
        if (hasDynamic)
            DrawCasters(map, shader, tag, areStatic: false);
    }

    private void DrawCasters(RenderTexture target, Shader shader, string? tag, bool areStatic)
    {
        RenderTexture.Bind(target);
        Gpu.SetViewport(Region.X, 0, Region.Width, Region.Height);
        Gpu.SetScissor((Region.X, 0, Region.Width, Region.Height));
        if (areStatic)
            Gpu.Clear(null, depth: true);
        // The LOD error in texels. Beyond one, a fighter's shadow loses its legs and comes off the feet.
        Queue.Begin(null, Center, direction, Gpu.IsSoftware ? texelSize : texelSize / 2);
        foreach (var caster in Casters)
        {
            if (IsStatic(caster) != areStatic || !Casts(caster))
                continue;
            Queue.BeginOwner(caster, DrawQueue.NoLights);
            caster.AddTo(Queue);
        }
        Queue.KeepOpaque();
        if (tag != null)
            Queue.KeepTagged(tag, shader.Tag(tag));
        Queue.Sort();
        FrameData.Use(ToClip);
        Painter.DrawDepth(Queue, shader);
        Gpu.SetScissor(null);
    }

    private static bool IsStatic(Renderer caster) => caster.CanBeStatic && Clock.FrameNumber - caster.MovedInFrame > FramesUntilStatic;

    private bool Casts(Renderer caster) => caster.CastsShadow && (IsStatic(caster)
        || Vector3.Distance(caster.WorldBounds.Center, Covered.Center) + caster.WorldBounds.Extents.Length() * 3 > Covered.Radius);
}
