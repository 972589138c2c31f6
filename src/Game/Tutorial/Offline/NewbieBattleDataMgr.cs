using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Weapons;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Tutorial;

/// <summary>
/// Stands in for the room server in a tutorial. It fills the ordinary battle state, so that fighters, HUD and controls work as they
/// do online. This file has the room and its fighters.
/// </summary>
public sealed partial class NewbieBattleDataMgr
{
    public const string OwnerTag = "@Owner", BotTag = "@AI";

    private const int GrenadeReserve = 9999;

    private static NewbieBattleDataMgr? instance_;

    private readonly exPool<ServerCharacter> serverCharacterPool = new() { isAutoIncrease = true };
    private uint aiDicIndex;

    public static NewbieBattleDataMgr Instance => instance_ ??= new();

    public static int GrenadeId => (int)GlobalVarCfgMgr.GRENADE_ITEMID;

    /// <summary>A lesson reveals the parts of the score page one by one.</summary>
    public Signal<bool> ShowScoreObj { get; set; } = new();

    public Signal<bool> ShowScoreRoundObj { get; set; } = new();
    public Signal<bool> ShowResourceObj { get; set; } = new();

    /// <summary>Kills to add to the score.</summary>
    public Signal<int> UpdateScore { get; set; } = new();

    /// <summary>The battle's pages are up.</summary>
    public Signal NewbieStart { get; set; } = new();

    /// <summary>The bots, under the same keys as in the battle's table of fighters.</summary>
    public Dictionary<uint, BattleCharacterBase> aiCharactersDic { get; } = [];

    private static BattleDataMgr Battle => BattleDataMgr.instance!;
    private static BattleRoomData Room => BattleDataMgr.battleRoomData!;
    private static Vector3 HeroPosition => Battle.BattleHero!.agent!.Position;

    public static void Clear() => instance_ = null;

    /// <summary>A room with a bot of the defending camp for each hero.</summary>
    public void InitBattleRoomData(int mapId, IReadOnlyList<int> heroIds)
    {
        aiDicIndex = 0;
        aiCharactersDic.Clear();
        targetList.Clear();
        serverCharacterPool.Init(heroIds.Count + 1);
        var room = new BattleRoomData { MapId = mapId, Seats = [.. heroIds.Select(BotSeat)] };
        room.MapKey = (uint)(room.MapConfigData?.MapId ?? 0);
        BattleDataMgr.battleRoomData = room;
        BattleRoomDataCtrl.instance().Data = room;
    }

    /// <summary>Gives seats to the player, and moves seats to the player's camp.</summary>
    public void DistinguishPlayer(IReadOnlyList<int>? ownerIndex, IReadOnlyList<int>? sameCampIndex)
    {
        var account = Model.instance().player!;
        foreach (var (index, seat) in Room.Seats!.Index())
        {
            var player = seat.Player!;
            if (sameCampIndex?.Contains(index) == true)
                player.Camp = (uint)CAMP_ENUM.CAMP_ATTACK;
            if (ownerIndex?.Contains(index) != true)
                continue;
            player.IsRobot = false;
            player.Id = account.fightId;
            player.Lv = account.lv;
        }
    }

    /// <summary>Puts a seat's fighter into the battle.</summary>
    public BattleCharacterBase InitNewbieCharacters(BattleRoomData.PlayerData data)
    {
        var owner = data.IsRobot ? new OtherPlayer { playerName = data.Name ?? "", fightId = data.Id ?? "" } : Model.instance().player!;
        var hero = initHeroInfo(data, owner);
        owner.CurrentHero = hero;
        owner.ClearAllItems();
        owner.SetBombInfo(GrenadeId, 1, GrenadeReserve);
        if (hero is BattleHero local)
        {
            Battle.BattleHero = local;
        }
        else
        {
            Battle.mapCharacters.Add(aiDicIndex, hero);
            aiCharactersDic.Add(aiDicIndex++, hero);
        }
        InitModel(hero, data.IsRobot ? BotTag : OwnerTag);
        return hero;
    }

    public BattleCharacterBase initHeroInfo(BattleRoomData.PlayerData data, OtherPlayer owner)
    {
        var row = HeroRow(data.HeroId);
        BattleCharacterBase hero = data.IsRobot ? CreateBot(row) : CreateHero(row);
        hero.owner = owner;
        hero.fightId = owner.fightId;
        hero.HpBase = hero.MaxHp = row.Hp;
        hero.HpBasePlus = row.HpUp;
        hero.SpdBase = row.Spd / TableUnits.Speed;
        hero.SpdBasePlus = row.SpdUp;
        hero.RefreshProperties();
        hero.level = Model.instance().player!.lv;
        hero.campId = data.Camp;
        hero.isNetObject = false;
        hero.health = hero.CHp;
        RefreshHeroProperty(data, hero);
        return hero;
    }

    /// <summary>Hands the fighter its seat's gun, loaded.</summary>
    public void RefreshHeroProperty(BattleRoomData.PlayerData data, BattleCharacterBase characterInfo)
    {
        if (GunCfgMgr.instance.GetConfig((int)data.GunId1) is { } row)
        {
            var gun = new GunData(data.GunId1, row) { level = 1 };
            gun.RefullMagzine();
            characterInfo.EquippedWeapons?.AddGun(gun);
        }
        characterInfo.SetCurrentWeapon(data.GunId1);
    }

    /// <summary>A fighter whose model is missing stays without an agent; the log says why.</summary>
    public void InitModel(BattleCharacterBase hero, string tag)
    {
        if (tag == OwnerTag && hero is BattleHero local)
        {
            local.InitModel<PlayerNewbieInputLogic>();
            local.resetSkillStatus();
            return;
        }
        hero.EOwner = CHARACTER_TYPE.AI;
        hero.InitModel(static body =>
        {
            body.Object.GetOrAdd<ComponentNewbieAI>().SetLogic(body.Object.GetOrAdd<NewbieAILogic>());
            body.Object.GetOrAdd<ComponentWeaponsProxy>();
        });
    }

    /// <summary>Takes the local hero out of the battle, and returns it. It remembers where it stood.</summary>
    public BattleHero ChangeHero()
    {
        var hero = Battle.BattleHero!;
        var place = HeroPosition;
        hero.agent!.ActionAdd<AgentActionDeath>();
        hero.Destroy();
        hero.position = place;
        return hero;
    }

    private static HeroVo HeroRow(int id) =>
        HeroCfgMgr.instance.GetConfig(id) ?? throw new InvalidOperationException($"The tutorial's hero {id} is not in the table.");

    private static BattleRoomData.SeatData BotSeat(int heroId, int index)
    {
        var row = HeroRow(heroId);
        var player = new BattleRoomData.PlayerData
        {
            Id = $"{index}_{heroId}",
            Name = row.Name,
            HeroId = row.Id,
            GunId1 = (uint)row.GunId,
            Lv = 1,
            Camp = (uint)CAMP_ENUM.CAMP_DEFENSE,
            Prepare = true,
            IsRobot = true,
        };
        return new() { Status = (uint)SeatStatus.Taken, Player = player };
    }

    private ServerCharacter CreateBot(HeroVo row)
    {
        var bot = serverCharacterPool.Request()!;
        bot.InitCharacter((uint)row.Id, default, row);
        return bot;
    }

    private static BattleHero CreateHero(HeroVo row)
    {
        var hero = new BattleHero((uint)row.Id, default, row) { DefBase = row.Def };
        hero.AddModeSkills(BattleMode.RoomBombMode);
        return hero;
    }
}
