namespace Engine;

/// <summary>
/// The sun's shadow around one camera, seen from the sun in two steps: a sharp one near by and a wide one, side by side in one texture.
/// Things that stand still are drawn only when the camera has got on; each frame takes over that picture and adds what moves.
/// </summary>
internal sealed class SunShadow
{
    // How far the camera goes until a step is centred anew, as a share of the step's reach.
    private const float Slack = 0.35f, NearShare = 0.38f;

    /// <summary>Casters stand this far towards the sun at most.</summary>
    private const float Behind = 60;
    private const int FramesUntilStill = 20;

    private sealed class Step
    {
        public Vector3 Center;
        public Matrix4x4 ToClip;
        public long Still;
        public bool HasMovers;
    }

    private static readonly int MapId = Shader.PropertyId("_ShadowMap");
    private static readonly DrawQueue Queue = new();
    private static readonly List<Renderer> Casters = [];
    private static Shader? _shader;

    private readonly Step[] _steps = [new(), new()];
    private RenderTexture? _map, _still;
    private Vector3 _direction;
    private int _layers;
    private float _reach;
    private bool _isOn;

    /// <summary>Brings the map up to date if anything in view shows shadows.</summary>
    public void Draw(Camera camera, DrawQueue seen)
    {
        var sun = Lights.Sun;
        _isOn = Quality.ShadowSize > 0 && !camera.IsOrthographic && sun is null or { CastsShadow: true } && ShowsShadow(seen);
        if (!_isOn)
            return;
        var isNew = Prepare(Quality.ShadowSize / 2);
        var direction = sun?.Object.Forward ?? Atmosphere.SunDirection;
        isNew |= Vector3.DistanceSquared(direction, _direction) > 1e-6f || _layers != camera.CullingMask || _reach != Quality.ShadowDistance;
        (_direction, _layers, _reach) = (isNew ? direction : _direction, camera.CullingMask, Quality.ShadowDistance);
        Gpu.SetDepthOffset(2.5f, 4);
        for (var i = 0; i < _steps.Length; i++)
            Update(i, camera.Object.Position, isNew);
        Gpu.SetDepthOffset(0, 0);
        Shader.Globals.Set(MapId, _map);
    }

    private bool Prepare(int size)
    {
        _shader = _shader.IsAlive() ? _shader : Assets.Find<Shader>("Shaders/Shadow");
        if (_map.IsAlive() && _map.Height == size && !_map.IsLost)
            return false;
        Release();
        _map = new(size * 2, size, TextureFormat.Depth) { ComparesDepth = true, Name = "sun shadow" };
        _still = new(size * 2, size, TextureFormat.Depth) { Name = "sun shadow of still things" };
        return true;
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

    private float Reach(int step) => step == 0 ? _reach * NearShare : _reach;

    private void Update(int index, Vector3 eye, bool isNew)
    {
        var step = _steps[index];
        var reach = Reach(index);
        if (isNew || Vector3.Distance(eye, step.Center) > reach * Slack)
        {
            step.Center = eye;
            step.ToClip = Look(eye, reach * (1 + Slack));
            isNew = true;
        }
        Casters.Clear();
        RenderWorld.Cull(new ViewFrustum(step.ToClip), _layers, Casters);
        var still = 0L;
        var hasMovers = false;
        foreach (var caster in Casters)
        {
            if (IsStill(caster))
                still += (caster.Id * 1000003L + caster.Object.Moves) * 31;
            else
                hasMovers |= Shows(caster, index);
        }
        if (isNew || still != step.Still)
        {
            DrawInto(_still!, index);
            Gpu.Clear(null, depth: true);
            Draw(step, index, areStill: true);
            step.Still = still;
        }
        else if (!hasMovers && !step.HasMovers)
        {
            return;
        }
        step.HasMovers = hasMovers;
        var size = _map!.Height;
        RenderTexture.CopyDepth(_still!, _map, index * size, 0, size, size);
        if (!hasMovers)
            return;
        DrawInto(_map, index);
        Draw(step, index, areStill: false);
    }

    private static void DrawInto(RenderTexture target, int index)
    {
        RenderTexture.DrawInto(target);
        var size = target.Height;
        Gpu.SetViewport(index * size, 0, size, size);
        Gpu.SetScissor((index * size, 0, size, size));
    }

    private void Draw(Step step, int index, bool areStill)
    {
        Queue.Begin(null, step.Center, _direction, TexelSize(Reach(index) * (1 + Slack)));
        foreach (var caster in Casters)
        {
            if (IsStill(caster) != areStill || !Shows(caster, index))
                continue;
            Queue.BeginOwner(caster, DrawQueue.NoLights);
            caster.AddTo(Queue);
        }
        Queue.KeepOpaque();
        Queue.Sort();
        FrameData.Use(step.ToClip);
        Painter.DrawDepth(Queue, _shader!);
        Gpu.SetScissor(null);
    }

    private static bool IsStill(Renderer caster) => caster.CanStandStill && Clock.FrameNumber - caster.MovedInFrame > FramesUntilStill;

    // The wide step needs no movers whose whole shadow lies in the sharp one.
    private bool Shows(Renderer caster, int index) => caster.CastsShadow
        && (index == 0 || IsStill(caster) || Vector3.Distance(caster.WorldBounds.Center, _steps[0].Center) + caster.WorldBounds.Extents.Length() * 3 > Reach(0) * (1 - Slack));

    private float TexelSize(float radius) => 2 * radius / _map!.Height;

    // Centred on whole texels, so that edges do not crawl.
    private Matrix4x4 Look(Vector3 center, float radius)
    {
        var turn = Quaternion.Conjugate(Mathx.LookRotation(_direction));
        var texel = TexelSize(radius);
        var inLight = turn.Rotate(center);
        inLight.X = MathF.Floor(inLight.X / texel) * texel;
        inLight.Y = MathF.Floor(inLight.Y / texel) * texel;
        var view = Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(-inLight.X, -inLight.Y, -inLight.Z + radius + Behind) * Matrix4x4.CreateScale(1, 1, -1);
        return view * Camera.Orthographic(radius, radius, 0, radius * 2 + Behind);
    }

    // −1 to 1 becomes the step's half of the texture.
    private static Matrix4x4 ToTexture(Step step, int index) => step.ToClip * new Matrix4x4(
        0.25f, 0, 0, 0,
        0, 0.5f, 0, 0,
        0, 0, 0.5f, 0,
        0.25f + index * 0.5f, 0.5f, 0.5f, 1);

    public void Describe(ref FrameData frame)
    {
        frame.NearShadow = ToTexture(_steps[0], 0);
        frame.FarShadow = ToTexture(_steps[1], 1);
        frame.ShadowRange = new(Reach(0), Reach(1), _isOn ? 1 : 0, 2f / Math.Max(Quality.ShadowSize, 2));
    }

    public void Release()
    {
        _map?.Release();
        _still?.Release();
    }
}
