using Vyr.Battle.Actors;
using Vyr.Battle.Net;
using Vyr.Lobby;
using Vyr.Protocol;
using Vyr.Tutorial;

namespace Vyr.Battle.Flow;

/// <summary>The handshake from the loaded map to the first fight, and the rounds that follow.</summary>
public sealed partial class BattleDataMgr
{
    private const byte FullyLoadedPercent = 100;
    private const string UnknownFighter = "Character Server Data Has Not Initialized {0}!";

    private BattleStatus currentStatus;

    /// <summary>A round start that came before the local set-up was complete.</summary>
    private OutRoundStart? earlyRoundStart;

    public void RoomInfoInit(OutRoomInfo data)
    {
        SetRoundTime(data.roundTime);
        CurrentScores = [.. data.scores];
        battleTime = data.battleTime;
        CurrentSubScores = [.. data.roundKillNum];
        currentStatus = (BattleStatus)data.status;
        Send(new InGetRoomStatistInfo());
    }

    public void AllCharactersDataRecived(OutGetRoomDetailInfo data) => Send(new InClientInit { process = FullyLoadedPercent });

    public void ClientInited(OutClientInit data)
    {
        if (data.playerId != Model.instance().player?.matchId)
        {
            BattleScene.instance?.SetLoadingSliderById(GetIDOnLogicServer(data.playerId));
            return;
        }
        Send(new InGetSkillActionInfo());
        if (MapMode == BattleMode.ResourcesMode)
            Send(new InGetOccupyAreaInfo());
    }

    public void InitSkillActionData(OutGetSkillActionInfo data)
    {
        if (BattleHero == null)
            return;
        foreach (var state in data.skills)
        {
            if (state.skillId == 0)
                continue;
            if ((BattleHero.GetSkillBySkillId(state.skillId) ?? BattleHero.MechaDriver?.GetSkillBySkillId(state.skillId)) is not { } skill)
            {
                Log.Write(LogLevel.ERROR, "Cannot find skill id {0} on Hero!", state.skillId);
                continue;
            }
            skill.SetChargeTime(state.chargeTime + (uint)(state.remainTimes * skill.CdTime));
            skill.CurrentChargeTimes = state.remainTimes;
        }
        prepareBattleRoomRes();
    }

    public void RoundStart(OutRoundStart data)
    {
        if (!IsLocalInitSucceeded)
            earlyRoundStart = new() { roundId = data.roundId, players = [.. data.players], timeStamp = data.timeStamp };
        isRecoverBattle = false;
        if (data.timeStamp < 1)
        {
            if (MapMode == BattleMode.ResourcesMode)
                Send(new InGetOccupyAreaInfo());
            if (MapMode == BattleMode.RoomBombMode)
                roundTime = 0;
        }
        else
        {
            countDownRemainTime = data.timeStamp;
            countDownBeginTimeStamp = RakNetManager.currentTime;
            ShowCountDown(data.timeStamp, CountDownType.normalCountDown);
            // Whoever had fallen has just got all controls back, also those that wait for the fight.
            if (MapMode == BattleMode.RoomBombMode && data.roundId >= 2)
                IBattleScreen.Current.Close(BattlePanel.Bomb);
        }
        if (IsLocalInitSucceeded)
        {
            handleRoundStart(data);
            BattleScene.instance?.closeBattleLoadingUI();
        }
        Log.AddNetLog($"{RakNetManager.NetLogHeading}Battle Round {data.roundId} Start!");
    }

    public void RoundEnd(OutRoundEnd data)
    {
        resetStaticMapEntities();
        resetNPC();
        SetTouchEnable(false);
        Model.instance().BattleRoundEnd.Raise(data.winCamp);
        if (MapMode == BattleMode.RoomBombMode)
            IBattleScreen.Current.Close(BattlePanel.Bomb);
        if (IsChaotic)
            IBattleScreen.Current.Close(BattlePanel.Ranks);
    }

    public void GetRoomRoundTime(OutGetRoomRoundTime data)
    {
        SetRoundTime(data.roundTime);
        Model.instance().UpdateRoundTime.Raise();
    }

    /// <summary>Nothing to do: the loading screen shows each player's progress, not the room's deadline.</summary>
    public void BattleLoadingCountDown(OutBattleCountDown data) { }

