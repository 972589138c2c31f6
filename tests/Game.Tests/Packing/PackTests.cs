using System.Runtime.CompilerServices;
using Packer;
using Packer.Maps;

namespace Vyr.Tests;

public sealed class PackTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("pack").FullName;
    private readonly List<string> log = [];

    public PackTests()
    {
        Host.Start();
        EngineLog.Written += Listen;
    }

    private void Listen(LogKind kind, string text) => log.Add(text);

    private void Write(string path, string text)
    {
        var file = Path.Combine(folder, "content", path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    private (int Bundles, int Changed) Pack() =>
        new Pack(Path.Combine(folder, "out")).Write(Source.InFolder(Path.Combine(folder, "content")));

    [Fact]
    public void WhatIsPackedComesOutAgainAndOnlyChangesArePackedAnew()
    {
        Write("Database/gun.csv", "id,name\n1,Rail\n");
        Write("Effects/Lamp.template", "object Lamp\n  use Effects/Bulb\n");
        Write("Effects/Bulb.template", "object Bulb\n");
        Write("Builtin/Urls.txt", "{}");
        Assert.Equal((4, 4), Pack());

        ContentPack.Open(Path.Combine(folder, "out"));
        Assert.Equal("id,name\r\n1,Rail\r\n", Assets.Find<TextAsset>("Database/gun")?.Text);
        Assert.Equal("{}", Assets.Find<TextAsset>("Urls")?.Text);
        Assert.NotNull(Assets.Find<Template>("Effects/Lamp")!.Instantiate().Find("Bulb"));
        Assert.Equal(["effects/bulb"], Assets.TryFind<BundleManifest>("AssetBundleManifest")!.AllDependencies("effects/lamp"));
        Assert.Empty(log);

        Assert.Equal((4, 0), Pack());
        File.WriteAllText(Path.Combine(folder, "out/Android/effects/lamp"), "damaged");
        Assert.Equal((4, 1), Pack());
        Write("Effects/Bulb.template", "object Bulb\n  tag lit\n");
        File.Delete(Path.Combine(folder, "content/Database/gun.csv"));
        Assert.Equal((3, 1), Pack());
        Assert.False(File.Exists(Path.Combine(folder, "out/Android/database/gun")));
    }

    [Fact]
    public void ADamagedScriptIsPackedAnewEvenIfItsTimeIsTheOldOne()
    {
        Write("Lua/Main.lua", "return 1");
        Assert.Equal((1, 1), PackScripts());
        Assert.Equal((1, 0), PackScripts());

        var script = Directory.GetFiles(Path.Combine(folder, "out"), "Main.lua", SearchOption.AllDirectories).Single();
        var time = File.GetLastWriteTimeUtc(script);
        File.WriteAllText(script, "damaged");
        File.SetLastWriteTimeUtc(script, time);
        Assert.Equal((1, 1), PackScripts());

        (int All, int Changed) PackScripts() => Scripts.Write(Path.Combine(folder, "content"), Path.Combine(folder, "out"));
    }

    [Theory]
    [InlineData("(14,0,12)(14,0,15)", "", "line 2: bomb_link_pos")]
    [InlineData("(14,0,12)(14,0,15)(18,0,15)", "(14,0,12)(14,0,15)(19,0,15)", "line 3: bomb_link_pos differs from that of")]
    public void BombSitesThatCannotBePaintedAreFaults(string first, string second, string fault)
    {
        Write("Database/map.csv", $"id,map_id,bomb_link_pos\n1,7,\"{first}\"\n2,7,\"{second}\"\n");
        Assert.Contains(fault, Assert.Single(BombSites.Faults(Path.Combine(folder, "content"))));
    }

    [Theory]
    [InlineData("Welcome, captain", "line 2: has 3 cells instead of 2")]
    [InlineData("\"Welcome, captain", "line 2: has a quotation mark without its other half")]
    [InlineData("Welcome\nGreeting,Hello", "line 3: has the same key as line 2, Greeting")]
    public void ATextThatWouldBeLostIsAFault(string text, string fault)
    {
        Write("language/language_1.csv", $"id,lang\nGreeting,{text}\n");
        Assert.EndsWith(fault, Assert.Single(ContentFaults.In(Path.Combine(folder, "content"))));
    }

    /// <summary>With one stamp for all, every rebuilt packer would sculpt all heroes again.</summary>
    [Fact]
    public void AChangedKitMakesOnlyItsOwnAssetsAnew()
    {
        var stamps = Source.FromKits(SourceTree.Content).ToLookup(source => source.Stamp, source => source.Kind);
        Assert.DoesNotContain(stamps, kit => kit.Contains("sound") && kit.Contains("model"));
    }

    /// <summary>A file that is left out leaves an old map in the pack; one too many builds all maps again for nothing.</summary>
    [Fact]
    public void AMapDependsOnTheCodeThatBuildsIt()
    {
        var files = CodeTrail.FilesOf(typeof(MapBuild), SourceFolder()).Select(file => Path.GetFileName(file)).ToHashSet();

        string[] used = ["MapFile.cs", "Buildings.Halls.cs", "Sculpt.Shapes.cs", "Raster.cs", "Paper.cs", "BoundsTree.cs"];
        Assert.Subset(files, used.ToHashSet());
        Assert.DoesNotContain("Cog.cs", files);
        Assert.DoesNotContain("Physics.cs", files);

        static string SourceFolder([CallerFilePath] string file = "") => Path.Combine(Path.GetDirectoryName(file)!, "../../../src");
    }

    [Fact]
    [Logs("Decrypt or Load AssetBundle", "There is no Template 'Effects/Bulb'")]
    public void ADamagedBundleGivesOneLineWithItsNameAndNothingThrows()
    {
        Write("Effects/Bulb.template", "object Bulb\n");
        Write("Builtin/Urls.txt", "{}");
        Pack();
        var file = Path.Combine(folder, "out/Android/effects/bulb");
        var bytes = File.ReadAllBytes(file);
        bytes[8] ^= 0xFF;
        File.WriteAllBytes(file, bytes);
        ContentPack.Open(Path.Combine(folder, "out"));
        log.Clear();
        Assert.Null(Assets.Find<Template>("Effects/Bulb"));
        Assert.Contains(log, line => line.Contains("effects/bulb"));
    }

    public void Dispose()
    {
        EngineLog.Written -= Listen;
        StaticState.Reset();
        Directory.Delete(folder, true);
    }
}
