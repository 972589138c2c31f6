using System.Globalization;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Tutorial;

namespace Vyr.Lobby;

/// <summary>
/// The guides that lead a new player through the game. The lobby keeps how far each one is: a step, or −1 once it is finished.
/// </summary>
public static partial class GuideM
{
    private const int FirstLesson = 2, Finished = -1;

    private static readonly int[] guideIDs = [.. GuideIds.All];
    private static readonly Dictionary<int, int> finishIDs = [];
    private static readonly List<int> noFinishIDs = [];

    /// <summary>
    /// Steps that the lobby hasn't confirmed, the newest of each guide. They outlast a return to the login, if the same player comes back.
    /// </summary>
    private static readonly Dictionary<int, int> unsaved = [];
    private static uint owner;

    /// <summary>Tells whether the running guide has ended; null while none runs.</summary>
    public static ScriptFunction? curGuiding { get; set; }
    public static ScriptFunction? curGuidingStop { get; set; }

    /// <summary>The lobby has sent the steps.</summary>
    internal static bool isLoaded { get; private set; }

    /// <summary>At each login.</summary>
    public static void Init()
    {
        if (owner != Model.instance().userId)
            unsaved.Clear();
        owner = Model.instance().userId;
        noFinishIDs.Clear();
        noFinishIDs.AddRange(guideIDs);
        isLoaded = false;
        Model.Ask(Opcode.GET_GUIDES, OnGuideDataEvent);
        MsgM.RemoveDoneHook(Opcode.RELOGIN, ClearData);
        MsgM.RegisterDoneHook(Opcode.RELOGIN, nameof(GuideM), ClearData);
    }

    public static int[] GetGuides() => guideIDs;

    public static int GetStep(int id) => finishIDs.GetValueOrDefault(id);

    public static bool IsFinish(int id) => GetStep(id) == Finished;

    public static void SetStep(int id, int step)
    {
        Note(id, step);
        unsaved[id] = step;
        SaveNext();
    }

    private static void OnGuideDataEvent(JObject? para)
    {
        finishIDs.Clear();
        foreach (var (id, step) in para?["guide"] as JObject ?? [])
            Note(int.Parse(id, CultureInfo.InvariantCulture), step.AsInt);
        foreach (var (id, step) in unsaved)
            Note(id, step);
        isLoaded = true;
        SaveNext();
        StartScheduler();
        if (finishIDs.ContainsKey(FirstLesson))
        {
            NetController.Instance?.GetRoomInfo();
            return;
        }
        LoadPanel.instance?.CloseVersion();
        Places.BeginFirstLesson();
        NetController.Instance?.EndWait();
    }

    private static void Note(int id, int step)
    {
        finishIDs[id] = step;
        if (step == Finished)
            noFinishIDs.Remove(id);
    }

    // One step at a time: the connection refuses a second request of the same name.
    internal static void SaveNext()
    {
        if (unsaved.Count == 0 || NetController.Instance is not { isConnected: true } lobby)
            return;
        if (lobby.checkHasSendSameOpcode(Opcode.UPDATE_GUIDE, E_SocketChannel.GameLogic))
            return;
        var (id, step) = unsaved.First();
        NetController.SendPackage(Opcode.UPDATE_GUIDE, _ =>
        {
            if (unsaved.GetValueOrDefault(id, step) == step)
                unsaved.Remove(id);
            SaveNext();
        }, () => lobby.CallLater(1, SaveNext), E_SocketChannel.GameLogic, id, step);
    }

    /// <summary>After a re-login, which may be another account's.</summary>
    [NotForScripts]
    public static void ClearData(string cmd, JObject? para)
    {
        finishIDs.Clear();
        StopRoutines();
        GuideUI.EndFrame();
    }

    internal static void ForgetUnsaved() => unsaved.Clear();

    /// <summary>At a restart of the game.</summary>
    public static void Clear()
    {
        finishIDs.Clear();
        noFinishIDs.Clear();
        startFuns.Clear();
        mCoroNames.Clear();
        mEffects.Clear();
        curGuiding = curGuidingStop = null;
        isLoaded = false;
    }
}
