namespace Vyr.Battle;

/// <summary>What costs more each time: the types of the goods2 table.</summary>
public enum RisingGoods
{
    PartPage = 1,
    TalentReset = 2,
}
