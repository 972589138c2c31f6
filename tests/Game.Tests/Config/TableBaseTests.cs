using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

public class TableBaseTests
{
    private static TextAsset File(string name, params string[] lines) => new(name, string.Join("\r\n", lines));

    [Fact]
    [Logs("[ERROR] Failed to init")]
    public void OneKeyTableKeepsFileOrderAndTheFirstRowOfAKey()
    {
        using var log = new LoggedLines();
        var table = new FightLvCfgMgr();
        const string header = "level,exp,kill_drop_trigger,skull_effect,kill_exp,kill_drop_exp";
        Assert.True(table.Init(File("fight_lv", header, "5,50,0,0,0,0", "3,30,0,0,0,0", "5,99,0,0,0,0")));
        Assert.Equal([5, 3], table.ItemTable.Keys);
        Assert.Equal(50, table[5]!.Exp);
        Assert.Equal(["[ERROR] Failed to init ConfigManager:FightLvCfgMgr, multi key:5, line:2"], log);

        Assert.False(table.Init((TextAsset?)null));
        Assert.True(table.Has(3));
        Assert.True(table.Init(File("fight_lv", header)));
        Assert.Null(table.GetConfig(5));
    }

    [Fact]
    public void TwoKeyTableKeepsEveryRow()
    {
        var table = new SkillSkinCfgMgr();
        table.Init(File("skill_skin", "id,skill_id,skin_id,skill_performance,name",
            "1,1,1,0,", "2,1,2,0,", "3,2,1,0,", "4,1,2,0,"));
        table.GetConfigList(1)![0] = new();
        Assert.Equal([1, 2, 4], table.GetConfigList(1)!.Select(row => row.Id));
        Assert.Equal(2, table.GetConfig(1, 2)!.Id);
        Assert.Null(table.GetConfig(3, 1));
        Assert.Null(table.GetConfigList(3));
        Assert.True(table.Has(2));
    }

    [Fact]
    [Logs("[ERROR] Failed to init")]
    public void ARowWithoutATextKeyIsReportedAndTheRestLoads()
    {
        using var log = new LoggedLines();
        var table = new GlobalVarCfgMgr();
        table.Init([JObject.Parse("{'k':null,'v_string':'1','remark':''}"), JObject.Parse("{'k':'A','v_string':2,'remark':''}")]);
        Assert.Equal("2", table["A"]!.VString);
        Assert.Contains("line:0", Assert.Single(log));
    }

    [Fact]
    public void JsonNamesTheColumnThatIsMissing()
    {
        var table = new LevelCfgMgr();
        string[] rows = ["{'level':1,'upg_exp':10}", "{'level':2}", "{'level':3,'upg_exp':1}"];
        var fault = Assert.ThrowsAny<Exception>(() => table.Init([.. rows.Select(row => JObject.Parse(row))]));
        Assert.Contains("upg_exp", fault.Message);
        Assert.Equal([1], table.ItemTable.Keys);
    }
}
