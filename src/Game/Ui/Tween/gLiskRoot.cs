namespace Vyr.Ui;

/// <summary>
/// Steps all tweens: most in the frame update, those of rigid bodies in the physics step, and look-at targets after the frame's updates.
/// A tween that starts during a pass is stepped from the next pass on.
/// </summary>
public sealed class gLiskRoot : Component
{
    private static readonly List<gLisk> tweens = [], removed = [];
    private static readonly HashSet<SceneObject> resting = [];
    private static gLiskRoot? mInstance;
    private static bool isLocked;

    public static void CheckInstance()
    {
        if (mInstance.IsAlive())
            return;
        // Objects that survive a scene load keep their tweens.
        mInstance = new SceneObject("gLiskRoot") { SurvivesSceneLoads = true }.Add<gLiskRoot>();
    }

    /// <summary>An object's tweens, oldest first. A tween that ends during a pass stays listed until the pass is over.</summary>
    public static List<gLisk> GetgLisks(SceneObject ob) => tweens.FindAll(tween => tween.gameObject == ob);

    internal static IReadOnlyList<gLisk> All => tweens;

    internal static void AddgLisk(SceneObject ob, gLisk tween)
    {
        CheckInstance();
        tween.gameObject = ob;
        tweens.Add(tween);
    }

    internal static void RemovegLisk(SceneObject ob, gLisk tween)
    {
        if (isLocked)
        {
            removed.Add(tween);
            resting.Add(ob);
            return;
        }
        tweens.Remove(tween);
        tween.gameObject = null;
    }

    protected override void EachFrame() => Pass(static tween => tween.FramePass());
    protected override void EachStep() => Pass(static tween => tween.PhysicsPass());
    protected override void AfterFrame() => Pass(static tween => tween.LatePass());

    private static void Pass(Action<gLisk> step)
    {
        isLocked = true;
        for (int i = 0, count = tweens.Count; i < count; i++)
        {
            var tween = tweens[i];
            // An object that lost a tween in this pass is skipped: the caller may be about to stop its other tweens.
            if (!tween.gameObject.IsAlive() || !tween.enabled || resting.Contains(tween.gameObject))
                continue;
            try
            {
                step(tween);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, $"The {tween.type} tween of '{tween.gameObject?.Path}'");
                tween.Dispose();
            }
        }
        isLocked = false;
        foreach (var tween in removed)
            tween.gameObject = null;
        removed.Clear();
        resting.Clear();
        tweens.RemoveAll(static tween => !tween.gameObject.IsAlive());
    }
}
