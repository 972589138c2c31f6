using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Lobby;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Battle.Flow;

/// <summary>Builds fighters from the server's player records. Their models come later, when the room is prepared.</summary>
public sealed partial class BattleDataMgr
{
    public void InitCharacters(OutPlayerInfo playerInfo)
    {
        var account = Model.instance().player;
        var isLocal = playerInfo.playerId != 0 && account != null && account.fightId == playerInfo.originId;
        var owner = isLocal ? account! : RemoteParticipant(playerInfo);
        owner.fightId = playerInfo.originId ?? "";
        owner.matchId = playerInfo.playerId;

        var fighters = new List<BattleCharacterBase>();
        BattleCharacterBase? current = null, mecha = null;
        foreach (var entry in playerInfo.heros)
        {
            if (initHeroInfo(entry, isLocal, owner, playerInfo.difficulty) is not { } fighter)
                continue;
            SetIdentity(fighter, playerInfo);
            fighters.Add(fighter);
            if (entry.heroId == playerInfo.heroId)
                current = fighter;
            if (entry.typeId == (byte)E_ServerCharacterInitType.Mecha)
                mecha = fighter;
        }
        if (current == null)
        {
            Log.Write(LogLevel.ERROR, "Player id {0} Current Hero is null!", playerInfo.playerId);
            return;
        }

        if (current is Npc { IsSummoned: true, NpcConfigData: { } row })
            owner.playerName = row.Name;
        owner.CurrentHero = current;
        SetGrenades(owner, playerInfo.firesets);
        mecha?.MechaDriver = fighters.Find(fighter => fighter != mecha);
        if (isLocal)
            BattleHero = current as BattleHero;
        else if (!mapCharacters.TryAdd(playerInfo.playerId, current))
        {
            // The fighter in the table stays. The mark keeps a following join message from building its model twice.
            current.IsReconnect = true;
            mapCharacters[playerInfo.playerId].IsReconnect = true;
        }
        handleCharacterStatisticInfo(current);
    }

    public BattleCharacterBase? initHeroInfo(OutHeroInfo data, bool isHero, OtherPlayer? owner, int npcDifficulty)
    {
        var fighter = (E_ServerCharacterInitType)data.typeId switch
        {
            E_ServerCharacterInitType.Robot => CreateNpc(data, npcDifficulty),
            E_ServerCharacterInitType.Character or E_ServerCharacterInitType.Mecha => CreateHero(data, isHero),
            _ => null,
        };
        if (fighter == null)
            return null;
        fighter.owner = owner;
        refreshHeroProperty(data, fighter, isHero);
        return fighter;
    }

    /// <summary>Health and bullets come last, because buffs change their limits.</summary>
    public void refreshHeroProperty(OutHeroInfo data, BattleCharacterBase characterInfo, bool isHero)
    {
        var fighter = characterInfo;
        var npc = fighter as Npc;
        fighter.HpBase = data.baseHp;
        fighter.SpdBase = data.baseSpeed;
        fighter.DefBase = npc?.NpcConfigData?.Def ?? fighter.configData?.Def ?? 0;
        fighter.RefreshProperties();
        fighter.Acctime = 0;
        fighter.BattleLevel = data.expLv;
        fighter.rotationAngle = data.angle;
        fighter.DurationTime = [.. data.param];
        if (data.skinId != 0)
            fighter.usedSkinId = data.skinId;
        fighter.position = Ground(data.locX, data.locY);
        if (npc == null)
            CreateGuns(fighter, data);
        OnGetGrowAltTalent(data.altTalents, fighter);
        if (npc?.NpcType == EAgentType.Boss)
            Model.instance().Boss.Raise(npc);

        AgentsAttributeManager.RemoveAllBuff(fighter, null);
        removeCharacterBuffActive(fighter);
        initCharacterBuffActive(data, fighter);
        fighter.health = (int)data.hp;
        if (npc == null)
            LoadGuns(fighter, data);
    }

