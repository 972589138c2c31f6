using System.Reflection;
using Packer;

namespace Vyr.Tests;

/// <summary>The tables that players get. A failure lists every cell to mend.</summary>
public sealed class ContentTablesTests : IDisposable
{
    private readonly Dictionary<string, Source> _content =
        (Directory.Exists(Folder()) ? Source.InFolder(Folder()) : []).ToDictionary(source => source.Path);

    public ContentTablesTests() => Asset.Source = (path, _) => Load(path);

    public void Dispose() => Asset.Source = null;

    [Fact]
    public void WhateverTheTablesNameExists()
    {
        if (!_content.Keys.Any(path => path.StartsWith("Database/"))) return;
        using var log = new LoggedLines();
        var findings = TableChecks.Run(Load);
        Assert.True(findings.Count == 0, $"{findings.Count} faults:\n{string.Join('\n', findings)}");
    }

    [Fact]
    public void EveryTuningValueCanBeRead()
    {
        if (Asset.Load<TextAsset>("Database/global_var") is not { } file) return;
        GlobalVarCfgMgr.instance.Init(file);
        foreach (var value in typeof(GlobalVarCfgMgr).GetProperties(BindingFlags.Static | BindingFlags.Public)) value.GetValue(null);
        Assert.All(["BOMB_TRIGGER", "BOSS_EACH_HP", "INIT_HEROS", "INIT_GUNS", "VEHICLE_DESTROY_DELAY_TIME", "DEFAULT_HEAD_FRAME"],
            key => Assert.True(GlobalVarCfgMgr.instance.Has(key), key));
    }

    private TextAsset? Load(string path) =>
        _content.TryGetValue(path, out var source) ? new(Path.GetFileName(path), source.Read()) : null;

    private static string Folder()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "Vyr.slnx"))) folder = folder.Parent!;
        return Path.Combine(folder.FullName, "content");
    }
}
