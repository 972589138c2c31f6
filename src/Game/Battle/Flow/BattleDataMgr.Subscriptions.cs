using Vyr.Battle.Net;
using static Vyr.Protocol.BaseMessage;

namespace Vyr.Battle.Flow;

/// <summary>Subscribes the handlers to the room messages.</summary>
public sealed partial class BattleDataMgr
{
    private readonly Subscriptions listeners = new();

    /// <summary>Only one battle state listens at a time.</summary>
    public void RegMsg()
    {
        if (isReg)
            return;
        EngineLog.Info("================== Reg Msg ====================");
        ListenToRoom();
        Fill(serverCharacterPool, PooledFighters);
        Fill(mapEnityPool, PooledEntities);
        Fill(npcCharacterPool, PooledFighters);
        Fill(surfacePool, PooledSurfaces);

        var transport = RakNetManager.instance;
        listeners.Add(transport.OnConnectErrorHandler, handleConnectError);
        listeners.Add(transport.OnConnectTimeOutHandler, handleConnectTimeOut);
        isReg = true;
        isRecoverBattle = true;
    }

    public void UnRegMsg()
    {
        EngineLog.Info("================== UnReg Msg ====================");
        listeners.Clear();
        isReg = false;
    }

    private static void Fill<T>(exPool<T> pool, int size) where T : class, new()
    {
        pool.Init(size);
        pool.isAutoIncrease = true;
    }

