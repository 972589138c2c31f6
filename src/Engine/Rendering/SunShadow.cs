namespace Engine;

/// <summary>The directional shadow map of one camera.</summary>
internal abstract class SunShadow
{
    protected static readonly int MapId = Shader.PropertyId("_ShadowMap");

    /// <summary>The depths of the static casters alone.</summary>
    protected RenderTexture? Cache;

    protected static Shader DepthShader => field = field.OrNull() ?? Assets.Find<Shader>("Shaders/Shadow")!;

    /// <summary>Updates the map. False if the camera gets no shadows in this frame.</summary>
    public abstract bool Draw(Camera camera);

    public abstract void WriteTo(ref FrameData frame);

    public virtual void Release() => Cache?.Release();
}

/// <summary>Two cascades side by side in one map, for a camera that may look anywhere.</summary>
internal sealed class CascadedShadow : SunShadow
{
    /// <summary>How far the camera may move before a cascade is re-centred, as a fraction of the cascade's range.</summary>
    private const float Slack = 0.35f;
    private const float NearCascadeFraction = 0.38f;
    private const int EdgeSamples = 8;

    /// <summary>How far towards the sun casters are still included, in world units.</summary>
    private const float MaxCasterDistance = 60;

    private readonly ShadowView[] cascades = [new(), new()];
    private RenderTexture? map;
    private Vector3 direction;
    private float range;

    public override bool Draw(Camera camera)
    {
        var sun = Lights.Sun;
        if (Quality.ShadowSize <= 0 || sun is { CastsShadow: false })
            return false;
        var direction = sun?.Object.Forward ?? Atmosphere.SunDirection;
        var isNew = Prepare(Quality.ShadowSize / 2);
        isNew |= Vector3.DistanceSquared(direction, this.direction) > 1e-6f || range != Quality.ShadowDistance;
        if (isNew)
        {
            this.direction = direction;
            range = Quality.ShadowDistance;
        }
        var eye = camera.Object.Position;
        for (var i = 0; i < cascades.Length; i++)
        {
            var cascade = cascades[i];
            var radius = RangeOf(i) * (1 + Slack);
            if (isNew || Vector3.Distance(eye, cascade.Center) > RangeOf(i) * Slack)
                cascade.Place(eye, Mathx.LookRotation(this.direction), new(radius), -radius - MaxCasterDistance, radius);
            if (i > 0)
                cascade.Covered = (cascades[0].Center, RangeOf(0) * (1 - Slack));
            cascade.Draw(map!, Cache!, camera.CullingMask, DepthShader);
        }
        Shader.Globals.Set(MapId, map);
        return true;
    }

    public override void WriteTo(ref FrameData frame)
    {
        frame.NearShadow = cascades[0].ToTexture(map!.Width);
        frame.FarShadow = cascades[1].ToTexture(map.Width);
        frame.ShadowRange = new(RangeOf(0), RangeOf(1), 1f / map.Width, 1f / map.Height);
        frame.ShadowLook = new(Vector3.Zero, EdgeSamples);
    }

    public override void Release()
    {
        base.Release();
        map?.Release();
    }

    private float RangeOf(int cascade) => cascade == 0 ? range * NearCascadeFraction : range;

    private bool Prepare(int size)
    {
        if (map.IsAlive() && map.Height == size && !map.IsLost)
            return false;
        Release();
        map = new(size * 2, size, TextureFormat.Depth) { ComparesDepth = true, Name = "sun shadow" };
        Cache = new(size * 2, size, TextureFormat.Depth) { ComparesDepth = true, Name = "sun shadow cache" };
        for (var i = 0; i < cascades.Length; i++)
            cascades[i].Region = (i * size, size, size);
        return true;
    }
}

/// <summary>A single shadow map that covers an orthographic light camera's view and renders into that camera's target.</summary>
internal sealed class FittedShadow(Camera light) : SunShadow
{
    /// <summary>The map reaches this far beyond the light camera's view, in world units, so that it need not move in every frame.</summary>
    private const float Margin = 2.5f;
    private const float Everywhere = 1e6f;

    private static readonly int ColorId = Shader.PropertyId("_ShadowColor");

    private readonly ShadowView view = new();
    private (RenderTexture? Map, Quaternion Rotation, Vector2 HalfSize) placedFor;
    private int requestedInFrame = -1;

    /// <summary>Fixes what this frame's map covers, and gives the light camera the matching projection.</summary>
    public void Request()
    {
        if (light.Target is not { } map)
            return;
        requestedInFrame = Clock.FrameNumber;
        var wanted = (map, light.Object.Rotation, HalfSize: new Vector2(light.HalfHeight * light.Aspect, light.HalfHeight));
        if (wanted != placedFor || Cache is { IsLost: true } || Vector3.Distance(light.Object.Position, view.Center) > Margin)
        {
            if (map != placedFor.Map || Cache!.IsLost)
            {
                Cache?.Release();
                Cache = new(map.Width, map.Height, TextureFormat.Depth) { ComparesDepth = true, Name = "sun shadow cache" };
            }
            placedFor = wanted;
            view.Region = (0, map.Width, map.Height);
            view.Place(light.Object.Position, wanted.Rotation, wanted.HalfSize + new Vector2(Margin), light.Near, light.Far);
        }
        if (Matrix4x4.Invert(light.View, out var toWorld))
            light.Projection = toWorld * view.ToClip;
    }

    public override bool Draw(Camera camera)
    {
        if (requestedInFrame != Clock.FrameNumber || placedFor.Map.OrNull() is not { } map)
            return false;
        view.Draw(map, Cache!, light.CullingMask, light.Replacement.Shader ?? DepthShader, light.Replacement.Tag);
        Shader.Globals.Set(MapId, map);
        return true;
    }

    public override void WriteTo(ref FrameData frame)
    {
        frame.NearShadow = frame.FarShadow = view.ToTexture(view.Region.Width);
        frame.ShadowRange = new(Everywhere, Everywhere, 1f / view.Region.Width, 1f / view.Region.Height);
        var color = Shader.Globals.GetVector(ColorId);
        var linearColor = (color * color).AsVector3();
        frame.ShadowLook = new(linearColor, placedFor.Map!.Samples);
    }
}
