/*
 * Keeps the player's pages of gun parts in step with the lobby. The login's answer goes to
 * InitRemouldItem, which builds the pages through ReadPage and then asks for the brawls. Later
 * messages reach UpdateRemouldItem, which finds or creates the page and leaves a change of one
 * slot to Mount. Both ways look parts up in the loaded items, so those must be there first. The
 * last two handlers record on the player which grid is unlocked for a type.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;
using Vyr.Tables;

namespace Vyr.Lobby;

/// <summary>The pages of gun parts.</summary>
public sealed partial class Model
{
    /// <summary>By id after the login; pages that are bought later stand behind.</summary>
    public List<RemouldPageData> remouldItems { get; } = [];

    public void InitRemouldItem(JObject? para)
    {
        if (para?["info"] is JObject info)
        {
            remouldItems.Clear();
            foreach (var (key, value) in info)
                remouldItems.Add(ReadPage(uint.Parse(key, CultureInfo.InvariantCulture), value!));
        }
        // Compares ids as numbers: page 2 stands before page 10, whatever the order of the keys in
        // the answer.
        remouldItems.Sort((left, right) => left.Id.CompareTo(right.Id));
        // Runs even when the answer has no pages, or the login chain would stop here.
        Ask(Opcode.GetBrawlData, initBrawlData);
        IsModelInitialized = true;
        GuideM.Init();
    }

    private RemouldPageData ReadPage(uint id, JToken value)
    {
        var page = new RemouldPageData(id, (string?)value["page_name"]);
        if ((string?)value["itemids"] is { Length: > 0 } mounted)
        {
            // The mounted parts come as JSON text inside the JSON, mapping a slot's id to an
            // item's id; item 0 is an empty slot.
            foreach (var (slot, item) in LobbyJson.Parse(mounted))
            {
                var itemId = item.AsUint;
                if (itemId == 0 || page.getremouldItemDataById(uint.Parse(slot, CultureInfo.InvariantCulture)) is not { } place)
                    continue;
                if (!items.TryGetValue(itemId, out var part))
                    continue;
                place.itemData = part;
                page.updateItemUesdCount(itemId, false);
            }
        }
        page.calculateProperties();
        return page;
    }

    public void UpdateRemouldItem(string cmd, JObject? para)
    {
        if (para?["PageId"] is not { } id)
            return;
        var page = remouldItems.Find(known => known.Id == id.AsUint);
        // A message about an unknown page creates it, so a new page needs no handling of its own.
        if (page == null)
            remouldItems.Add(page = new(id.AsUint, null));
        if (para["NewName"] is { } name)
            page.Name = (string?)name ?? "";
        if (cmd == Opcode.UnMountTransformPartAll)
            page.Clear();
        if (para["GridId"] is { } grid && page.getremouldItemDataById(grid.AsUint) is { } place)
            Mount(cmd, page, place, para);
        if (para["used_part"] != null)
            InitUsedPart(para);
    }

    /// <summary>After a lost connection the lobby may repeat a message; a part that is mounted already isn't counted again.</summary>
    private void Mount(string cmd, RemouldPageData page, RemouldItemData place, JObject para)
    {
        var before = place.itemData;
        if (para["ItemId"] is { } item)
        {
            var itemId = item.AsUint;
            var unmounts = cmd == Opcode.UnMountTransformPart;
            if (unmounts)
                place.itemData = null;
            else if (cmd == Opcode.MountTransformPart)
                place.itemData = items[itemId];
            // Also ends here for commands that neither mount nor unmount. If part 7 is mounted and
            // the same mount arrives again, the slot is unchanged and no count moves.
            if (place.itemData == before)
                return;
            page.updateItemUesdCount(itemId, unmounts);
        }
        // The part that was replaced: when 7 takes the place of 5, 7 has been counted above and 5
        // is released here.
        if (para["OldItemId"] is { } old)
            page.updateItemUesdCount(old.AsUint, true);
        page.calculateProperties();
    }

    public void UpdateRemouldUnLockId(string cmd, JObject? para)
    {
        if (para?["GridId"] is not { } grid)
            return;
        player!.remouldTypeByMaxId?.Set(RemouldCfgMgr.instance.GetConfig(grid.AsInt)!.Type, grid.AsInt);
        Notify(Opcode.UNLOCKREMOULD, para);
    }

    public void InitRemouldTypeMaxId(string cmd, JObject? para)
    {
        var info = para!["playerInfo"].AsObject;
        // Several grids share a type, so each type is read once; a type that the message leaves
        // out keeps its value.
        foreach (var type in RemouldCfgMgr.instance.ItemTable.Values.Select(place => place.Type).Distinct())
            if (info["UnLockGrid_" + type] is { } highest)
                player!.remouldTypeByMaxId?.Set(type, highest.AsInt);
    }
}
