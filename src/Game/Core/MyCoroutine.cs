using System.Collections;

namespace Vyr;

/// <summary>Something that a coroutine can wait for, in either mode.</summary>
public interface IYieldObject : IOperation
{
    new bool IsDone();

    bool IOperation.IsDone => IsDone();
}

public static class WaitForMSeconds
{
    public static WaitSeconds New(int msec) => new(msec * 0.001f);
}

/// <summary>
/// Named coroutines that belong to no component. The engine runs them; those in fixed mode run on their own clock in steps of 20 ms,
/// scaled by the time scale. A name is free again when its coroutine has ended.
/// </summary>
public sealed partial class MyCoroutine : Component
{
    private const int MostRoutines = 500;

    private static readonly OrderedDictionary<string, Proxy> mCoroutionMap = [];
    private static readonly OrderedDictionary<string, Proxy> mCoroutionFixedMap = [];

    public static MyCoroutine? instance { get; private set; }

    /// <summary>The object that outlives all scenes; null while the game is quitting.</summary>
    internal static Func<SceneObject?> Home { get; set; } = static () => null;

    /// <summary>What the short forms of <see cref="DispatchService(IEnumerator, EngineObject, string, bool, bool)"/> use.</summary>
    public static bool fixedMode { get; set; }

    public static Proxy? DispatchService(IEnumerator routine) => DispatchService(routine, null, null, false, fixedMode);
    public static Proxy? DispatchService(IEnumerator routine, bool crossScene) =>
        DispatchService(routine, null, null, crossScene, fixedMode);
    public static Proxy? DispatchService(IEnumerator routine, string? name, bool crossScene = false) =>
        DispatchService(routine, null, name, crossScene, fixedMode);
    public static Proxy? DispatchService(IEnumerator routine, EngineObject? owner, bool crossScene = false) =>
        DispatchService(routine, owner, null, crossScene, fixedMode);
    public static Proxy? DispatchService(IEnumerator routine, EngineObject? owner, string? name, bool crossScene = false) =>
        DispatchService(routine, owner, name, crossScene, fixedMode);

    /// <summary>Runs the coroutine up to its first yield inside the call. Null when its name is taken or the game is quitting.</summary>
    public static Proxy? DispatchService(IEnumerator routine, EngineObject? owner, string? name, bool crossScene, bool isFixed)
    {
        if (Home() is not { } home)
            return null;
        if (!instance.IsAlive())
            instance = home.Add<MyCoroutine>();
        var map = isFixed ? mCoroutionFixedMap : mCoroutionMap;
        if (map.Count > MostRoutines)
            EngineLog.Warn("MyCoroutine数量太多!");
        if (string.IsNullOrEmpty(name))
            name = EngineUtil.GetUniqueName("匿名协程");
        var proxy = new Proxy(routine, owner.OrNull() ?? instance.Object, name, crossScene, isFixed);
        if (!map.TryAdd(name, proxy))
        {
            EngineLog.Error($"重名MyCoroutine {name}, 失败!");
            return null;
        }
        if (isFixed)
            proxy.StepFixed();
        else
            proxy.Start(instance);
        return proxy;
    }

    public static void StopCoroutine(string name)
    {
        foreach (var proxy in Named(name))
            proxy.Finish();
    }

    /// <summary>Stops the coroutines that don't outlive their scene.</summary>
    public static void StopCoroutineNoCross()
    {
        foreach (var proxy in All())
            if (!proxy.mCrossScene && proxy.mOwner.IsAlive())
                proxy.Finish();
    }

    public static void StopAllCoroutines()
    {
        foreach (var proxy in All())
            proxy.Finish();
    }

    public static void SuspendCoroutine(string name)
    {
        foreach (var proxy in Named(name))
            proxy.isRunning = false;
    }

    public static void ResumeCoroutine(string name)
    {
        foreach (var proxy in Named(name))
            proxy.isRunning = true;
    }

    public static bool HasCoroutine(string name) => mCoroutionMap.ContainsKey(name) || mCoroutionFixedMap.ContainsKey(name);

    // A snapshot, because stopping a coroutine removes it from its map.
    private static Proxy[] All() => [.. mCoroutionMap.Values, .. mCoroutionFixedMap.Values];

    private static Proxy[] Named(string name) => [.. All().Where(proxy => proxy.mName == name)];
}
