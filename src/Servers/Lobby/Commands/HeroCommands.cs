using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>Heroes with their skins, guns and talents.</summary>
internal static class HeroCommands
{
    private const int FreePerDay = 2;

    public static void Add(CommandList list)
    {
        list.Reads(Opcode.GetHeroes, Describe);
        list.Reads(Opcode.GetFreeHeros, request => new() { ["heros"] = new JArray(FreeToday(request)) });
        list.Reads(Opcode.GetGuns, DescribeGuns);
        list.Changes(LobbyCommand.ChooseHero, ChooseHero);
        list.Changes(Opcode.EnsureSkin, ChooseSkin);
        list.Changes(LobbyCommand.ReqEnsurePage, ChoosePage);
        list.Changes(Opcode.AddTalent, Learn);
        list.Changes(Opcode.ResTalent, Unlearn);
    }

    /// <summary>With its plain skin and the gun that belongs to it.</summary>
    public static void Grant(GameTables tables, PlayerRecord player, int id)
    {
        var hero = tables.Heroes[id];
        player.Heroes[id] = new() { Skin = hero.DefaultSkin, Skins = { hero.DefaultSkin } };
        GrantGun(player, hero.GunId);
    }

    /// <summary>A free hero is chosen only until the next login, which lists the owned heroes alone.</summary>
    public static void ReturnFree(PlayerRecord player)
    {
        if (!player.Heroes.ContainsKey(player.ChosenHero))
            player.ChosenHero = player.Heroes.ContainsKey(player.ReturningHero) ? player.ReturningHero : player.Heroes.Keys.First();
    }

    public static int GrantGun(PlayerRecord player, int gun)
    {
        var id = player.Guns.Keys.Concat(player.PutAway.Guns.Keys).DefaultIfEmpty().Max() + 1;
        player.Guns[id] = gun;
        return id;
    }

    private static JObject Describe(LobbyRequest request)
    {
        var player = request.Player;
        // The client takes the last one for the chosen one.
        var heroes = player.Heroes.OrderBy(hero => hero.Key == player.ChosenHero).ToArray();
        return new()
        {
            ["heros"] = new JArray(heroes.Select(hero => new JObject
            {
                ["player_id"] = player.Id,
                ["hero_id"] = hero.Key,
                ["hero_lv"] = player.Level,
                ["used_skin_id"] = hero.Value.Skin,
                ["expire_time"] = 0,
            })),
            ["hero_parts"] = new JArray(heroes.Select(hero => new JObject { ["hero_id"] = hero.Key, ["page_id"] = hero.Value.Page })),
            ["skins"] = new JObject(heroes.Select(hero =>
                new JProperty($"{hero.Key}", new JObject(hero.Value.Skins.Select(skin => new JProperty($"{skin}", 0)))))),
        };
    }

    private static JObject DescribeGuns(LobbyRequest request)
    {
        // No answer of the login holds the talents. The client learns them as if they were new, now that it knows its heroes.
        foreach (var (id, hero) in request.Player.Heroes)
        {
            if (hero.Resets > 0)
                request.Push(request.Player, Opcode.ResTalent, DescribeReset(id, hero));
            foreach (var (talent, level) in hero.Talents)
                request.Push(request.Player, Opcode.AddTalent, DescribeTalent(id, talent, level, hero));
        }
        return new() { ["guns"] = new JArray(request.Player.Guns.Select(gun => new JObject { ["id"] = gun.Key, ["gun_id"] = gun.Value })) };
    }

    /// <summary>Only heroes that not everybody owns take turns.</summary>
    private static IEnumerable<int> FreeToday(LobbyRequest request)
    {
        var ownable = request.Tables.Heroes.Values.Where(hero => (E_HeroType)hero.HeroType == E_HeroType.Normal);
        int[] heroes = [.. ownable.Select(hero => hero.Id).Except(request.Tables.FirstHeroes)];
        var first = request.Server.Today * FreePerDay;
        return Enumerable.Range(first, Math.Min(FreePerDay, heroes.Length)).Select(turn => heroes[turn % heroes.Length]);
    }

    private static PlayerRecord.OwnedHero Owned(LobbyRequest request, int id) =>
        request.Player.Heroes.GetValueOrDefault(id) ?? throw new Refusal(ErrorCode.NotPossible);

    private static JObject ChooseHero(LobbyRequest request)
    {
        var id = request.Arguments.Int(0);
        var player = request.Player;
        if (!FreeToday(request).Contains(id))
            Owned(request, id);
        if (player.Heroes.ContainsKey(player.ChosenHero))
            player.ReturningHero = player.ChosenHero;
        player.ChosenHero = id;
        return new() { ["hero_id"] = id };
    }

    private static JObject ChooseSkin(LobbyRequest request)
    {
        var id = request.Arguments.Int(0);
        var skin = request.Arguments.Int(1);
        var hero = Owned(request, id);
        if (!hero.Skins.Contains(skin))
            throw new Refusal(ErrorCode.NotPossible);
        hero.Skin = skin;
        return new() { ["hero_id"] = id, ["skin_id"] = skin };
    }

    private static JObject ChoosePage(LobbyRequest request)
    {
        var id = request.Arguments.Int(0);
        var page = request.Arguments.Int(1);
        if (!request.Player.Pages.ContainsKey(page))
            throw new Refusal(ErrorCode.NotPossible);
        Owned(request, id).Page = page;
        return new() { ["hero_id"] = id, ["page_id"] = page };
    }

    /// <summary>Each level of the account gives every hero one point.</summary>
    private static JObject Learn(LobbyRequest request)
    {
        var id = request.Arguments.Int(0);
        var talent = request.Arguments.Int(1);
        var hero = Owned(request, id);
        if (!request.Tables.Talents.TryGetValue(talent, out var row) || row.HeroId != id || row.TriggerType != 0)
            throw new Refusal(ErrorCode.NotPossible);
        if (hero.TalentPoints >= request.Player.Level)
            throw new Refusal(ErrorCode.LevelTooLow);
        var level = hero.Talents.GetValueOrDefault(talent) + 1;
        if (level > row.MaxLv)
            throw new Refusal(ErrorCode.NotPossible);
        hero.Talents[talent] = level;
        return DescribeTalent(id, talent, level, hero);
    }

    private static JObject DescribeTalent(int id, int talent, int level, PlayerRecord.OwnedHero hero) =>
        new() { ["hero_id"] = id, ["talent_id"] = talent, ["lv"] = level, ["used1"] = hero.TalentPoints };

    private static JObject Unlearn(LobbyRequest request)
    {
        var id = request.Arguments.Int(0);
        var hero = Owned(request, id);
        if (hero.Talents.Count == 0)
            throw new Refusal(ErrorCode.NotPossible);
        ShopCommands.PayRising(request, RisingGoods.TalentReset, hero.Resets);
        hero.Talents.Clear();
        hero.Resets++;
        return DescribeReset(id, hero);
    }

    /// <summary>The client works out from the number what the next time costs.</summary>
    private static JObject DescribeReset(int id, PlayerRecord.OwnedHero hero) =>
        new() { ["hero_id"] = id, ["reset_talent_time"] = hero.Resets };
}
