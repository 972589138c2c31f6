using System.Collections;

namespace Vyr.Ui;

/// <summary>Shows pooled, animated texts at the screen position of a world object.</summary>
public sealed class FloatTextManager : Component
{
    public const int Hit = 0, Crit = 1;

    /// <summary>In world units of the UI camera.</summary>
    private static readonly Vector3 Lift = new(0, 0.4f, 0);

    public Template? FloatTextPrefab;

    private readonly exGameObjectPool floatTextPool = new() { isAutoIncrease = true };

    public static FloatTextManager? instance { get => field.OrNull(); private set; }

    protected override void WhenCreated()
    {
        instance = this;
        floatTextPool.Init(FloatTextPrefab, 1);
    }

    public void CreateFloatText(SceneObject target, string text, int floatType)
    {
        if (CUIRoot.instance?.normalRoot is not { } layer || Camera.Main is not { } camera)
            return;
        if (UiCamera.For(layer.Layer) is not { } uiCamera || floatTextPool.Request<FloatTextCtrl>() is not { } floating)
            return;
        var pixel = camera.WorldToScreen(target.Position);
        var place = layer.ToLocal(uiCamera.ScreenToWorld(new(pixel.X, pixel.Y)) + Lift);
        floating.FlyText = text;
        floating.pool = floatTextPool;
        floating.Object.SetParent(layer, keepWorld: false);
        floating.Object.SetLocalPose(place with { Z = 0 }, Quaternion.Identity, Vector3.One);
        if (floatType is Hit or Crit)
            floating.animator.SetTrigger(floatType == Crit ? "crit" : "hit");
        floating.Play();
    }
}

/// <summary>One float text. It goes back to its pool when its clip has played.</summary>
public sealed class FloatTextCtrl : Component
{
    private const float SecondsWithoutClip = 3;

    public Label? numLabel;
    public Animator animator = null!;
    [NotAuthored] public exGameObjectPool? pool;

    public string FlyText
    {
        get => numLabel?.Text ?? "";
        set => numLabel?.Text = value;
    }

    public void Play() => StartRoutine(ReturnAfterClip());

    private IEnumerator ReturnAfterClip()
    {
        var seconds = animator.CurrentState().Length;
        if (seconds <= 0)
        {
            Log.Write("WTF the clip info cannot get!");
            seconds = SecondsWithoutClip;
        }
        yield return new WaitSeconds(seconds);
        if (pool != null)
            pool.Return(Object);
        else
            SceneObject.Destroy(Object);
    }
}
