using static Vyr.Protocol.BaseMessage;

namespace Vyr.Battle;

/// <summary>Which handler hears which room message.</summary>
public sealed partial class BattleDataMgr
{
    private readonly List<Action> unsubscribers = [];

    /// <summary>Only one battle state listens at a time.</summary>
    public void RegMsg()
    {
        if (isReg) return;
        EngineLog.Info("================== Reg Msg ====================");
        ListenToRoom();
        Fill(serverCharacterPool, PooledFighters);
        Fill(mapEnityPool, PooledEntities);
        Fill(npcCharacterPool, PooledFighters);
        Fill(surfacePool, PooledSurfaces);

        var transport = RakNetManager.instance;
        Listen(transport.OnConnectErrorHandler, handleConnectError);
        transport.OnConnectTimeOutHandler.Add(handleConnectTimeOut);
        unsubscribers.Add(() => transport.OnConnectTimeOutHandler.Remove(handleConnectTimeOut));
        isReg = true;
        isRecoverBattle = true;
    }

    public void UnRegMsg()
    {
        EngineLog.Info("================== UnReg Msg ====================");
        foreach (var unsubscribe in unsubscribers) unsubscribe();
        unsubscribers.Clear();
        isReg = false;
    }

    private static void Fill<T>(exPool<T> pool, int size) where T : class, new()
    {
        pool.Init(size);
        pool.isAutoIncrease = true;
    }

    private void Listen<T>(Signal<T> signal, Action<T> handler)
    {
        signal.Add(handler);
        unsubscribers.Add(() => signal.Remove(handler));
    }

    private void ListenToRoom()
    {
        Listen(OutGetRoomDetailInfoSignal, AllCharactersDataRecived);
        Listen(OutGetSkillActionInfoSignal, InitSkillActionData);
        Listen(OutRoundStartSignal, RoundStart);
        Listen(OutRoundEndSignal, RoundEnd);
        Listen(OutGetRoomRoundTimeSignal, GetRoomRoundTime);
        Listen(OutBattleCountDownSignal, BattleLoadingCountDown);
        Listen(OutMidWayJoinSignal, MidwayJoinBattle);
        Listen(OutRoomInfoSignal, RoomInfoInit);
        Listen(OutClientInitSignal, ClientInited);
        Listen(OutGMRunScriptSignal, GmScriptHandler);

        Listen(OutRoomStatistInfoSignal, RoomStatistInfo);

        Listen(OutLoginSignal, LoginSucceed);
        Listen(OutLogoutSignal, CharacterLogout);
        Listen(OutLeaveRoomSignal, CharacterLeaveRoom);
        Listen(OutBattleEndSignal, BattleFinish);
        Listen(OutPongSignal, UpdatePong);
        Listen(OutErrorSignal, BattleErrorHandler);

        Listen(OutPlayerSimpleInfoSignal, UpdatePlayerSimpleInfo);
        Listen(OutMoveSignal, UpdatePlayerMove);
        Listen(OutMoveStopSignal, UpdatePlayerStop);
        Listen(OutMoveCollideSignal, UpdateMoveCollide);
        Listen(OutLocSyncSignal, UpdateCharacterServerPos);

        Listen(OutShootSignal, UpdatePlayerShoot);
        Listen(OutShootedSignal, UpdatePlayerShooted);
        Listen(OutShieldReduceDamSignal, UpdatePlayerShieldDamage);
        Listen(OutChangeWeaponSignal, UpdateSwitchWeapon);
        Listen(OutReloadGunSignal, updateReloadWeapon);
        Listen(OutReloadGunDoneExtSignal, updateReloadWeaponDone);
        Listen(OutReloadGunFailSignal, UpdateRleloadWeaponFailed);
        Listen(OutAssistRecordSignal, UpdateCharacterAssist);
        Listen(OutPlayerDieSignal, CharacterDie);
        Listen(OutShootStartSignal, UpdateShootStart);
        Listen(OutShootStopSignal, UpdateShootStop);
        Listen(OutWeaponLiftUpSignal, LiftUpWeapon);
        Listen(OutWeaponPutDownSignal, PutDownWeapon);
        Listen(OutWeaponMoveSignal, UpdateWeaponAiming);
        Listen(OutPlayerStatistInfoExtSignal, UpdatePlayerDieInfo);
        Listen(OutPlayerExpChangeSignal, UpdatePlayerExp);
        Listen(OutSummonNewNPCSignal, OnSummonNewNPC);
        Listen(OutWeaponLockAtSignal, OnWeaponLockAt);
        Listen(OutWeaponUnLockSignal, OnWeaponUnlock);

        Listen(OutCastSkillActionSignal, CastSkill);
        Listen(OutCastSkillFailSignal, CastSkillFailed);
        Listen(OutDoActionProcessSignal, UpdateSkillActionProcess);
        Listen(OutCastSkillActionNextSignal, PerCastSKill);
        Listen(OutCastSkillActionWarnSignal, OnCastSkillActionWarn);
        Listen(OutEffectedSignal, SkillEffected);
        Listen(OutBuffActiveSignal, BuffActive);
        Listen(OutTriggerTalentSignal, TriggerCharacterTalent);
        Listen(OutBuffDeActiveSignal, BuffDeActive);
        Listen(OutDoMapModeSkillSignal, CastMapModeSkill);
        Listen(OutChoiceGrowAltTalentSignal, OnChoiceGrowAltTalent);

        Listen(OutTriggerSignal, TriggerSkillCast);
        Listen(OutTriggerContactedSignal, UpdateEntityState);
        Listen(OutNewTriggerSignal, NewTriggerInit);
        Listen(OutWarnNewTriggerSignal, OnTriggerWarn);
        Listen(OutPutTriggerSignal, UpdateTriggerGenerateByPlayer);
        Listen(OutTriggerDestorySignal, TriggerDestroy);
        Listen(OutObtainItemSignal, ObtainItem);
        Listen(OutRoomBombInfoSignal, InitBombModeEntities);
        Listen(OutChangeBombCampIdSignal, UpdateBuryBombCamp);
        Listen(OutObtainRoomBombSignal, ObtainRoomBomb);
        Listen(OutThrowRoomBombSignal, ThrowRoomBomb);
        Listen(OutDropRoomBombSignal, DropRoomBomb);
        Listen(OutRoomBombExplodeSignal, RoomBombExploded);
        Listen(OutGetOccupyAreaInfoSignal, InitOccupyArea);
        Listen(OutTempAreaInfoSignal, updateTempAreaActive);
        Listen(OutTempAreaOccupiedSignal, UpdateTempAreaProcess);
        Listen(OutFixedAreaPointAddSignal, UpdateFixedAreaPoints);
        Listen(OutAreaOccupyProcessSignal, UpdateOccupyAreaProcess);
        Listen(OutTriggerHpChangeSignal, OnTriggerHpChange);

        Listen(OutReliveSignal, ShowRelivePanel);
        Listen(OutReliveInfoSignal, CharacterRelive);
        Listen(OutDriveMechaSignal, onCharacterRideMecha);
        Listen(OutDiscardMechaSignal, onCharacterDiscardMecha);
        Listen(OutChangeHeroSignal, onChangeHero);
        Listen(OutRebornInfoSignal, OnBuffReborn);
        Listen(OutRebornSignal, OnBuffRebornCountDown);

        Listen(OutPlayerInfoSignal, InitCharacters);
    }
}
