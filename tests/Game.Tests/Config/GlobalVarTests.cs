namespace Vyr.Tests;

public class GlobalVarTests
{
    private static GlobalVarCfgMgr Load(params string[] rows) => GlobalVarCfgMgr.instance.With("k,v_string", rows);

    [Fact]
    public void ValuesHaveDefaultsAndUnits()
    {
        Load("FIRE_LOW_SPEED|150", "BULLET_BOX|30");
        Assert.Equal(1.5f, GlobalVarCfgMgr.FIRE_LOW_SPEED);
        Assert.Equal(8f, GlobalVarCfgMgr.MAX_MOVESPEED);
        Assert.Equal(0f, GlobalVarCfgMgr.BOMB_TIME);
        Assert.Equal("", GlobalVarCfgMgr.MAX_CARRY_NUM);
        Assert.ThrowsAny<Exception>(() => GlobalVarCfgMgr.GUN_SELL_VAR);
        Load("MAX_MOVESPEED|250");
        Assert.Equal(5, GlobalVarCfgMgr.MAX_MOVESPEED);
    }

    [Fact]
    public void CarryLimitsFollowTheTable()
    {
        Load("MAX_CARRY_NUM|270001:2");
        Assert.Equal(2u, GlobalVarCfgMgr.MAX_CARRY_MAGZINEBOX_NUM);
        Load("MAX_CARRY_NUM|270001:3");
        Assert.Equal(3u, GlobalVarCfgMgr.MAX_CARRY_MAGZINEBOX_NUM);
    }

    [Fact]
    public void DefaultItemsAreDecodedOnce()
    {
        Load("DEFAULT_FIGHT_ITEM|");
        var globals = new GlobalVarCfgMgr();
        Assert.Null(globals.DefaultFightItems);
        Load("DEFAULT_FIGHT_ITEM|250001:2,abc,270001:1");
        Assert.Equal([(250001, 2), (0, 0), (270001, 1)], globals.DefaultFightItems!.Select(item => (item.ItemId, item.ItemAmount)));
    }
}
