using System.Collections;
using Vyr.Lobby;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Battle;

/// <summary>The dialogs of a battle that was cut off, was over before it loaded, or whose result never came.</summary>
public partial class BattleScene
{
    /// <summary>The room closes its links after the battle's end, and that is no failure.</summary>
    private const float ErrorGraceSeconds = 2;

    private const float ResultWaitSeconds = 5;

    private Routine? errorDialog;
    private Routine? resultWait;

    public void StartWaitingForBattleResult()
    {
        if (resultWait is not { IsDone: false }) resultWait = StartRoutine(WaitForResult());
    }

    /// <summary>Shows a dialog and returns true if the battle is over, refused or disconnected.</summary>
    private static bool checkPopErrorPanel()
    {
        var battle = BattleDataMgr.instance;
        if (battle is null or { HasRecievedBattleResult: true } or { IsBattleEnd: true }) ShowBattleOver();
        else if (battle.BattleRequestError is { } error) RakNetManager.instance.PopupErrorPanel(error);
        else if (!RakNetManager.instance.connectedStatus) ShowBattleOver();
        else return false;
        return true;
    }

    private static void ShowBattleOver() => PopupM.ShowOneButtonPopup(
        Language.GetValue("RakNetManager_10"), PopupLevel.Error, () => NetController.Instance?.ReturnToLoginScene());

    private void onServerErrorHandler(RakNetManager.DefaultMessageIDTypes typeEnum)
    {
        if (isReady && BattleDataMgr.instance is { IsLocalInitSucceeded: false }) closeBattleLoadingUI();
        Restart(ref errorDialog, ShowConnectError(typeEnum));
    }

    private static IEnumerator ShowConnectError(RakNetManager.DefaultMessageIDTypes code)
    {
        yield return new WaitSeconds(ErrorGraceSeconds);
        if (BattleDataMgr.instance is { IsBattleEnd: false } battle) battle.PopUpConnectErrorPanel(code);
    }

    private static IEnumerator WaitForResult()
    {
        yield return new WaitSeconds(ResultWaitSeconds);
        if (BattleDataMgr.instance is { HasRecievedBattleResult: false }) ShowBattleOver();
    }
}
