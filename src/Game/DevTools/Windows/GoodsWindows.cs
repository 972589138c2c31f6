using Vyr.Lobby;

namespace Vyr.DevTools;

/// <summary>Grants and takes items.</summary>
public sealed class GDClone() : GDCommandWindow("快速复制")
{
    public string class_id = "0";
    public string item_num = "1";

    protected override void DrawForm()
    {
        Note("根据道具或者宠物的class_id复制物品：");
        Ask("请输入道具的class_id：", "a row of item.csv", ref class_id);
        Ask("请输入要复制的数量：", "amount", ref item_num);
        if (Press("复制", "add"))
            Send(GmCommand.AddItem, Int(class_id), Int(item_num));
        if (Press("所有", "add every item"))
            Send(GmCommand.AddAllItem, Int(item_num));
        if (Press("删除", "delete"))
            Send(GmCommand.DeleteItem, Int(class_id), Int(item_num));
    }
}

/// <summary>Grants money of any kind.</summary>
public sealed class GDStone() : GDCommandWindow("一秒变土豪")
{
    public string class_name = "1";
    public string item_num = "1";

    protected override void DrawForm()
    {
        Note("快速获取钻石金币体力等等，简直逆天了！1:金币 2:钻石 3:点券 4:兵团荣誉点数 5:零件碎片");
        Ask("1:金币 2:钻石 3:点券 4:兵团荣誉点数 5:零件碎片：", "1 gold, 2 pearls, 3 coupons, 4 honour, 5 part points", ref class_name);
        Ask("请输入要复制的数量：", "amount", ref item_num);
        if (Press("复制", "add"))
            Send(GmCommand.AddMoney, Int(class_name), Int(item_num));
    }
}

/// <summary>Grants one gun, or all of them.</summary>
public sealed class GDGun() : GDCommandWindow("一秒造枪")
{
    public string class_id = "1";
    public string gun_num = "1";
    public string gun_count = "1";
    public string gun_expiretime = "0";
    public string gun_body = "1";
    public string gun_muzzle = "1";
    public string gun_stock = "1";
    public string gun_bullet = "1";
    public string gun_clip = "1";
    public string gun_sight = "1";

    protected override void DrawForm()
    {
        Note("快速获取枪械！");
        Ask("请输入想要的枪械ID:", "a row of gun.csv", ref class_id);
        Ask("请输入想要的枪械Lv:", "level", ref gun_num);
        Ask("请输入数量:", "amount", ref gun_count);
        Ask("请输入时间（默认0为永久）:", "expiry; 0 is never", ref gun_expiretime);
        BeginRightColumn();
        Ask("枪身等级:", "body level", ref gun_body);
        Ask("枪口等级:", "muzzle level", ref gun_muzzle);
        Ask("枪托等级:", "stock level", ref gun_stock);
        Ask("子弹等级:", "bullet level", ref gun_bullet);
        Ask("弹夹等级:", "magazine level", ref gun_clip);
        Ask("瞄准镜等级:", "sight level", ref gun_sight);
        if (Press("复制", "add"))
        {
            Send(
                GmCommand.AddGun, Int(class_id), Int(gun_num), Int(gun_count), Int(gun_expiretime),
                Int(gun_body), Int(gun_muzzle), Int(gun_stock), Int(gun_bullet), Int(gun_clip), Int(gun_sight));
        }
        if (Press("获取所有", "add every gun"))
            Send(GmCommand.AddAllGun, Int(gun_num), Int(gun_count), Int(gun_expiretime));
    }
}

/// <summary>Grants a hero.</summary>
public sealed class GDHero() : GDCommandWindow("获取英雄")
{
    private const int FirstHero = 300000;

    public string class_name = "1";

    protected override void DrawForm()
    {
        Note("需要什么英雄自己拿！");
        Ask("输入英雄ID：", "a row of hero.csv, from 300000", ref class_name);
        if (!Press("获取", "add"))
            return;
        if (Int(class_name) < FirstHero)
            EngineLog.Info("大人！没找到这个英雄啊");
        else
            Send(GmCommand.AddHero, Int(class_name));
    }
}
