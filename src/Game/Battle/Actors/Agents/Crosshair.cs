using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>
/// The lock-on mark on a targeted fighter: four brackets close in, then the centre mark fades in and the brackets turn.
/// The shader places the vertices on the screen; only material properties change.
/// </summary>
public sealed class Crosshair : Component
{
    /// <summary>Converts the authored sizes to fractions of the screen's height.</summary>
    public const float INV_RATIO = 0.01f;

    private const int NoTimer = -1;

    /// <summary>The shader ignores the object's place, so the mesh must never be culled.</summary>
    internal static readonly Bounds Everywhere = new(Vector3.Zero, new(1e4f));

    public Material? material;
    public float filletRadius, focusDuration, fadeInDuration, rotateDuration;
    public Curve halfDistance = Curve.Linear(0, 1, 1, 0), fadeInCurve = Curve.Linear(0, 0, 1, 1), rotateCurve = Curve.Constant(0);

    private MeshRenderer renderer = null!;
    private CrosshairFocus? focus;
    private SceneObject? focusTarget;
    private Phase phase;
    private float realRotateDuration, startTimer;
    private int timerID = NoTimer;

    private enum Phase { Closing, FadingIn, Turning }

    /// <summary>The one that was created last.</summary>
    public static Crosshair? Instance { get => field.OrNull(); private set; }

    private float Elapsed => Clock.LevelTime - startTimer;

    protected override void WhenCreated()
    {
        realRotateDuration = Math.Max(fadeInDuration, 0) + rotateDuration;
        renderer = FXRendererUtil.CreateUnlitMesh(Object, material, out var mesh);
        BuildBrackets(mesh);
        focus = Object.GetInChildren<CrosshairFocus>(includeInactive: true);
        renderer.Material.Set(ShaderParamIDs._Radius, filletRadius * INV_RATIO);
        Instance = this;
        Show(false);
    }

    protected override void WhenDestroyed()
    {
        StopTimer();

        // The getter hides a destroyed instance, but the field would keep its whole scene in memory.
        Instance = Instance == this ? null : Instance;
    }

    protected override void EachFrame() => UpdatePosition();

    public void Show(bool show)
    {
        Object.SetActive(show);
        if (!show)
            OnRemoveFocus();
    }

    public void Focusing(SceneObject? target)
    {
        if (!target.IsAlive())
            return;
        OnRemoveFocus();
        Show(true);
        focusTarget = target;
        startTimer = Clock.LevelTime;
        Object.Position = target.Position;
        UpdatePosition();
        SetDistance(halfDistance.Evaluate(0));
        renderer.Material.Set(ShaderParamIDs._Rotation, 0f);
        phase = Phase.Closing;
        timerID = ActionTimer.timer.AddTimer(0, Advance);
    }

    public void OnRemoveFocus()
    {
        focusTarget = null;
        StopTimer();
        focus?.Show(false);
    }

    public static float GetOffset(int index) => index < 2 ? index - 2 : index - 1;

    public static float GetTexaddr(int index) => index is 0 or 3 ? 1 : 0;

    /// <summary>A 4 × 4 grid of which only the corner squares are drawn, each with the same picture mirrored.</summary>
    private static void BuildBrackets(Mesh mesh)
    {
        var grid = Enumerable.Range(0, 16).Select(i => (Column: i % 4, Row: i / 4)).ToArray();
        int[] corners = [0, 2, 8, 10];
        mesh.SetPositions([.. grid.Select(at => new Vector3(GetOffset(at.Column), GetOffset(at.Row), 0))]);
        mesh.SetUv([.. grid.Select(at => new Vector2(GetTexaddr(at.Column), GetTexaddr(at.Row)))]);
        mesh.SetTriangles([.. corners.SelectMany(b => new[] { b + 4, b + 1, b, b + 4, b + 5, b + 1 })]);
        mesh.SetBounds(Everywhere);
    }

    private void StopTimer()
    {
        if (timerID != NoTimer)
            ActionTimer.timer.RemoveTimer(timerID);
        timerID = NoTimer;
    }

    private void UpdatePosition()
    {
        if (!focusTarget.IsAlive() || Camera.Main is not { } camera)
            return;
        // A target behind the camera is mirrored to the front.
        var local = camera.Object.ToLocal(focusTarget.Position);
        var viewport = camera.WorldToViewport(camera.Object.ToWorld(local with { Z = Math.Abs(local.Z) }));
        var center = new Vector4(viewport.X, viewport.Y, 0, 0);
        renderer.Material.Set(ShaderParamIDs._FocusCenter, center);
        focus?.SetCenter(center);
    }

    private void Advance()
    {
        // A removed timer still runs in the frame of its removal.
        if (timerID == NoTimer)
            return;
        if (phase == Phase.Closing)
            DoFocus();
        else if (phase == Phase.FadingIn)
            DoFadeIn();
        else
            DoRotating();
    }

    private void DoFocus()
    {
        if (Elapsed < focusDuration)
        {
            SetDistance(halfDistance.Evaluate(Elapsed / focusDuration));
            return;
        }
        SetDistance(0);
        phase = fadeInDuration > 0 ? Phase.FadingIn : Phase.Turning;
        startTimer = Clock.LevelTime;
        focus?.Show(true);
        focus?.SetAlpha(phase == Phase.FadingIn ? 0 : 1);
        UpdatePosition();
    }

    private void DoFadeIn()
    {
        if (Elapsed >= fadeInDuration)
            phase = Phase.Turning;
        focus?.SetAlpha(phase == Phase.Turning ? 1 : Math.Clamp(fadeInCurve.Evaluate(Elapsed / fadeInDuration), 0, 1));
        DoRotating();
    }

    private void DoRotating()
    {
        var turned = realRotateDuration > 0 ? Math.Min(Elapsed / realRotateDuration, 1) : 1;
        renderer.Material.Set(ShaderParamIDs._Rotation, rotateCurve.Evaluate(turned) * MathF.Tau);
    }

    private void SetDistance(float value) => renderer.Material.Set(ShaderParamIDs._SquareRadius, value * INV_RATIO);
}