    public void OnGetGrowAltTalent(List<uint> ioTalentList, BattleCharacterBase battleCharacterBase)
    {
        if (!IsChaotic || battleCharacterBase.owner is not { } owner)
            return;
        IOChoiceTalentDic ??= [];
        IOChoiceTalentDic.TryAdd(owner.matchId, ioTalentList.ConvertAll(value => (byte)value));
        GiveInput(battleCharacterBase, CHARACTER_ACTION.ACTION_IOTALENTSEL);
    }

    private OtherPlayer RemoteParticipant(OutPlayerInfo info)
    {
        var player = mapCharacters.GetValueOrDefault(info.playerId)?.owner ?? new();
        player.iconId = info.icon;
        player.playerName = string.IsNullOrEmpty(info.playerName)
            ? battleRoomData?.GetPlayerNameByPlayerId(info.originId) ?? ""
            : info.playerName;
        return player;
    }

    private void SetIdentity(BattleCharacterBase fighter, OutPlayerInfo info)
    {
        fighter.campId = info.campId;
        fighter.BattleExp = info.exp;
        fighter.fightId = info.originId ?? "";
        fighter.unitId = info.playerId;
        fighter.AddModeSkills(MapMode);
        fighter.IsSummoned = info.sourceId != 0;
        if (fighter.IsSummoned)
            fighter.Summoner = FindFighter(info.sourceId);
    }

    private Npc? CreateNpc(OutHeroInfo data, int difficulty)
    {
        if (NpcHeroCfgMgr.instance.GetConfig((int)data.heroId, difficulty) is not { } row)
        {
            Log.Write(LogLevel.ERROR, "Cannot find npc config id {0}, difficulty {1}!", data.heroId, difficulty);
            return null;
        }
        var npc = npcCharacterPool.Request();
        npc?.InitNPC(1, default, data.angle, row);
        return npc;
    }

    private BattleCharacterBase? CreateHero(OutHeroInfo data, bool isLocal)
    {
        if (HeroCfgMgr.instance.GetConfig((int)data.heroId) is not { } row)
        {
            Log.Write(LogLevel.ERROR, "Cannot find hero config id {0}!", data.heroId);
            return null;
        }
        if (isLocal)
            return new BattleHero(Model.instance().player?.selectedHero?.Id ?? 0, default, row);
        var fighter = serverCharacterPool.Request();
        fighter?.InitCharacter(1, default, row);
        return fighter;
    }

    private static void CreateGuns(BattleCharacterBase fighter, OutHeroInfo data)
    {
        if (fighter.EquippedWeapons is not { } weapons)
            return;
        weapons.guns.Clear();
        foreach (var gun in data.guns)
        {
            if (GunCfgMgr.instance.GetConfig((int)gun.gunId) is not { } row)
                continue;
            weapons.AddGun(new(gun.id, row)
            {
                DamBase = gun.dam,
                AccuBase = gun.accu,
                RangeBase = gun.range,
                RecoilBase = gun.recoil,
                FireSpdBase = gun.fire_spd,
                ReloadBase = gun.reload / 1000,
                BoxMagazineBase = gun.box_magazine,
            });
        }
        fighter.SetCurrentWeapon(data.equipWeapon);
    }

    private static void LoadGuns(BattleCharacterBase fighter, OutHeroInfo data)
    {
        foreach (var info in data.guns)
        {
            if (fighter.EquippedWeapons?.GetGunById(info.id) is not { } gun)
                continue;
            gun.level = 1;
            gun.BulletsRemain = info.bulletAmount;
        }
    }

    private static void SetGrenades(OtherPlayer owner, List<OutFiresetInfo> firesets)
    {
        owner.bombs.Clear();
        foreach (var set in firesets)
        {
            if (set.typeId != (ushort)SERVER_OBJECT_TYPE.Bomb || set.firesetId == 0)
                continue;
            if (owner.GetBombInfo((int)set.firesetId) is { } known)
                known.remained = (int)set.amount;
            else
                owner.SetBombInfo((int)set.firesetId, (int)set.amount, (int)set.amount);
            // The last kind is in hand, also when none of it is left.
            owner.CurrentBombEffectId = (int)set.firesetId;
        }
    }
}
