namespace Vyr.Servers;

/// <summary>
/// Fits an account to the tables, whose rows come and go with updates. What a player owns and the tables lack is put away until its row is
/// back. What he has chosen and they lack is chosen anew.
/// </summary>
internal sealed class Belongings(GameTables tables, MatchTables matchTables)
{
    public void Fit(PlayerRecord player)
    {
        var away = player.PutAway;
        Sort(player.Heroes, away.Heroes, (id, _) => tables.Heroes.ContainsKey(id));
        Sort(player.Guns, away.Guns, (_, row) => tables.Guns.ContainsKey(row));
        Sort(player.GunExp, away.GunExp, (id, _) => player.Guns.ContainsKey(id));
        Sort(player.Items, away.Items, (id, _) => tables.Items.ContainsKey(id));
        Sort(player.Relations, away.Relations, (_, relation) =>
            relation.Type == 0 || tables.Relationships.Any(row => row.RelationshipType == relation.Type));

        if (player.Heroes.Count == 0)
            HeroCommands.Grant(tables, player, tables.FirstHeroes[0]);
        foreach (var (id, hero) in player.Heroes)
            Dress(player, id, hero);
        // A hero that is only free today is chosen without being owned.
        if (!tables.Heroes.ContainsKey(player.ChosenHero))
            player.ChosenHero = player.Heroes.Keys.First();
        if (!tables.Heroes.ContainsKey(player.Icon))
            player.Icon = player.ChosenHero;
        if (!tables.HeadFrames.ContainsKey(player.HeadFrame))
            player.HeadFrame = tables.DefaultHeadFrame;
        if (!tables.Countries.ContainsKey(player.Country))
            player.Country = tables.Countries.Keys.First();
        foreach (var parts in player.Pages.Values.Select(page => page.Parts))
            foreach (var (place, part) in parts.ToArray())
                if (!tables.Places.ContainsKey(place) || !tables.Items.ContainsKey(part))
                    parts.Remove(place);
        Climb(player);
    }

    private void Dress(PlayerRecord player, int id, PlayerRecord.OwnedHero hero)
    {
        var away = player.PutAway.Skins;
        foreach (var skin in away.Where(skin => tables.Skins.TryGetValue(skin, out var row) && row.HeroId == id).ToArray())
        {
            away.Remove(skin);
            hero.Skins.Add(skin);
        }
        foreach (var skin in hero.Skins.Where(skin => !tables.Skins.ContainsKey(skin)).ToArray())
        {
            hero.Skins.Remove(skin);
            away.Add(skin);
        }
        if (!tables.Skins.ContainsKey(hero.Skin))
            hero.Skins.Add(hero.Skin = tables.Heroes[id].DefaultSkin);
        if (!player.Pages.ContainsKey(hero.Page))
            hero.Page = player.Pages.Keys.FirstOrDefault(1);
        foreach (var (talent, level) in hero.Talents.ToArray())
        {
            if (!tables.Talents.TryGetValue(talent, out var row))
                hero.Talents.Remove(talent);
            else if (level > row.MaxLv)
                hero.Talents[talent] = row.MaxLv;
        }
    }

    private void Climb(PlayerRecord player)
    {
        var highest = matchTables.Levels.Keys.Max();
        var reached = Math.Max(player.Level, player.PutAway.Level);
        player.Level = Math.Clamp(reached, 1, highest);
        player.PutAway.Level = reached > highest ? reached : 0;
        if (!matchTables.Ranks.ContainsKey(player.Rank.Index))
            player.Rank = player.Rank with { Index = Math.Clamp(player.Rank.Index, 1, matchTables.Ranks.Keys.Max()), Stars = 0 };
    }

    private static void Sort<TKey, T>(Dictionary<TKey, T> owned, Dictionary<TKey, T> away, Func<TKey, T, bool> exists) where TKey : notnull
    {
        Move(away, owned, exists);
        Move(owned, away, (id, thing) => !exists(id, thing));
    }

    private static void Move<TKey, T>(Dictionary<TKey, T> from, Dictionary<TKey, T> to, Func<TKey, T, bool> moves) where TKey : notnull
    {
        foreach (var (id, thing) in from.Where(entry => moves(entry.Key, entry.Value)).ToArray())
            if (to.TryAdd(id, thing))
                from.Remove(id);
    }
}
