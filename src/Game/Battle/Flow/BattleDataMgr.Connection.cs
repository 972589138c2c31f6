using System.Collections;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Battle.Actors;
using Vyr.Battle.Net;
using Vyr.Lobby;
using Vyr.Protocol;
using Vyr.Tables;
using Vyr.Tutorial;
using static Vyr.Battle.Net.RakNetManager.DefaultMessageIDTypes;

namespace Vyr.Battle.Flow;

/// <summary>How a battle begins and ends: connection, room login, players who leave, the result.</summary>
public sealed partial class BattleDataMgr
{
    private uint roomId;

    public static void StartBattle(BattleRoomData roomData)
    {
        if (instance != null)
        {
            // When the lobby's line comes back just as a room opens, both the notice and the answer about a running battle lead here.
            if (instance.roomId != roomData.Id)
                Log.Write(LogLevel.ERROR, "Battle Data Manager is singleton!!");
            return;
        }
        instance = new() { roomId = roomData.Id };
        battleRoomData = roomData;
        RakNetManager.instance.startConnect();
    }

    public void LoginSucceed(OutLogin data)
    {
        RakNetManager.instance.EndWait();
        RakNetManager.instance.IsLoginSuccess = true;
        RakNetManager.instance.StartRoutine(LoadBattleScene());
        Log.AddNetLog(RakNetManager.NetLogHeading + " Successfully Login Battle Server!");
    }

    public void RequestBattleInfo() => Send(new InGetRoomDetailInfo());

    public void SendPing() => Send(new InPing());

    /// <summary>Nothing to do: the ping is only a keep-alive, and the transport measures the latency.</summary>
    public void UpdatePong(OutPong data) { }

    public void BattleErrorHandler(OutError data)
    {
        if (data.errorId == 0)
            return;
        BattleRequestError = new() { errorId = data.errorId };
        onErrorEvent.Raise(data);
    }

    public void PopUpConnectErrorPanel(RakNetManager.DefaultMessageIDTypes errorCode)
    {
        var text = errorCode switch
        {
            ID_CONNECTION_ATTEMPT_FAILED => Language.GetValue("RakNetManager_04"),
            ID_ALREADY_CONNECTED => Language.GetValue("RakNetManager_01"),
            ID_NO_FREE_INCOMING_CONNECTIONS => Language.GetValue("RakNetManager_05"),
            ID_DISCONNECTION_NOTIFICATION or ID_CONNECTION_LOST => Language.GetValue("RakNetManager_06"),
            ID_CONNECTION_BANNED => Language.GetValue("RakNetManager_03"),
            _ => "Unknown Error, Lost Connection With Raknet Server! errorcode:" + errorCode,
        };
        if (!string.IsNullOrEmpty(text))
            RakNetManager.ShowFailure(text, (int)errorCode, returnToLoginScene);
    }

    public void returnToLoginScene() => NetController.Instance?.ReturnToLoginScene();

    public void CharacterLogout(OutLogout data)
    {
        if (IsLocal(data.playerId))
            NetController.Instance?.ReturnToMainScene();
    }

    public void CharacterLeaveRoom(OutLeaveRoom data)
    {
        if (BattleHero == null)
            return;
        if (!mapCharacters.TryGetValue(data.playerId, out var fighter))
        {
            Log.Write(LogLevel.ERROR, "Cannot Find Character {0} in battle scene!", data.playerId);
            return;
        }
        var stats = GetCharacterStats(fighter.fightId);
        RemoveCharacter(data.playerId);
        dispatchBattleMessage(ChatItemRenderData.ChatType.LeaveInfo, 0, fighter);
        stats?.status = StatsCharacterBase.Away;
    }

    /// <summary>The winner is not read here: the result comes from the lobby.</summary>
    public void BattleFinish(OutBattleEnd data)
    {
        Log.Write("Battle End From Battle Server!");
        IsBattleEnd = true;
        if (BattleHero is { IsChaoticBattle: true })
            IBattleScreen.Current.Close(BattlePanel.Death);
        IBattleScreen.Current.ClearQuestions();
        ShowCountDown(0, CountDownType.battleendCountDown);
        resetAllCharacterStatus();
        SetTouchEnable(true);
        RakNetManager.instance.closeConnect();
        BattleScene.instance?.StartWaitingForBattleResult();
    }

    public void ShowBattleEndPanel(string cmd, JObject? para)
    {
        HasRecievedBattleResult = true;
        if (BattleScene.instance is not { isReady: true })
            return;
        if (!IsLocalInitSucceeded)
        {
            IsLocalInitSucceeded = true;
            return;
        }
        // The result takes the place of "connection lost", and of "no result", which comes when the lobby pays late.
        IBattleScreen.Current.ClearDialogs();
        if (FightType != FightMode.NewcomerGuide)
            IBattleScreen.Current.ShowResult(para);
        else if (NewbieTaskManager2.Instance == null)
            // The duel is over before its guide has begun, and only that would lead on.
            BattleScene.ShowBattleOver();
    }

    /// <summary>The director ignores requests during a scene change, and a room may answer while the lobby is still loading.</summary>
    private IEnumerator LoadBattleScene()
    {
        while (NScene.IsHanding())
            yield return null;
        if (instance == this)
            NScene.Load<BattleScene>();
    }

    private void handleConnectTimeOut() => handleConnectError(ID_CONNECTION_ATTEMPT_FAILED);

    /// <summary>From the moment that the battle scene is chosen it reports failures itself, and needs this state to load.</summary>
    private void handleConnectError(RakNetManager.DefaultMessageIDTypes errorCode)
    {
        if (NScene.GetCurrentScene() == null || BattleScene.instance != null)
            return;
        Abandon();
        PopUpConnectErrorPanel(errorCode);
    }

    /// <summary>
    /// Ends a battle that failed before its scene, which would otherwise do the teardown. A battle state left behind would refuse every
    /// later battle, and a transport left behind would keep the battle clock stopped.
    /// </summary>
    internal void Abandon()
    {
        RakNetManager.instance.Clear();
        Destroy();
        BattleRoomDataCtrl.Destroy();
    }

    private void RemoveCharacter(uint id)
    {
        if (!mapCharacters.TryGetValue(id, out var fighter))
            return;
        fighter.Destroy();
        mapCharacters.Remove(id);
    }

    /// <summary>All stop, but a boss that has won. Whoever has fallen stays down.</summary>
    private void resetAllCharacterStatus()
    {
        foreach (var fighter in mapCharacters.Values)
            if (!fighter.IsDead && fighter is not Npc { NpcType: EAgentType.Boss })
                GiveInput(fighter, CHARACTER_ACTION.ACTION_RESETSTATUS);
    }
}
