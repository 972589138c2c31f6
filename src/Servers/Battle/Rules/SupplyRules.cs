using Vyr.Battle;
using Vyr.Protocol;

namespace Vyr.Servers.Battle;

/// <summary>
/// Grenades in a fighter's pockets. Clients count them themselves and always throw the kind that came last, so the server follows the
/// same rule.
/// </summary>
internal sealed class SupplyRules(Room room)
{
    private readonly BattleSettings settings = room.Tables.Settings;

    /// <summary>Gives the default items, as clients assume at a round's start.</summary>
    public void Reset(Fighter fighter)
    {
        fighter.Grenades.Clear();
        foreach (var (itemId, amount) in settings.DefaultItems)
            Add(fighter, itemId, amount);
    }

    /// <summary>Refills the grenades with which a fighter starts each life.</summary>
    public void TopUp(Fighter fighter)
    {
        foreach (var (itemId, amount) in settings.DefaultItems)
            Give(fighter, itemId, amount - CountOf(fighter, itemId));
        if (!fighter.Seat.IsBot)
            return;
        var row = room.Tables.Npc(fighter.Body.RowId, fighter.Seat.Difficulty);
        Give(fighter, row.UseItem, row.ItemCount - CountOf(fighter, row.UseItem));
    }

    /// <summary>A mecha has no pockets.</summary>
    public bool HasRoomFor(Fighter fighter, int itemId) =>
        !fighter.Body.IsMecha && CountOf(fighter, itemId) < settings.CarryLimits.GetValueOrDefault(itemId);

    public void Give(Fighter fighter, int itemId, int amount)
    {
        if (amount <= 0 || !HasRoomFor(fighter, itemId))
            return;
        Add(fighter, itemId, amount);
        Announce(fighter, itemId, amount);
    }

    public void UseGrenade(Fighter fighter, SkillSlot slot)
    {
        if (room.Brawl is { SpLimitType: > 0 } || --slot.ItemCount > 0)
            return;

        // No control switches grenades, but getting none of another kind puts that one in hand.
        if (fighter.Grenades.Find(other => other.ItemCount > 0) is not { } next)
            return;
        fighter.GrenadeInHand = next;
        Announce(fighter, next.ItemId, 0);
    }

    private static int CountOf(Fighter fighter, int itemId)
    {
        foreach (var slot in fighter.Grenades)
            if (slot.ItemId == itemId)
                return slot.ItemCount;
        return 0;
    }

    private void Add(Fighter fighter, int itemId, int amount)
    {
        if (fighter.Grenades.Find(slot => slot.ItemId == itemId) is not { } slot)
        {
            var skill = room.Tables.Skill(room.Tables.Items[itemId].SkillRelated, 1);
            slot = new([skill.SkillId], skill, E_HeroSkillPos.None) { ItemId = itemId };
            fighter.Grenades.Add(slot);
        }
        slot.ItemCount += amount;
        fighter.GrenadeInHand = slot;
    }

    private void Announce(Fighter fighter, int itemId, int amount) =>
        room.Send(new OutObtainItem { playerId = fighter.Id, itemId = (uint)itemId, amount = (uint)amount });
}
