using System.Collections;
using Newtonsoft.Json.Linq;
using Vyr.App;

namespace Vyr.Lobby;

/// <summary>Handles a lobby message, given its name and data.</summary>
public delegate void MsgHook(string cmd, JObject? para);

/// <summary>
/// Hands every message of the lobby first to the code that registered for its name, then to the scripts. Commands that the client
/// gives itself wait in a queue, from any thread, and are carried out a few in each frame.
/// </summary>
public static class MsgM
{
    private const string Routine = "MsgM_update", Dispatcher = "MsgM.CSDispatch";
    private const int MostPerFrame = 50;

    private static readonly TimeSpan LongestPass = TimeSpan.FromMilliseconds(50);
    private static readonly Queue<MsgNode> msgQ = [];
    private static readonly Dictionary<string, MsgHook?> doneHooks = [];
    private static ScriptFunction? noticeLuaFun;

    /// <summary>What a pass is measured by. Tests hold it, so that they pass on a busy machine.</summary>
    internal static TimeProvider Time { get; set; } = TimeProvider.System;

    /// <summary>Tells the scripts directly. Null until they have a dispatcher, and after their engine was closed.</summary>
    public static ScriptFunction? NoticeLuaFun => noticeLuaFun.IsAlive() ? noticeLuaFun : null;

    public static void RegisterDoneHook(string cmd, string? k, MsgHook f) => doneHooks[cmd] = doneHooks.GetValueOrDefault(cmd) + f;

    public static void RemoveDoneHook(string cmd, MsgHook f)
    {
        if (doneHooks.TryGetValue(cmd, out var hooks))
            doneHooks[cmd] = hooks - f;
    }

    public static void RemoveAllHook() => doneHooks.Clear();

    public static void Execute(string cmd, JObject? para, string? strMsg)
    {
        try
        {
            doneHooks.GetValueOrDefault(cmd)?.Invoke(cmd, para);
        }
        catch (Exception error)
        {
            Log.Write(LogLevel.ERROR, error);
        }
        NoticeLuaFun?.Call(cmd, para, strMsg);
    }

    public static void AddMsg(string cmdName, JObject? para, string? strMsg, MsgExecutedHook? f)
    {
        lock (msgQ)
            msgQ.Enqueue(new(cmdName, para, strMsg, f));
    }

    /// <summary>At every start, once the scripts are there.</summary>
    public static void Init()
    {
        MyCoroutine.StopCoroutine(Routine);
        MyCoroutine.DispatchService(Update(), Routine, true);
        FindDispatcher();
        if (NoticeLuaFun == null)
            MyCoroutine.DispatchService(GetLuaExecuteFun(), true);
    }

    public static IEnumerator Update()
    {
        while (true)
        {
            _Update();
            yield return null;
        }
    }

    /// <summary>A script that is loaded later may still bring the dispatcher.</summary>
    public static IEnumerator GetLuaExecuteFun()
    {
        while (NoticeLuaFun == null)
        {
            yield return null;
            FindDispatcher();
        }
    }

    public static void _Update()
    {
        var start = Time.GetTimestamp();
        for (var count = 0; count < MostPerFrame && Time.GetElapsedTime(start) <= LongestPass; count++)
        {
            MsgNode? node;
            lock (msgQ)
                if (!msgQ.TryDequeue(out node))
                    return;
            try
            {
                Execute(node.msg, node.para, node.strMsg);
                node.f?.Invoke(node.msg.ToLowerInvariant());
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, node.msg);
            }
        }
    }

    /// <summary>A no-op that scripts may call.</summary>
    public static void _Network(string msgName, JObject? param) { }

    private static void FindDispatcher() => noticeLuaFun = LuaClient.GetMainState()?.FindFunction(Dispatcher);
}
