using Vyr.Battle.Actors;
using Vyr.Battle.Map;
using Vyr.Battle.Net;
using Vyr.Battle.Skills;
using Vyr.Lobby;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Battle.Flow;

/// <summary>
/// The client's state of one running battle: fighters, map entities, scores and mode data. The room server is authoritative;
/// the handlers in the files beside this one apply its messages and pass them on to fighters and HUD.
/// </summary>
public sealed partial class BattleDataMgr
{
    private const int PooledFighters = 10, PooledEntities = 30, PooledSurfaces = 50;

    private static bool isReg;

    /// <summary>The last move index that the server echoed for the local fighter.</summary>
    public ushort lastApplyIndex;

    /// <summary>Incremented at every start, turn and stop of the local fighter. Movement requests carry it.</summary>
    public ushort changeStateIndex;

    /// <summary>Null until the map has loaded.</summary>
    public BaseBattleSceneCache? cache;

    public readonly exPool<ServerCharacter> serverCharacterPool = new();
    public readonly exPool<Npc> npcCharacterPool = new();
    public readonly exPool<MapEntity> mapEnityPool = new();
    public readonly exPool<SkillEffectSurface> surfacePool = new();

    /// <summary>Milliseconds of the round that had passed at <see cref="roundBeginTimeStamp"/>.</summary>
    public uint roundTime;

    /// <summary>0 until the battle is under way.</summary>
    public uint battleTime;

    public readonly ResBattleUIEffectConst resBattleUIEffectConst = new();
    public readonly BattleUIEffectManager battleUIEffectMgr = new();

    /// <summary>The local fighter entered or left a bomb site.</summary>
    public readonly OnVoidHandler<bool> InBombSetAreaHandler = new();

    /// <summary>The local fighter was replaced by another object; the argument is the previous one.</summary>
    public readonly OnVoidHandler<BattleHero> ChangeHeroTrigger = new();

    /// <summary>Milliseconds until the mecha lands.</summary>
    public readonly OnVoidHandler<float> WarnTrigger = new();

    public readonly OnVoidHandler<MapEntity> DestroyTrigger = new();
    public readonly OnVoidHandler<OutError> onErrorEvent = new();
    public readonly OnVoidHandler LocalInitSucceededHandler = new();

    public BattleDataMgr()
    {
        RegMsg();
        mapStatsCharacters = [];
        buffPool.isAutoIncrease = true;
        buffPool.Init(1);
    }

    /// <summary>Null outside a battle.</summary>
    public static BattleDataMgr? instance { get; set; }

    public static BattleRoomData? battleRoomData { get; set; }

    /// <summary>True until the first round start: a client that rejoins never sees one, and skips the boss's entrance.</summary>
    public static bool isRecoverBattle { get; set; } = true;

    public static string serverAddress { get; set; } = "127.0.0.1";
    public static int serverPort { get; set; } = 9527;

    public static bool NewbieEnemyLockUsed => false;

    /// <summary>The local fighter. It is not in <see cref="mapCharacters"/>.</summary>
    public BattleHero? BattleHero { get; set; }

    public Npc? BattleBoss { get; set; }

    /// <summary>Every other fighter, by unit id.</summary>
    public Dictionary<uint, BattleCharacterBase> mapCharacters { get; set; } = [];

    /// <summary>By the server's entity id.</summary>
    public Dictionary<uint, MapEntity> mapEntities { get; set; } = [];

    public RoomBombData? roomBombData { get; set; }
    public ResourceModeData? ResourceModeData { get; set; }

    /// <summary>Real time in milliseconds, cut to whole seconds, at which <see cref="roundTime"/> arrived.</summary>
    public uint roundBeginTimeStamp { get; set; }

    /// <summary>Length of the last count-down in milliseconds, from <see cref="countDownBeginTimeStamp"/> on the transport clock.</summary>
    public int countDownRemainTime { get; set; }

    public uint countDownBeginTimeStamp { get; set; }

    /// <summary>Rounds won, by camp. Null until the room has sent its state.</summary>
    public List<ushort>? CurrentScores { get; set; }

