using Vyr.Battle.Actors;
using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>An item that a player owns, or carries into a battle.</summary>
public class ItemData(uint id, ItemVo config) : BaseObject(id)
{
    public uint amount;

    public ItemVo configData { get; } = config;
}
