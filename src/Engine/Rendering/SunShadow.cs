namespace Engine;

/// <summary>
/// The sun's shadow, seen from the sun in two steps: a sharp one around the camera and a wide one behind it,
/// side by side in one texture.
/// </summary>
internal static class SunShadow
{
    private const float NearShare = 0.3f;

    private static readonly int MapId = Shader.PropertyId("_ShadowMap");
    private static readonly DrawQueue Queue = new();
    private static readonly List<Renderer> Casters = [];
    private static RenderTexture? _map;
    private static Shader? _shader;
    private static Matrix4x4 _near, _far;
    private static bool _isOn;

    public static void Draw(Camera camera, DrawQueue seen)
    {
        var sun = Lights.Sun;
        _isOn = Quality.ShadowSize > 0 && !camera.IsOrthographic && sun is null or { CastsShadow: true } && ShowsShadow(seen);
        if (!_isOn)
            return;
        var size = Quality.ShadowSize / 2;
        if (_map == null || _map.IsDestroyed || _map.Height != size)
        {
            _map?.Release();
            _map = new(size * 2, size, TextureFormat.Depth) { ComparesDepth = true, Name = "sun shadow" };
            Shader.Globals.Set(MapId, _map);
        }
        _shader ??= Assets.Find<Shader>("Shaders/Shadow");
        var direction = sun?.Object.Forward ?? Atmosphere.SunDirection;
        RenderTexture.DrawInto(_map);
        Gpu.Clear(null, depth: true);
        var middle = Quality.ShadowDistance * NearShare;
        Gpu.SetDepthOffset(2.5f, 4);
        _near = DrawStep(camera, direction, camera.Near, middle, 0, size);
        _far = DrawStep(camera, direction, middle * 0.9f, Quality.ShadowDistance, 1, size);
        Gpu.SetDepthOffset(0, 0);
    }

    private static bool ShowsShadow(DrawQueue seen)
    {
        for (var i = 0; i < seen.Count; i++)
        {
            if (seen[i].Material.Shader.IsLit)
                return true;
        }
        return false;
    }

    private static Matrix4x4 DrawStep(Camera camera, Vector3 direction, float from, float to, int step, int size)
    {
        // A sphere around the part of the view keeps its size when the camera turns, so that texels stay where they are.
        var (center, radius) = SphereAround(camera, from, to);
        var turn = Quaternion.Conjugate(Mathx.LookRotation(direction));
        var texel = 2 * radius / size;
        var inLight = turn.Rotate(center);
        inLight.X = MathF.Floor(inLight.X / texel) * texel;
        inLight.Y = MathF.Floor(inLight.Y / texel) * texel;
        const float behind = 60;
        var view = Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(-inLight.X, -inLight.Y, -inLight.Z + radius + behind) * Matrix4x4.CreateScale(1, 1, -1);
        var toClip = view * Camera.Orthographic(radius, radius, 0, radius * 2 + behind);

        Casters.Clear();
        RenderWorld.Cull(new Frustum(toClip), camera.CullingMask, Casters);
        Queue.Begin(null, center - direction * radius, direction);
        foreach (var caster in Casters)
        {
            if (!caster.CastsShadow)
                continue;
            Queue.BeginOwner(caster, DrawQueue.NoLights);
            caster.AddTo(Queue);
        }
        Queue.KeepOpaque();
        Queue.Sort();
        Gpu.SetViewport(step * size, 0, size, size);
        FrameData.Use(toClip);
        Painter.DrawDepth(Queue, _shader!);

        // −1 to 1 becomes this step's half of the texture.
        return toClip * new Matrix4x4(
            0.25f, 0, 0, 0,
            0, 0.5f, 0, 0,
            0, 0, 0.5f, 0,
            0.25f + step * 0.5f, 0.5f, 0.5f, 1);
    }

    private static (Vector3 Center, float Radius) SphereAround(Camera camera, float from, float to)
    {
        var high = MathF.Tan(camera.FieldOfView * Mathx.Deg2Rad / 2);
        var corner = high * high * (1 + camera.Aspect * camera.Aspect);
        // The distance along the axis from which near and far corners are equally far away.
        var along = Math.Min((from + to) / 2 * (1 + corner), to);
        var radius = MathF.Sqrt(corner * to * to + (to - along) * (to - along));
        return (camera.Object.Position + camera.Object.Forward * along, MathF.Ceiling(radius * 16) / 16);
    }

    public static void Describe(ref FrameData frame)
    {
        frame.NearShadow = _near;
        frame.FarShadow = _far;
        frame.ShadowRange = new(Quality.ShadowDistance * NearShare, Quality.ShadowDistance, _isOn ? 1 : 0, 2f / Math.Max(Quality.ShadowSize, 2));
    }

    public static void Reset()
    {
        _shader = null;
        _isOn = false;
    }
}