    /// <summary>Kills in this round, by camp.</summary>
    public List<ushort>? CurrentSubScores { get; set; }

    /// <summary>By unit id: pairs of battle level and choice.</summary>
    public Dictionary<uint, List<byte>>? IOChoiceTalentDic { get; set; }

    /// <summary>The room server has ended the battle.</summary>
    public bool IsBattleEnd { get; internal set; }

    /// <summary>The lobby has sent the result.</summary>
    public bool HasRecievedBattleResult { get; internal set; }

    public OutError? BattleRequestError { get; internal set; }

    public bool IsHeroInBombSetArea
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            InBombSetAreaHandler.Raise(value);
        }
    }

    /// <summary>Fighters and skills are known, so that HUD and camera can start.</summary>
    public bool IsLocalInitSucceeded
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value)
                LocalInitSucceededHandler.Raise();
        }
    }

    public ScriptTable? ResourcesCampScoreTable => ResourceModeData?.CampScoresLuaTable();

    public ScriptTable? mapCharactersLuaTable => ScriptTables.CreateMap(mapCharacters);

    private static BattleMode MapMode => battleRoomData?.MapMode ?? BattleMode.None;
    private static FightMode FightType => battleRoomData?.FightTypeMode ?? FightMode.None;
    private static bool IsChaotic => battleRoomData is { IsChaotic: true };

    public static BattleHero? GetBattleHero() => isReg ? instance?.BattleHero : null;

    /// <summary>The local fighter or any other, by unit id.</summary>
    public BattleCharacterBase? FindFighter(uint unitId) => IsLocal(unitId) ? BattleHero : mapCharacters.GetValueOrDefault(unitId);

    /// <summary>Hands one message of the room server to a fighter. The delay is always the transport's own measure.</summary>
    public void processCharacterMessage(
        BattleCharacterBase? charData, Vector3 newPos, Vector2 moveDir, CHARACTER_ACTION actionId, int sendDelayTime, object? data) =>
        charData?.HandleInputs(new(RakNetManager.currentTime, moveDir, newPos, actionId, RakNetManager.recievDelayTime, data));

    public void Destroy()
    {
        UnRegMsg();
        LocalInitSucceededHandler.Clear();
        BattleHero?.Destroy();

        // The account outlives the battle, and would keep all of it in memory.
        BattleHero?.owner?.CurrentHero = null;
        foreach (var fighter in mapCharacters.Values.ToArray())
            fighter.Destroy();
        mapCharacters.Clear();
        foreach (var entity in mapEntities.Values.ToArray())
            entity.Destroy();
        ResourceModeData?.Destory();
        mapStatsCharacters.Clear();
        mapEntities.Clear();
        casts.Clear();
        buffCharacterDic.Clear();
        cache?.Dispose();

        // Pooled actions still reference the fighters of their last use.
        AgentActionFactory.Clear();
        MsgM.RemoveDoneHook(Opcode.UPDATE_AWAY_PLAYER_INFO, UpdateAwayPlayerInfo);
        ChangeHeroTrigger.Clear();
        battleRoomData = null;
        instance = null;
    }

    private bool IsLocal(uint unitId) => BattleHero?.unitId == unitId;

    /// <summary>Null for the local fighter too, which has already predicted what the message reports.</summary>
    private BattleCharacterBase? FindRemote(uint unitId) => IsLocal(unitId) ? null : mapCharacters.GetValueOrDefault(unitId);

    private void GiveInput(
        BattleCharacterBase? fighter, CHARACTER_ACTION action, Vector3 pos = default, Vector2 dir = default, object? data = null) =>
        processCharacterMessage(fighter, pos, dir, action, 0, data);

    private static void Send(BaseMessage request) => RakNetManager.instance.SendServerPackage(request);

    /// <summary>Messages carry the world's z as their y.</summary>
    private static Vector3 Ground(float locX, float locY) => new(locX, 0, locY);

    /// <summary>Messages measure angles in degrees from +x towards +z.</summary>
    private static Vector2 Direction(int angle)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        return new(cos, sin);
    }
}
