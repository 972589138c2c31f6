/*
 * Keeps guns by their own id, items by item id, and the data on brawls and mounted parts. Two
 * chains of requests fill it, each handler asking for the next: InitGuns, InitItems, then the
 * friends; and initBrawlData, then InitUsedPart. A null answer for the guns or the items ends the
 * first chain there. Later changes go through InitGun, UpdateGunData and UpdateItems.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;
using Vyr.Battle.Weapons;
using Vyr.Tables;

namespace Vyr.Lobby;

/// <summary>Guns and items.</summary>
public sealed partial class Model
{
    private bool hasUsedParts;

    /// <summary>By the gun's own id, not by its row.</summary>
    public Dictionary<uint, GunData> weapons { get; } = [];

    public Dictionary<uint, ItemData> items { get; } = [];

    /// <summary>The brawls of today and tomorrow; null until the lobby has sent them.</summary>
    public List<BrawlInfo>? BrawlDataList { get; private set; }

    /// <summary>The number of the boss that hunters meet today.</summary>
    public int TodaysBoss { get; private set; } = 1;

    /// <summary>How many of each gun part are mounted, on whatever page.</summary>
    public ScriptTable? UsedPartCountById { get; private set; }

    public void InitGuns(JObject? para)
    {
        if (para == null)
            return;
        foreach (var gun in para["guns"].AsArray.Where(IsGiven))
            AddGun(gun);
        Ask(Opcode.GetItems, InitItems);
    }

    public void InitItems(JObject? para)
    {
        if (para == null)
            return;
        foreach (var (key, value) in para["items"].AsObject)
        {
            var id = uint.Parse(key, CultureInfo.InvariantCulture);
            // An item that is there already keeps its amount; adding it again would throw.
            if (!items.ContainsKey(id))
                AddItem(id, value!["amount"].AsUint);
        }
        Ask(Opcode.PlayerFriends, getPlayerFriendIdData);
    }

    internal void InitGun(string cmd, JObject? para)
    {
        // One message either removes or adds: with "delgun" present, "gun" isn't looked at.
        if (para?["delgun"] is { } gone)
        {
            weapons.Remove(gone.AsUint);
            Notify(Opcode.DELETE_GUN, para);
        }
        else if (IsGiven(para?["gun"]))
            AddGun(para!["gun"]!);
    }

    /// <summary>A gun that is there already stays as it is.</summary>
    private void AddGun(JToken entry)
    {
        var info = LobbyJson.Read<GunInfo>(entry);
        if (!weapons.ContainsKey(info.id) && GunCfgMgr.instance.GetConfig(info.gun_id) is { } row)
            weapons.Add(info.id, new(info.id, row));
    }

    internal void UpdateGunData(string cmd, JObject? para)
    {
        if (para == null)
            return;
        // With "gun_exp" the message sets level and experience; without it and without "pos", a
        // "gun_id" swaps the gun's row. The notice goes out in each case, even for an unknown gun.
        if (weapons.TryGetValue(para["id"].AsUint, out var gun))
        {
            if (para["gun_exp"] is { } exp)
            {
                gun.level = para["gun_lv"].AsUint;
                gun.exp = exp.AsInt;
            }
            else if (para["pos"] == null && para["gun_id"] is { } id && GunCfgMgr.instance.GetConfig(id.AsInt) is { } row)
                gun.configData = row;
        }
        Notify(Opcode.UPDATE_GUN_DATA, para);
    }

    public void UpdateItems(string cmd, JObject? para)
    {
        var change = para!["item"]!;
        var id = change["item_id"].AsUint;
        var amount = change["amount"].AsUint;
        // The amount is the new total, not a difference: 5 after 3 leaves 5, and 0 removes the
        // item.
        if (!items.TryGetValue(id, out var item))
            AddItem(id, amount);
        else if ((item.amount = amount) == 0)
            items.Remove(id);
        Notify(Opcode.UPDATE_ITEM, para);
    }

    private void AddItem(uint id, uint amount)
    {
        // The id must not be in the dictionary yet, which both callers check. An item without a
        // row is dropped.
        if (ItemCfgMgr.instance.GetConfig((int)id) is { } row)
            items.Add(id, new(id, row) { amount = amount });
    }

    /// <summary>
    /// The daily refresh uses ReadBrawls directly and so doesn't ask for the used parts again.
    /// </summary>
    internal void initBrawlData(JObject? para)
    {
        ReadBrawls(para);
        Ask(Opcode.GetUsedPart, InitUsedPart);
    }

    private void ReadBrawls(JObject? para)
    {
        if (HasFailed(para))
            return;
        // Replaced only after the check, so a failed answer keeps the old list. TodaysBoss
        // likewise keeps its number if none is sent.
        BrawlDataList = [];
        if (para!["boss"] is { } boss)
            TodaysBoss = boss.AsInt;
        foreach (var (day, isToday) in (ReadOnlySpan<(string, bool)>)[("today", true), ("tomorrow", false)])
            if (IsGiven(para?[day]))
                BrawlDataList.AddRange(para![day].ParseList.Select(id => new BrawlInfo { BrawlId = id.AsInt, IsToday = isToday }));
    }

    public void InitUsedPart(JObject? para)
    {
        // Set before the check, so it becomes true even when no counts come.
        hasUsedParts = true;
        if (para?["used_part"] is not JObject counts)
            return;
        UsedPartCountById = ScriptTables.Create();
        foreach (var (part, count) in counts)
            UsedPartCountById?.Set(uint.Parse(part, CultureInfo.InvariantCulture), count.AsUint);
    }

    /// <summary>
    /// id is the gun's own and the key of weapons; gun_id picks its row, so two guns can share one.
    /// </summary>
    public class GunInfo
    {
        public uint id;
        public int gun_id;
    }

    public class BrawlInfo
    {
        public int BrawlId;
        public bool IsToday;
    }
}
