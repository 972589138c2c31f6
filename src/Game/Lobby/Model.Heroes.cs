/*
 * Holds the table's heroes of the Normal type, owned or not, and keeps them in step with what the
 * lobby sends. InitHeroes builds them, lays pages, ownership and skins from the answer over them,
 * and goes on to ask for the free rotation and the guns. The update handlers need that to have
 * run, because several index the dictionary directly and throw for an unknown id. They change the
 * hero first and call Notify, if at all, afterwards.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Lobby;

/// <summary>Heroes with their skins and talents.</summary>
public sealed partial class Model
{
    /// <summary>By id, owned or not.</summary>
    public Dictionary<uint, Hero> heroes { get; } = [];

    /// <summary>Today's free rotation.</summary>
    public ScriptTable? freeHeroIds { get; private set; }

    internal void InitHeroes(JObject? para)
    {
        if (para == null)
            return;
        foreach (var row in HeroCfgMgr.instance.ItemTable.Values)
        {
            // A hero that is there from an earlier call keeps its object and state.
            if ((E_HeroType)row.HeroType == E_HeroType.Normal && !heroes.ContainsKey((uint)row.Id))
                heroes.Add((uint)row.Id, Hero.createInstance((uint)row.Id, row));
        }
        // This loop and those below only look heroes up, so the table has to be gone through
        // first. Ids that it didn't yield are skipped.
        foreach (var part in para["hero_parts"].AsArray.Where(IsGiven))
            if (heroes.TryGetValue(part["hero_id"].AsUint, out var hero))
                hero.usedPageId = part["page_id"].AsUint;
        foreach (var entry in para["heros"].AsArray.Where(IsGiven))
        {
            var info = LobbyJson.Read<HeroInfo>(entry);
            if (!heroes.TryGetValue(info.hero_id, out var hero))
                continue;
            hero.HasObtained = true;
            hero.usedSkinId = info.used_skin_id;
            hero.expireTime = info.expire_time;
            hero.initOrRemoveSkillLv();
            // Each owned hero replaces the one before, so the last in the answer stays selected.
            // The player must exist by now.
            player!.selectedHero = hero;
        }
        // Keyed by hero id, then by skin id: {"7": {"3": 0}} sets skin 3 of hero 7 to the expiry
        // 0.
        foreach (var (key, skins) in para["skins"].AsObject)
        {
            if (!heroes.TryGetValue(uint.Parse(key, CultureInfo.InvariantCulture), out var hero))
                continue;
            foreach (var (skin, expiry) in skins.AsObject)
                hero.skins?.Set(uint.Parse(skin, CultureInfo.InvariantCulture), expiry.AsInt);
        }
        AskFreeHeroes();
        Ask(Opcode.GetGuns, InitGuns);
    }

    internal void InitFreeHeroIds(JObject? para)
    {
        // A new table each time, so the heroes of the last rotation drop out; an answer without a
        // list adds none.
        freeHeroIds = ScriptTables.Create();
        if (para?["heros"] is not JArray ids)
            return;
        foreach (var id in ids.Where(IsGiven))
            freeHeroIds?.Set(id.AsInt, true);
    }

    /// <summary>
    /// Fetches again what changes with the day: the free rotation and the brawls.
    /// </summary>
    internal void UpdateOneDayData(string cmd, JObject? para)
    {
        AskFreeHeroes();
        NetController.SendPackage(Opcode.GetBrawlData, ReadBrawls, null, E_SocketChannel.GameLogic);
    }

    private void AskFreeHeroes() => NetController.SendPackage(Opcode.GetFreeHeros, InitFreeHeroIds, null, E_SocketChannel.GameLogic);

    internal void UpdateSkin(string cmd, JObject? para)
    {
        if (HasFailed(para))
            return;
        var hero = heroes[para!["hero_id"].AsUint];
        if (para["skin_id"] is { } skin)
            hero.usedSkinId = (uint)skin;
        Notify(Opcode.UpdateSkin, para);
    }

    internal void UpdateTalent(string cmd, JObject? para)
    {
        if (HasFailed(para))
            return;
        var hero = heroes[para!["hero_id"].AsUint];
        if (para["talent_id"] is { } id)
            Learn(hero, id.AsInt, para);
        else
        {
            // A message without a talent id means a reset: the talents and the used points go, and
            // the number of resets is taken from the lobby.
            hero.TalentList?.Clear();
            hero.talentUsed = 0;
            hero.resetTalentTime = para["reset_talent_time"].AsInt;
            hero.initOrRemoveSkillLv();
        }
        Notify(Opcode.UPDATE_TALENT, para);
    }

    private static void Learn(Hero hero, int talentId, JObject para)
    {
        // A talent that the table lacks is ignored, since a new one needs its row below.
        if (!TalentCfgMgr.instance.Has(talentId))
            return;
        var lv = para["lv"].AsInt;
        var talent = hero.GetTalentById((uint)talentId);
        if (talent != null)
            talent.Level = lv;
        else
            hero.AddTalent(talent = new((uint)talentId, TalentCfgMgr.instance[talentId], lv));
        // The total comes from the lobby and isn't counted here.
        hero.talentUsed = para["used1"].AsUint;
        hero.updateSkillLv(talent);
    }

    /// <summary>Heroes and skins that were granted or changed. A section without a hero id drops the rest of the message.</summary>
    internal void updateHero(string cmd, JObject? para)
    {
        // The sections are applied in this order, whatever their order in the message, so a hero
        // is granted before its skins and changes. Each one sends its own notice with the whole
        // message.
        foreach (var section in (ReadOnlySpan<string>)["add_hero", "add_skin", "update_skin", "update_hero"])
        {
            if (para?[section] is not JObject change)
                continue;
            var id = change["hero_id"].AsInt;
            if (id < 1)
                return;
            Apply(section, heroes[(uint)id], change);
            var notice = section switch
            {
                "add_hero" => Opcode.UPDATE_HERO,
                "add_skin" => Opcode.UpdateSkin,
                _ => Opcode.UpdateHeroOrSkinData,
            };
            Notify(notice, para);
        }
    }

    private static void Apply(string section, Hero hero, JObject change)
    {
        switch (section)
        {
            case "add_hero":
                hero.HasObtained = true;
                hero.expireTime = change["expire_time"].AsInt;
                hero.usedSkinId = change["used_skin_id"].AsUint;
                // Attributes hold the account's level of their last calculation, so they are
                // brought up to date as the hero is granted.
                hero.calculateProperties();
                break;
            case "update_hero":
                if (change["expire_time"] is not { Type: JTokenType.Null })
                    hero.expireTime = change["expire_time"].AsInt;
                // If no skin is given, the one in use stays.
                if (IsGiven(change["used_skin_id"]))
                    hero.usedSkinId = change["used_skin_id"].AsUint;
                break;
            // add_skin and update_skin do the same here: both write the expiry under the skin's
            // id.
            default:
                hero.skins?.Set(change["skin_id"].AsInt, change["expire_time"].AsInt);
                break;
        }
    }

    /// <summary>
    /// A message for an unknown hero is ignored, unlike in UpdateSkin, which throws.
    /// </summary>
    internal void updateHeroPage(string cmd, JObject? para)
    {
        if (IsGiven(para?["hero_id"]) && heroes.TryGetValue(para!["hero_id"].AsUint, out var hero))
            hero.usedPageId = para["page_id"].AsUint;
    }

    /// <summary>
    /// Filled by field name from an entry of "heros". InitHeroes takes only the hero's id, the used
    /// skin and the expiry from it.
    /// </summary>
    public class HeroInfo
    {
        public uint player_id, hero_id, hero_lv, spd, sta, hp;
        public float def, crit, a_crit, cspd, inte, cry, is_new;
        public uint used_skin_id;
        public int expire_time;
        public int[][]? skins;
    }
}
