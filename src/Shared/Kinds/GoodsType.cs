namespace Vyr.Battle;

/// <summary>What can be bought, paid with or won. Prices name the money among it.</summary>
public enum GoodsType
{
    None = 0,
    Gold = 1,
    Pearls = 2,
    Coupons = 3,
    Honour = 4,
    PartPoints = 5,
    Experience = 101,
    Item = 102,
    Hero = 103,
    Skin = 104,
    Gun = 105,
}
