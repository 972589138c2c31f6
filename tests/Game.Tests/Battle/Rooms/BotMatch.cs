using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>Battles among bots alone, played as fast as they run: for balancing, measuring and testing the rules.</summary>
internal static class BotMatch
{
    /// <summary>An order with every seat of a map row filled, in random outfits and with no hero twice in a camp.</summary>
    /// <param name="difficultyOfCamp">By camp, from 1; difficulty 0 seats players' heroes, steered by stand-in bots.</param>
    public static RoomOrder Order(BattleTables tables, int mapId, int seed, Func<int, int> difficultyOfCamp)
    {
        var map = tables.Maps[mapId];
        var random = new Random(seed);
        var camps = map.ModeType == (int)BattleMode.BossMode ? 1 : map.CampAmount == 1 ? map.LimitUsers : map.CampAmount;
        List<Seat> seats = [];
        for (var camp = 1; camp <= camps; camp++)
        {
            var difficulty = difficultyOfCamp(camp);
            int[] heroes = [.. difficulty > 0 ? tables.BotHeroes : tables.PlayableHeroes];
            random.Shuffle(heroes);
            foreach (var heroId in heroes.Take(map.LimitUsers / camps))
            {
                var wearer = difficulty > 0 ? tables.Npc(heroId, difficulty).HeroSkillId : heroId;
                var skinId = random.Pick([.. tables.Skins.Values.Where(skin => skin.HeroId == wearer)]).Id;
                var fightId = $"0_{seats.Count + 1}";
                seats.Add(new() { FightId = fightId, Camp = camp, HeroId = heroId, SkinId = skinId, Difficulty = difficulty });
            }
        }
        return new(RoomId: seed, mapId, seats) { Seed = seed };
    }

    public static BattleEnded Play(BattleTables tables, RoomOrder order, Action<Room>? afterTick = null, Action<Room>? prepare = null)
    {
        BattleEnded? result = null;
        var room = new Room(order, tables, happened => result ??= happened as BattleEnded);
        prepare?.Invoke(room);
        while (result == null)
        {
            room.Step();
            afterTick?.Invoke(room);
        }
        return result;
    }
}
