namespace Vyr.Ui;

/// <summary>
/// Steps all tweens: before the frame is drawn, with the physics those of bodies, and after all other updates the ones that keep
/// facing something. What begins during a pass is stepped from the next one on.
/// </summary>
public sealed class gLiskRoot : Component
{
    private static readonly List<gLisk> tweens = [], removed = [];
    private static readonly HashSet<SceneObject> resting = [];
    private static gLiskRoot? mInstance;
    private static bool isLocked;

    public static void CheckInstance()
    {
        if (mInstance.IsAlive()) return;
        // It outlives the scene for the sake of those objects that do.
        mInstance = new SceneObject("gLiskRoot") { SurvivesSceneLoads = true }.Add<gLiskRoot>();
    }

    /// <summary>Those of one object, the oldest first. One that ends during a pass is among them until the pass is over.</summary>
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
            // Whoever ends one tween of an object may be about to end the others.
            if (!tween.gameObject.IsAlive() || !tween.enabled || resting.Contains(tween.gameObject)) continue;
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
        foreach (var tween in removed) tween.gameObject = null;
        removed.Clear();
        resting.Clear();
        tweens.RemoveAll(static tween => !tween.gameObject.IsAlive());
    }
}
