using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Battle.Net;

/// <summary>The room login, and the errors with which a room turns the player away.</summary>
public sealed partial class RakNetManager
{
    private const uint LoginTimeOutMs = 20_000;

    private bool awaitsLogin;
    private uint loginStartTime;

    public enum ServerErrorCode
    {
        RoomNotExist = 10000,
        LoginInOtherDevice = 10001,
        ForbiddenFrequentLogin = 10002,
        BattleFinish = 10003,
    }

    /// <summary>True disarms the login's time-out.</summary>
    public bool IsLoginSuccess
    {
        set => awaitsLogin = !value;
    }

    public void PopupErrorPanel(OutError error)
    {
        var (key, toLogin) = (ServerErrorCode)error.errorId switch
        {
            ServerErrorCode.RoomNotExist => ("RakNetManager_07", false),
            ServerErrorCode.LoginInOtherDevice => ("RakNetManager_08", true),
            ServerErrorCode.ForbiddenFrequentLogin => ("RakNetManager_09", true),
            ServerErrorCode.BattleFinish => ("RakNetManager_10", false),
            _ => ("RakNetManager_06", false),
        };
        ShowFailure(Language.GetValue(key), error.errorId, () =>
        {
            if (toLogin)
                NetController.Instance?.ReturnToLoginScene();
            else
                NetController.Instance?.ReturnToMainScene();
        });
    }

    /// <summary>The error dialog that ends a battle. Its button runs <paramref name="leave"/> and notifies the scripts.</summary>
    internal static void ShowFailure(string text, int code, Action leave) =>
        IBattleScreen.Current.ShowError($"{text}(errorcode:{code})", () =>
        {
            leave();
            MsgM.NoticeLuaFun?.Call("connect_battleserver_fail");
        });

    private void LogIn()
    {
        // A room that drops its new guest lets him in again, and the time goes on.
        if (!awaitsLogin)
            loginStartTime = currentTime;
        awaitsLogin = true;
        var room = BattleRoomDataCtrl.instance().Data;
        SendServerPackage(new InLogin
        {
            playerToken = concactLoginToken(room),
            roomId = (int)room.Id,
            areaId = (int)room.FightType,
            serverId = room.ServerId ?? "",
        });
        Log.AddNetLog(NetLogHeading + " Connected with Battle Server, begin to Login!");
    }

    private static string concactLoginToken(BattleRoomData room) =>
        $"{room.Token},{Model.instance().player?.fightId},{room.FightType},{room.Id}";

    private void CheckLoginTimeOut()
    {
        if (!awaitsLogin || currentTime - loginStartTime <= LoginTimeOutMs)
            return;
        awaitsLogin = false;
        Log.Write(
            "==================Raknet===================\n Login Time out, Start Login Time {0}, Current Time {1}!",
            loginStartTime, currentTime);
        OnConnectTimeOutHandler.Raise();
    }

    private void onRoomError(OutError error)
    {
        awaitsLogin = false;
        if (BattleScene.instance == null)
            BattleDataMgr.instance?.Abandon();
        else if (!BattleScene.instance.isReady)
            return; // The scene shows the stored error when it is ready.
        PopupErrorPanel(error);
    }
}
