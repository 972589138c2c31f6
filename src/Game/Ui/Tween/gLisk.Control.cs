/*
 * Stops, pauses, resumes and counts tweens, either throughout gLiskRoot.All or among those that
 * GetgLisks returns for one object and, on request, its descendants. Stopping, pausing and
 * resuming pair a kind with an action and pass both to Each, which filters through IsOf. Stopping
 * by name passes no kind and leaves the check to the action itself. Counting uses the same kinds
 * but runs no action.
 */
namespace Vyr.Ui;

// Stopping, pausing and counting running tweens. A kind is a prefix of type plus method: "move" or "moveto", in any case.
public sealed partial class gLisk
{
    private static readonly Action<gLisk> StopIt = static tween => tween.Dispose();
    private static readonly Action<gLisk> PauseIt = static tween => tween.Suspend();
    private static readonly Action<gLisk> ResumeIt = static tween => tween.enabled = true;

    public static void Stop() => Each(gLiskRoot.All, null, StopIt);
    public static void Stop(string type) => Each(gLiskRoot.All, type, StopIt);
    public static void Stop(SceneObject target, bool includechildren = false) => Each(target, null, includechildren, StopIt);
    public static void Stop(SceneObject target, string type, bool includechildren = false) => Each(target, type, includechildren, StopIt);

    public static void StopByName(string name) => Each(gLiskRoot.All, null, Named(name));
    public static void StopByName(SceneObject target, string name, bool includechildren = false) =>
        Each(target, null, includechildren, Named(name));

    public static void Pause() => Each(gLiskRoot.All, null, PauseIt);
    public static void Pause(string type) => Each(gLiskRoot.All, type, PauseIt);
    public static void Pause(SceneObject target, bool includechildren = false) => Each(target, null, includechildren, PauseIt);
    public static void Pause(SceneObject target, string type, bool includechildren = false) => Each(target, type, includechildren, PauseIt);

    public static void Resume() => Each(gLiskRoot.All, null, ResumeIt);
    public static void Resume(string type) => Each(gLiskRoot.All, type, ResumeIt);
    public static void Resume(SceneObject target, bool includechildren = false) => Each(target, null, includechildren, ResumeIt);
    public static void Resume(SceneObject target, string type, bool includechildren = false) =>
        Each(target, type, includechildren, ResumeIt);

    /// <summary>
    /// An empty prefix fits each type and method, so no kind is excluded.
    /// </summary>
    public static int Count() => Count("");
    /// <summary>
    /// Disposed tweens and those whose object is gone are filtered out here, while the overloads
    /// for one object count what GetgLisks returns.
    /// </summary>
    public static int Count(string type) =>
        gLiskRoot.All.Count(tween => !tween.isDisposed && tween.gameObject.IsAlive() && tween.IsOf(type));
    public static int Count(SceneObject target) => gLiskRoot.GetgLisks(target).Count;
    public static int Count(SceneObject target, string type) => gLiskRoot.GetgLisks(target).Count(tween => tween.IsOf(type));

    /// <summary>
    /// Names must match exactly and in case, unlike kinds.
    /// </summary>
    private static Action<gLisk> Named(string name) => tween =>
    {
        if (tween.name == name)
            tween.Dispose();
    };

    /// <summary>
    /// Null means no filter. "MoveT" fits type "move" with method "to", but not "move" with "by".
    /// </summary>
    private bool IsOf(string? kind) => kind == null || (type + method).StartsWith(kind, StringComparison.OrdinalIgnoreCase);

    private static void Each(SceneObject target, string? kind, bool withChildren, Action<gLisk> act)
    {
        Each(gLiskRoot.GetgLisks(target), kind, act);
        if (!withChildren)
            return;
        // Passing true down makes the walk cover the whole subtree, not just direct children.
        foreach (var child in target.Children)
            Each(child, kind, true, act);
    }

    private static void Each(IEnumerable<gLisk> tweens, string? kind, Action<gLisk> act)
    {
        // The copy keeps the loop valid if an action changes the collection, as stopping a tween
        // may.
        foreach (var tween in tweens.ToArray())
        {
            if (tween.IsOf(kind))
                act(tween);
        }
    }
}
