using System.Reflection;
using Packer;

namespace Vyr.Tests;

/// <summary>The tables that players get. A failure lists every cell to mend.</summary>
public sealed class ContentTablesTests
{
    private readonly Source[] content = [.. Source.InFolder(SourceTree.Content), .. Source.FromKits(SourceTree.Content)];

    [Fact]
    public void WhateverTheTablesNameExists()
    {
        using var log = new LoggedLines();
        var findings = TableReport.Check(content);
        Assert.True(findings.Count == 0, $"{findings.Count} faults:\n{string.Join('\n', findings)}");
    }

    [Fact]
    public void WhateverTheTemplatesNameExists()
    {
        using var world = new World(); // registers what templates may hold
        var faults = ContentFaults.MissingIn(SourceTree.Content, content);
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void EveryTuningValueCanBeRead()
    {
        GlobalVarCfgMgr.instance.Init(new TextAsset("global_var", content.Single(source => source.Path == "Database/global_var").Read()));
        foreach (var value in typeof(GlobalVarCfgMgr).GetProperties(BindingFlags.Static | BindingFlags.Public))
            value.GetValue(null);
        Assert.All(["BOMB_TRIGGER", "BOSS_EACH_HP", "INIT_HEROS", "INIT_GUNS", "VEHICLE_DESTROY_DELAY_TIME", "DEFAULT_HEAD_FRAME"],
            key => Assert.True(GlobalVarCfgMgr.instance.Has(key), key));
    }
}
