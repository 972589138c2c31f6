using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using Vyr.Tables;

namespace Vyr.Battle.Actors;

/// <summary>
/// The logical state of a fighter in battle: identity, health, ammunition, what it is doing and where it aims. The room
/// server is authoritative; animation, weapons and screens read the state here and listen to its events.
/// </summary>
public partial class BattleCharacterBase : Character
{
    /// <summary>Time values that came with the fighter; a mecha's time runs out by them.</summary>
    public List<uint> DurationTime = [];

    /// <summary>What controls the fighter.</summary>
    public CHARACTER_TYPE EOwner;

    public bool IsSummoned;

    /// <summary>It came with a reconnection, or joined midway.</summary>
    public bool IsReconnect;

    /// <summary>The fighter inside this mecha.</summary>
    public BattleCharacterBase? MechaDriver;

    public ushort BattleCurrentMaxExp;

    public readonly OnVoidHandler<float> MaxMoveSpeedTrigger = new();

    /// <summary>Health or shield changed.</summary>
    public readonly OnVoidHandler<BattleCharacterBase> HPChangeTrigger = new();

    public readonly OnVoidHandler<uint> BulletsChangeTrigger = new();
    public readonly OnVoidHandler<uint> BombRemainChangeTrigger = new();
    public readonly OnVoidHandler<uint> CaissonChangeTrigger = new();
    public readonly OnVoidHandler<Vector3> PosChangeTrigger = new();

    private readonly Dictionary<uint, SkillActionData> m_SkillActionList = [];
    private ushort m_BattleExp;
    private ushort m_BattleLevel;

    public BattleCharacterBase(uint id, Vector3 position, HeroVo? config) : base(id, position, config) => BattleLevel = 1;

    /// <summary>The player's id on the lobby server; the statistics go by it.</summary>
    public virtual string fightId { get; set; } = "";

    /// <summary>The fighter's id in room messages.</summary>
    public virtual uint unitId { get; set; }

    public BaseObject? Summoner
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            refreshSummoner();
        }
    }

    public virtual bool IsMecha => HeroType == E_HeroType.Mecha;

    public virtual E_HeroType HeroType => (E_HeroType)(configData?.HeroType ?? 0);

    public bool IsEnemy => BattleDataMgr.IsEnemyCamp(campId);

    /// <summary>A free-for-all, in which fighters gather experience and talents.</summary>
    public bool IsChaoticBattle =>
        BattleDataMgr.battleRoomData?.MapMode is BattleMode.IOMode or BattleMode.TeamIOMode or BattleMode.NewbieMode;

    public uint Acctime { get => acctime_; set => acctime_ = value; }

    public ushort BattleExp
    {
        get => m_BattleExp;
        set
        {
            if (m_BattleExp == value)
                return;
            m_BattleExp = value;
            refreshExp();
        }
    }

    public ushort BattleLevel
    {
        get => m_BattleLevel;
        set
        {
            if (m_BattleLevel == value)
                return;
            m_BattleLevel = value;
            refreshLevel();
        }
    }

    /// <summary>A summon wears its summoner's skin.</summary>
    public virtual void refreshSummoner()
    {
        if (Summoner is BattleCharacterBase master)
            usedSkinId = master.usedSkinId;
    }

    public void SetCurrentWeapon(uint weaponID) => EquippedWeapons?.SetCurrentWeapon(weaponID);

    public GunData? GetGunInfo() => EquippedWeapons?.CurrentGunInfo;

    protected override void ForgetLife()
    {
        MaxMoveSpeedTrigger.Clear();
        HPChangeTrigger.Clear();
        BulletsChangeTrigger.Clear();
        BombRemainChangeTrigger.Clear();
        CaissonChangeTrigger.Clear();
        PosChangeTrigger.Clear();
        base.ForgetLife();
        ForgetState();
        m_SkillActionList.Clear();
        Summoner = MechaDriver = null;
        DurationTime = [];
        EOwner = default;
        IsSummoned = IsReconnect = false;
        fightId = modelPrefabPath = "";
        unitId = 0;
        m_BattleExp = m_BattleLevel = BattleCurrentMaxExp = 0;
    }

    protected override void BeginLife() => BattleLevel = 1;
}

public enum CHARACTER_TYPE
{
    /// <summary>The local player.</summary>
    OWNER,

    /// <summary>The server, whose inputs are replayed.</summary>
    PROXY,

    AI,
}