    public void MidwayJoinBattle(OutMidWayJoin data)
    {
        EngineLog.Info("MidwayJoinBattle");
        if (IsLocal(data.playerId) || ExpectRemote(data.playerId) is not { IsReconnect: false } fighter)
            return;
        fighter.InitModel();
        if (!fighter.IsSummoned)
            dispatchBattleMessage(ChatItemRenderData.ChatType.JoinInfo, 0, fighter);
    }

    public void GmScriptHandler(OutGMRunScript data) => Log.Write("Gm Command Result: {0}!", data.result);

    public void ResetBattleStatus()
    {
        lastApplyIndex = 0;
        changeStateIndex = 0;
    }

    private void prepareBattleRoomRes()
    {
        foreach (var fighter in mapCharacters.Values)
            fighter.InitModel();
        var isFighting = currentStatus == BattleStatus.Status_Fight;
        if (isFighting)
        {
            SetTouchEnable(true);
            StartGuide();
        }
        Log.Write("Prepare Battle Room ( status: " + currentStatus + ")");
        if (battleTime != 0)
            Model.instance().UpdateRoundTime.Raise();
        IsLocalInitSucceeded = true;
        if (!isFighting)
        {
            if (earlyRoundStart == null)
                return;
            CatchUpWithCountDown(earlyRoundStart);
        }
        BattleScene.instance?.closeBattleLoadingUI();
    }

    private void CatchUpWithCountDown(OutRoundStart start)
    {
        var elapsedMs = (int)(RakNetManager.currentTime - countDownBeginTimeStamp);
        if (countDownRemainTime < 1 || countDownBeginTimeStamp == 0 || elapsedMs == 0)
            return;
        if (countDownRemainTime > elapsedMs)
            ShowCountDown(countDownRemainTime - elapsedMs, CountDownType.normalCountDown);
        handleRoundStart(start);
    }

    private void handleRoundStart(OutRoundStart data)
    {
        if (data.timeStamp <= 0)
        {
            if (MapMode == BattleMode.RoomBombMode)
            {
                if (data.roundId >= 2)
                    IBattleScreen.Current.Show(BattlePanel.Bomb);
                roomBombData?.ResetBombData();
            }
            SetTouchEnable(true);
            IBattleScreen.Current.Close(BattlePanel.Death);
            GiveInput(BattleHero, CHARACTER_ACTION.ACTION_ROUNDSTART);
            ShowCountDown(0, CountDownType.normalCountDown);
            StartGuide();
        }
        resetCharacterProperty(data.players);
        earlyRoundStart = null;
    }

    private void resetCharacterProperty(List<OutRoundPlayerInfo>? players)
    {
        foreach (var player in players ?? [])
        {
            GetCharacterStats(GetIDOnLogicServer(player.playerId))?.ResetBattleData();
            GiveInput(FindFighter(player.playerId), CHARACTER_ACTION.ACTION_RESETSTATUS, Ground(player.locX, player.locY));
        }
    }

    private void resetStaticMapEntities()
    {
        var entities = mapEntities.ToArray();
        foreach (var (_, entity) in entities)
        {
            LeaveBehind(entity);
            if (entity.isNeedToReset)
                entity.Reset();
        }
        foreach (var (id, entity) in entities)
        {
            if (entity.isNeedToReset)
                continue;
            mapEntities.Remove(id);
            entity.Destroy();
        }
    }

    private void resetNPC()
    {
        foreach (var (id, summon) in mapCharacters.Where(entry => entry.Value.IsSummoned).ToArray())
        {
            summon.ActionAdd(AgentActionFactory.Create<AgentActionDeath>());
            mapCharacters.Remove(id);
        }
    }

    private void SetRoundTime(uint elapsedMs)
    {
        roundTime = elapsedMs;
        roundBeginTimeStamp = (uint)Clock.PreciseRealTime * 1000;
    }

    /// <summary>Logs an error if the fighter's record has not arrived.</summary>
    private BattleCharacterBase? ExpectRemote(uint unitId)
    {
        if (!mapCharacters.TryGetValue(unitId, out var fighter))
            Log.Write(LogLevel.ERROR, UnknownFighter, unitId);
        return fighter;
    }

    private static void StartGuide()
    {
        if (FightType == FightMode.NewcomerGuide)
            NewbieTaskManager2.Create();
    }

    private static void ShowCountDown(int milliseconds, CountDownType type) => Model.instance().BattleInfo.Raise(milliseconds / 1000, type);

    private static void SetTouchEnable(bool enabled) => IBattleScreen.Current.SetTouchEnable(enabled);
}