    private void ListenToRoom()
    {
        listeners.Add(OutGetRoomDetailInfoSignal, AllCharactersDataRecived);
        listeners.Add(OutGetSkillActionInfoSignal, InitSkillActionData);
        listeners.Add(OutRoundStartSignal, RoundStart);
        listeners.Add(OutRoundEndSignal, RoundEnd);
        listeners.Add(OutGetRoomRoundTimeSignal, GetRoomRoundTime);
        listeners.Add(OutBattleCountDownSignal, BattleLoadingCountDown);
        listeners.Add(OutMidWayJoinSignal, MidwayJoinBattle);
        listeners.Add(OutRoomInfoSignal, RoomInfoInit);
        listeners.Add(OutClientInitSignal, ClientInited);
        listeners.Add(OutGMRunScriptSignal, GmScriptHandler);

        listeners.Add(OutRoomStatistInfoSignal, RoomStatistInfo);

        listeners.Add(OutLoginSignal, LoginSucceed);
        listeners.Add(OutLogoutSignal, CharacterLogout);
        listeners.Add(OutLeaveRoomSignal, CharacterLeaveRoom);
        listeners.Add(OutBattleEndSignal, BattleFinish);
        listeners.Add(OutPongSignal, UpdatePong);
        listeners.Add(OutErrorSignal, BattleErrorHandler);

        listeners.Add(OutPlayerSimpleInfoSignal, UpdatePlayerSimpleInfo);
        listeners.Add(OutMoveSignal, UpdatePlayerMove);
        listeners.Add(OutMoveStopSignal, UpdatePlayerStop);
        listeners.Add(OutMoveCollideSignal, UpdateMoveCollide);
        listeners.Add(OutLocSyncSignal, UpdateCharacterServerPos);

        listeners.Add(OutShootSignal, UpdatePlayerShoot);
        listeners.Add(OutShootedSignal, UpdatePlayerShooted);
        listeners.Add(OutShieldReduceDamSignal, UpdatePlayerShieldDamage);
        listeners.Add(OutChangeWeaponSignal, UpdateSwitchWeapon);
        listeners.Add(OutReloadGunSignal, updateReloadWeapon);
        listeners.Add(OutReloadGunDoneExtSignal, updateReloadWeaponDone);
        listeners.Add(OutReloadGunFailSignal, UpdateRleloadWeaponFailed);
        listeners.Add(OutAssistRecordSignal, UpdateCharacterAssist);
        listeners.Add(OutPlayerDieSignal, CharacterDie);
        listeners.Add(OutShootStartSignal, UpdateShootStart);
        listeners.Add(OutShootStopSignal, UpdateShootStop);
        listeners.Add(OutWeaponLiftUpSignal, LiftUpWeapon);
        listeners.Add(OutWeaponPutDownSignal, PutDownWeapon);
        listeners.Add(OutWeaponMoveSignal, UpdateWeaponAiming);
        listeners.Add(OutPlayerStatistInfoExtSignal, UpdatePlayerDieInfo);
        listeners.Add(OutPlayerExpChangeSignal, UpdatePlayerExp);
        listeners.Add(OutSummonNewNPCSignal, OnSummonNewNPC);
        listeners.Add(OutWeaponLockAtSignal, OnWeaponLockAt);
        listeners.Add(OutWeaponUnLockSignal, OnWeaponUnlock);

        listeners.Add(OutCastSkillActionSignal, CastSkill);
        listeners.Add(OutCastSkillFailSignal, CastSkillFailed);
        listeners.Add(OutDoActionProcessSignal, UpdateSkillActionProcess);
        listeners.Add(OutCastSkillActionNextSignal, PerCastSKill);
        listeners.Add(OutCastSkillActionWarnSignal, OnCastSkillActionWarn);
        listeners.Add(OutEffectedSignal, SkillEffected);
        listeners.Add(OutBuffActiveSignal, BuffActive);
        listeners.Add(OutTriggerTalentSignal, TriggerCharacterTalent);
        listeners.Add(OutBuffDeActiveSignal, BuffDeActive);
        listeners.Add(OutDoMapModeSkillSignal, CastMapModeSkill);
        listeners.Add(OutChoiceGrowAltTalentSignal, OnChoiceGrowAltTalent);

        listeners.Add(OutTriggerSignal, TriggerSkillCast);
        listeners.Add(OutTriggerContactedSignal, UpdateEntityState);
        listeners.Add(OutNewTriggerSignal, NewTriggerInit);
        listeners.Add(OutWarnNewTriggerSignal, OnTriggerWarn);
        listeners.Add(OutPutTriggerSignal, UpdateTriggerGenerateByPlayer);
        listeners.Add(OutTriggerDestorySignal, TriggerDestroy);
        listeners.Add(OutObtainItemSignal, ObtainItem);
        listeners.Add(OutRoomBombInfoSignal, InitBombModeEntities);
        listeners.Add(OutChangeBombCampIdSignal, UpdateBuryBombCamp);
        listeners.Add(OutObtainRoomBombSignal, ObtainRoomBomb);
        listeners.Add(OutThrowRoomBombSignal, ThrowRoomBomb);
        listeners.Add(OutDropRoomBombSignal, DropRoomBomb);
        listeners.Add(OutRoomBombExplodeSignal, RoomBombExploded);
        listeners.Add(OutGetOccupyAreaInfoSignal, InitOccupyArea);
        listeners.Add(OutTempAreaInfoSignal, updateTempAreaActive);
        listeners.Add(OutTempAreaOccupiedSignal, UpdateTempAreaProcess);
        listeners.Add(OutFixedAreaPointAddSignal, UpdateFixedAreaPoints);
        listeners.Add(OutAreaOccupyProcessSignal, UpdateOccupyAreaProcess);
        listeners.Add(OutTriggerHpChangeSignal, OnTriggerHpChange);

        listeners.Add(OutReliveSignal, ShowRelivePanel);
        listeners.Add(OutReliveInfoSignal, CharacterRelive);
        listeners.Add(OutDriveMechaSignal, onCharacterRideMecha);
        listeners.Add(OutDiscardMechaSignal, onCharacterDiscardMecha);
        listeners.Add(OutChangeHeroSignal, onChangeHero);
        listeners.Add(OutRebornInfoSignal, OnBuffReborn);
        listeners.Add(OutRebornSignal, OnBuffRebornCountDown);

        listeners.Add(OutPlayerInfoSignal, InitCharacters);
    }
}
