using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Battle.Actors;
using Vyr.Sdk;
using Vyr.Tables;

namespace Vyr.Lobby;

/// <summary>The logged-in player.</summary>
public class Player : OtherPlayer
{
    // Only numbers and texts are serialised: the references lead to half of the game.
    private static readonly FieldInfo[] SerializedFields =
    [
        .. new[] { typeof(OtherPlayer), typeof(Player) }
            .SelectMany(type => type.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
            .Where(field => field.FieldType.IsPrimitive || field.FieldType == typeof(string)),
    ];

    public uint roomId;

    /// <summary>Until when the player may not be matched, after leaving battles.</summary>
    public int forbidMatchTime;

    public uint exp, stamina, vipLevel;

    public uint gold, stone, Coupon, ComponentPoint, HonorIntegral;
    public uint vipExp;
    public uint UserId, ServerId, CountryId, headFrame;
    public string UserName = "";
    public uint HonorPoint, fightForce;
    public uint CreateTime, UpdateTime, LastSigninTime;

    /// <summary>The highest unlocked place for gun parts, by type of place.</summary>
    public ScriptTable? remouldTypeByMaxId = ScriptTables.Create();

    public Hero? selectedHero;
    public uint Id;

    private string knownFightId = "";

    public Player(uint id)
    {
        Id = id;
        MsgM.RegisterDoneHook(Opcode.PlayerAttr, nameof(Player), updatePlayerAtrr);
    }

    internal Player(Model.PlayerInfo info) : this(info.player_attr!.player_id)
    {
        var account = info.player!;
        var money = info.player_money!;
        var own = info.player_attr;
        UserId = account.user_id;
        ServerId = account.server_id;
        UserName = account.user_name ?? "";
        CreateTime = account.create_time;
        UpdateTime = account.update_time;
        LastSigninTime = account.last_signin_time;
        gold = money.gold;
        stone = money.stone;
        Coupon = money.coupon;
        ComponentPoint = money.part_point;
        HonorPoint = money.honor_point;
        lv = own.lv;
        iconId = own.icon;
        playerName = own.player_name ?? "";
        exp = own.exp;
        vipLevel = own.vip_lv;
        vipExp = own.vip_exp;
        HonorIntegral = own.honor_score;
        CountryId = own.country_id;
        headFrame = own.head_frame;
        fightForce = own.fight_force;
    }

    public uint talentPoints => lv - selectedHero!.talentUsed;

    /// <summary>Known to the battle servers; the chosen lobby is a part of it.</summary>
    public override string fightId
    {
        get => knownFightId != "" ? knownFightId : knownFightId = $"{Model.selectedServer!.id}_{Id}";
        set => knownFightId = value;
    }

    public override string ToString()
    {
        var result = new JObject();
        foreach (var field in SerializedFields)
            result[field.Name] = new JValue(field.GetValue(this));
        return result.ToString(Formatting.None);
    }

    public void updateAllHeroesProperties()
    {
        foreach (var hero in Model.instance().heroes.Values)
            hero.calculateProperties();
    }

    public void updatePlayerAtrr(string cmd, JObject? para)
    {
        if (para == null)
            return;
        if (para["error"] is { Type: not JTokenType.Null } error)
        {
            GameRoot.luaScriptMgr?.CallLuaFunction(
                "PromptBox.ShowMessage", $"Server Message opcode: {cmd} received error code :{error.ToString(Formatting.None)}");
            return;
        }
        if (Take("gold", ref gold))
            MsgM.NoticeLuaFun?.Call(Opcode.UPDATE_GOLD, para);
        if (Take("lv", ref lv))
        {
            updateAllHeroesProperties();
            MsgM.AddMsg(Opcode.UPDATE_Lv, para, para.ToString(Formatting.None), null);
        }
        if (para["name"] is { } name)
            playerName = (string?)name ?? "";
        Take("stone", ref stone);
        Take("icon", ref iconId);
        Take("sp", ref stamina);
        Take("vip_lv", ref vipLevel);
        Take("vip_exp", ref vipExp);
        Take("exp", ref exp);
        Take("coupon", ref Coupon);
        Take("honor_point", ref HonorPoint);
        Take("part_point", ref ComponentPoint);
        Take("honor_score", ref HonorIntegral);
        SDKManager.CallJavaOrOCBridge("PlayerAttributeUpdate", para.ToString(Formatting.None));

        bool Take(string member, ref uint field)
        {
            if (para[member] is not { } value)
                return false;
            field = (uint)value;
            return true;
        }
    }

    /// <summary>Removes the message handler, when another record replaces this one.</summary>
    internal void Forget() => MsgM.RemoveDoneHook(Opcode.PlayerAttr, updatePlayerAtrr);
}
