using System.Reflection;
using Packer;

namespace Vyr.Tests;

/// <summary>The tables that players get. A failure lists every cell to mend.</summary>
public sealed class ContentTablesTests : IDisposable
{
    private readonly ILookup<string, Source> _content = Source.InFolder(SourceTree.Content).Concat(Source.FromKits()).ToLookup(source => source.Path);

    public ContentTablesTests() => Asset.Source = (path, _) => Load(path);

    public void Dispose() => Asset.Source = null;

    [Fact]
    public void WhateverTheTablesNameExists()
    {
        using var log = new LoggedLines();
        // What is still to be drawn, modelled or recorded; the list shrinks until the file can go.
        var planned = File.ReadLines(Path.Combine(SourceTree.Content, "planned-assets.txt")).ToHashSet();
        var findings = TableChecks.Run(Load, path => _content.Contains(path) || planned.Contains(path));
        Assert.True(findings.Count == 0, $"{findings.Count} faults:\n{string.Join('\n', findings)}");
    }

    [Fact]
    public void EveryTuningValueCanBeRead()
    {
        GlobalVarCfgMgr.instance.Init(Asset.Load<TextAsset>("Database/global_var"));
        foreach (var value in typeof(GlobalVarCfgMgr).GetProperties(BindingFlags.Static | BindingFlags.Public)) value.GetValue(null);
        Assert.All(["BOMB_TRIGGER", "BOSS_EACH_HP", "INIT_HEROS", "INIT_GUNS", "VEHICLE_DESTROY_DELAY_TIME", "DEFAULT_HEAD_FRAME"],
            key => Assert.True(GlobalVarCfgMgr.instance.Has(key), key));
    }

    private TextAsset? Load(string path) =>
        _content[path].FirstOrDefault(source => source.Kind == "text") is { } source ? new(Path.GetFileName(path), source.Read()) : null;
}
