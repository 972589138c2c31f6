using System.Collections;
using Vyr.Battle.Net;
using Vyr.Lobby;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Battle.Flow;

/// <summary>The dialogs of a battle that was cut off, was over before it loaded, or whose result never came.</summary>
public partial class BattleScene
{
    /// <summary>The room closes its links after the battle's end, and that is no failure.</summary>
    private const float ErrorGraceSeconds = 2;

    private const float ResultWaitSeconds = 5;

    /// <summary>A room that stands answers a player who leaves within a moment.</summary>
    private const float LeaveWaitSeconds = 2;

    private Routine? errorDialog;
    private Routine? resultWait;
    private Routine? leaving;

    /// <summary>The battle is over, and the lobby still has to say how it ended.</summary>
    public bool AwaitsResult => BattleDataMgr.instance is { IsBattleEnd: true, HasRecievedBattleResult: false };

    public void StartWaitingForBattleResult()
    {
        if (resultWait is not { IsDone: false })
            resultWait = StartRoutine(WaitForResult());
    }

    /// <summary>The room's answer opens the lobby. Without an answer the player leaves all the same.</summary>
    public void Leave() => Restart(ref leaving, LeaveRoom());

    private static IEnumerator LeaveRoom()
    {
        RakNetManager.instance.SendServerPackage(new InLogout());
        if (RakNetManager.instance.connectedStatus)
            yield return new WaitSeconds(LeaveWaitSeconds);
        NetController.Instance?.ReturnToMainScene();
    }

    /// <summary>Shows a dialog and returns true if the battle is over, refused or disconnected.</summary>
    private static bool checkPopErrorPanel()
    {
        var battle = BattleDataMgr.instance;
        if (battle is null or { HasRecievedBattleResult: true } or { IsBattleEnd: true })
            ShowBattleOver();
        else if (battle.BattleRequestError is { } error)
            RakNetManager.instance.PopupErrorPanel(error);
        else if (!RakNetManager.instance.connectedStatus)
            ShowBattleOver();
        else
            return false;
        return true;
    }

    internal static void ShowBattleOver() => IBattleScreen.Current.ShowError(
        Language.GetValue("RakNetManager_10"), () => NetController.Instance?.ReturnToLoginScene());

    private void onServerErrorHandler(RakNetManager.DefaultMessageIDTypes typeEnum)
    {
        if (isReady && BattleDataMgr.instance is { IsLocalInitSucceeded: false })
            closeBattleLoadingUI();
        Restart(ref errorDialog, ShowConnectError(typeEnum));
    }

    private static IEnumerator ShowConnectError(RakNetManager.DefaultMessageIDTypes code)
    {
        yield return new WaitSeconds(ErrorGraceSeconds);
        if (BattleDataMgr.instance is { IsBattleEnd: false, HasRecievedBattleResult: false } battle)
            battle.PopUpConnectErrorPanel(code);
    }

    /// <summary>Only the lobby's line can bring the result, so time counts while it stands.</summary>
    private static IEnumerator WaitForResult()
    {
        var left = ResultWaitSeconds;
        while (left > 0)
        {
            if (NetController.Instance is { isConnected: true })
                left -= Clock.FrameTime;
            yield return null;
        }
        if (BattleDataMgr.instance is { HasRecievedBattleResult: false })
            ShowBattleOver();
    }
}
