using System.Globalization;
using Vyr.Tables;

namespace Vyr.Servers;

internal sealed class GlobalValues : CfgMgrTemplate1<GlobalValues, string, GlobalVarVo>;

/// <summary>
/// What exists in the game and what it costs. The servers read the packed tables into copies of their own, because the client lets go of
/// its tables whenever it starts again.
/// </summary>
internal sealed class GameTables
{
    private readonly Func<string, string> read;

    /// <param name="read">Gives a table's text by its file name, with the line ends of the pack.</param>
    public GameTables(Func<string, string> read)
    {
        this.read = read;
        Heroes = Load<HeroCfgMgr>("hero").ItemTable;
        Skins = Load<SkinCfgMgr>("skin").ItemTable;
        Guns = Load<GunCfgMgr>("gun").ItemTable;
        Items = Load<ItemCfgMgr>("item").ItemTable;
        Talents = Load<TalentCfgMgr>("talent").ItemTable;
        Places = Load<RemouldCfgMgr>("remould").ItemTable;
        Goods = Load<Goods2CfgMgr>("goods2").ItemTable;
        Shop = Load<ShopCfgMgr>("shop").ItemTable;
        Countries = Load<CountryCfgMgr>("country").ItemTable;
        HeadFrames = Load<HeadFrameCfgMgr>("head_frame").ItemTable;
        Relationships = [.. Load<RelationshipCfgMgr>("relationship").ItemTable.Values];
        Brawls = Load<BrawlMapCfgMgr>("brawl_map").ItemTable;
        BadWords = [.. Load<SensitiveWordCfgMgr>("sensitive_word").ItemTable.Values.Select(row => row.Word).Where(word => word != "")];
        var values = Load<GlobalValues>("global_var").ItemTable;
        StartGold = Number(values["START_GOLD"]);
        StartPearls = Number(values["START_PEARLS"]);
        GunLevelExp = Number(values["GUN_LV_EXP"]);
        TopLevel = Load<LevelCfgMgr>("level").ItemTable.Keys.Max();
        MostGunExp = (Number(values["GUN_MAX_LV"]) - 1) * GunLevelExp;
        DefaultHeadFrame = Number(values["DEFAULT_HEAD_FRAME"]);
        NameCard = Number(values["NAME_CARD"]);
        DuelOpponent = Number(values["DUEL_OPPONENT"]);
        NoticeUrl = values["NOTICE_URL"].VString;
        FirstHeroes = [.. values["INIT_HEROS"].VString.Split(',').Select(id => int.Parse(id, CultureInfo.InvariantCulture))];
    }

    public IReadOnlyDictionary<int, HeroVo> Heroes { get; }
    public IReadOnlyDictionary<int, SkinVo> Skins { get; }
    public IReadOnlyDictionary<int, GunVo> Guns { get; }
    public IReadOnlyDictionary<int, ItemVo> Items { get; }
    public IReadOnlyDictionary<int, TalentVo> Talents { get; }

    /// <summary>The places for gun parts on every page.</summary>
    public IReadOnlyDictionary<int, RemouldVo> Places { get; }

    public IReadOnlyDictionary<int, Goods2Vo> Goods { get; }
    public IReadOnlyDictionary<int, ShopVo> Shop { get; }
    public IReadOnlyDictionary<int, CountryVo> Countries { get; }
    public IReadOnlyDictionary<int, HeadFrameVo> HeadFrames { get; }
    public IReadOnlyDictionary<int, BrawlMapVo> Brawls { get; }
    public RelationshipVo[] Relationships { get; }
    public string[] BadWords { get; }
    public int StartGold { get; }
    public int StartPearls { get; }

    /// <summary>Of an account.</summary>
    public int TopLevel { get; }

    /// <summary>What each level of a gun takes, and all of them together.</summary>
    public int GunLevelExp { get; }
    public int MostGunExp { get; }

    public int DefaultHeadFrame { get; }
    public int[] FirstHeroes { get; }

    /// <summary>The item that a new name costs.</summary>
    public int NameCard { get; }

    /// <summary>A row of the bots, for the lesson against one opponent.</summary>
    public int DuelOpponent { get; }

    /// <summary>The web page that players see before they enter the lobby; empty for none.</summary>
    public string NoticeUrl { get; }

    /// <summary>From what the packer wrote.</summary>
    public static GameTables FromPack(string folder) => new(table => PackFiles.ReadText(folder, $"Database/{table}"));

    public T Load<T>(string name) where T : IConfigManager, new()
    {
        var table = new T();
        table.Init(new TextAsset(name, read(name)));
        return table;
    }

    private static int Number(GlobalVarVo value) => int.Parse(value.VString, CultureInfo.InvariantCulture);
}
