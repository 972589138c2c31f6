using System.Collections;
using Vyr.Tutorial;

namespace Vyr.Lobby;

// Scripts register guides; each frame the scheduler starts those whose moment has come, and ends the one that is over.
public static partial class GuideM
{
    private static readonly Dictionary<int, Guide> startFuns = [];
    private static readonly List<string> mCoroNames = [];
    private static MyCoroutine.Proxy? scheduler;

    /// <param name="Start">Tells whether the guide's moment has come.</param>
    /// <param name="Run">Begins its steps.</param>
    /// <param name="End">Tells whether it is over.</param>
    /// <param name="Stop">Tidies up.</param>
    private sealed record Guide(ScriptFunction Start, ScriptFunction Run, ScriptFunction End, ScriptFunction? Stop);

    public static void RegisterGuideLuaFun(int id, ScriptFunction? start, ScriptFunction? run, ScriptFunction? end, ScriptFunction? stop)
    {
        if (startFuns.ContainsKey(id))
            return;
        if (start != null && run != null && end != null)
            startFuns[id] = new(start, run, end, stop);
        else
            Log.Write(LogLevel.ERROR, $"引导 {id} RegisterStartFun 错误");
    }

    public static IEnumerator StartInstance()
    {
        // A guide that finishes as the last one still has to take its overlay away.
        while (noFinishIDs.Count > 0 || curGuiding != null)
        {
            if (curGuiding == null)
                StartDueGuides();
            if (curGuiding?.CallFor<bool>() == true)
            {
                curGuiding = null;
                curGuidingStop?.Call();
                GuideUI.EndFrame();
            }
            yield return null;
        }
    }

    /// <summary>Starts a routine that outlives scene changes and ends at the next login.</summary>
    public static MyCoroutine.Proxy? DispatchService(IEnumerator? routine)
    {
        if (routine == null)
            return null;
        var name = EngineUtil.GetUniqueName("GuideCoroutine");
        mCoroNames.Add(name);
        return MyCoroutine.DispatchService(routine, null, name, crossScene: true, isFixed: false);
    }

    public static void StopCoroutine(string name)
    {
        mCoroNames.Remove(name);
        MyCoroutine.StopCoroutine(name);
    }

    /// <summary>Breaks off the steps that are waiting for the player.</summary>
    public static void StopAllSkipCoroutine()
    {
        StopRoutines();
        StartScheduler();
    }

    private static void StartScheduler()
    {
        scheduler?.Finish();
        scheduler = DispatchService(StartInstance());
    }

    private static void StopRoutines()
    {
        foreach (var name in mCoroNames.ToArray())
            MyCoroutine.StopCoroutine(name);
    }

    // Over the fixed list, since a script may finish a guide during the walk.
    private static void StartDueGuides()
    {
        foreach (var id in guideIDs)
        {
            if (!noFinishIDs.Contains(id) || IsFinish(id) || !startFuns.TryGetValue(id, out var guide))
                continue;
            var isDue = guide.Start.CallFor<bool>();
            var isOver = guide.End.CallFor<bool>();
            if (!isDue || isOver)
                continue;
            GuideUI.ShowFrame();
            guide.Run.Call();
            curGuiding = guide.End;
            curGuidingStop = guide.Stop;
        }
    }
}
