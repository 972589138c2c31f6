using System.IO.Compression;
using System.Net;
using Vyr.Servers;

namespace Vyr.Tests;

public sealed class UpdateTests : IDisposable
{
    private readonly Installation game = new();

    public void Dispose() => game.Dispose();

    private void PublishSecondVersion()
    {
        game.Write("Database/gun.csv", "id,name\n1,Storm\n");
        game.Write("Lua/Main.lua", "return 2");
        game.Write("Audios/Noise.bytes", Installation.Noise(2));
        game.WritePicture("Textures/Sign.png", 4);
        game.Publish();
    }

    [Fact]
    public void ARaisedVersionReachesAnInstalledGameAtItsNextStart()
    {
        Assert.Equal(VersionStatus.Success, game.Start());
        Assert.Contains(VersionStatus.ObbUnzipping, game.Statuses);
        Assert.Equal("id,name\r\n1,Rail\r\n", Asset.Load<TextAsset>("Database/gun")?.Text);
        game.AssertWhole();

        Assert.Equal(VersionStatus.Success, game.Start());
        Assert.Equal([VersionStatus.Start, VersionStatus.Success], game.Statuses);
        Assert.Empty(game.Carrier.Asked);

        PublishSecondVersion();
        game.Write("Database/gun.csv", "id,name\n1,Bolt\n");
        game.Write("Lua/Main.lua", "return 1"); // back again: the patch for those who may have had the second one brings it
        game.Publish();
        Assert.Equal(VersionStatus.Success, game.Start());
        Assert.StartsWith("/patches/patch_1_3.zip", Assert.Single(game.Carrier.Asked));
        Assert.Equal([VersionStatus.Start, VersionStatus.Unzip, VersionStatus.Success],
            game.Statuses.Where(status => status != VersionStatus.Update));
        Assert.Equal(("id,name\r\n1,Bolt\r\n", 4),
            (Asset.Load<TextAsset>("Database/gun")?.Text, Asset.Load<Texture>("Textures/Sign")?.Width));
        game.AssertWhole();
        Assert.Empty(game.Errors);

        // A new expansion file takes the patches away again, so they have to come once more.
        File.SetLastWriteTimeUtc($"{game.Pack}/{PackLayout.Expansion}", DateTime.UtcNow.AddHours(1));
        Assert.Equal(VersionStatus.Success, game.Start());
        Assert.Equal(2, game.Carrier.Asked.Count);
        game.AssertWhole();
    }

    [Fact]
    public void ALostConnectionGoesOnWhereItStopped()
    {
        game.Start();
        PublishSecondVersion();
        game.Carrier.Breaks.Enqueue(100_000);
        game.Carrier.Breaks.Enqueue(50_000);
        Assert.Equal(VersionStatus.Success, game.Start());
        Assert.Equal(["bytes=0-", "bytes=100000-", "bytes=150000-"], game.Carrier.Asked.Select(asked => asked.Split(' ')[1]));
        game.AssertWhole();
    }

    [Fact]
    [Logs("404", "is damaged")]
    public void WhateverWasSentInThePatchsPlaceTheNextTrySucceeds()
    {
        game.Start();
        PublishSecondVersion();
        // The server's own answers, in the order of the attempts: error pages, then a whole file that isn't the patch.
        for (var i = 0; i < 4; i++)
            game.Carrier.Answers.Enqueue(() => new(HttpStatusCode.NotFound) { Content = new StringContent("<html>not here</html>") });
        Assert.Equal((VersionStatus.Failed_Download, Language.GetValue("Hotfix_Error_01")), (game.Start(), game.Message));
        Assert.Equal(0, new FileInfo(game.Data + "/temp/patch_1_2.zip").Length);

        game.Carrier.Answers.Enqueue(() =>
            new(HttpStatusCode.OK) { Content = new StringContent("<html>pay for this network first</html>") });
        Assert.Equal(VersionStatus.Failed_Download, game.Start());
        Assert.Contains(game.Errors, line => line.Contains("is damaged"));

        File.WriteAllText(game.Data + "/temp/patch_1_2.zip", "the beginning of something else");
        Assert.Equal(VersionStatus.Failed_Download, game.Start());
        Assert.Equal(VersionStatus.Success, game.Start());
        game.AssertWhole();
    }

    [Fact]
    public void APatchOfSeveralFilesIsUnpackedWhenAllAreThere()
    {
        game.Start();
        PublishSecondVersion();
        var release = $"{game.Pack}/{PackLayout.Release}";
        File.WriteAllText(release, File.ReadAllText(release).Replace("patch_1_2.zip", """a.zip\",\"b.zip\",\"c.zip"""));
        foreach (var copy in new[] { "pack/patches/a.zip", "pack/patches/b.zip", "pack/patches/c.zip", "phone/temp/a.zip" })
        {
            var file = Path.Combine(game.Pack, "..", copy);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.Copy(game.Pack + "/patches/patch_1_2.zip", file);
        }
        Assert.Equal(VersionStatus.Success, game.Start());
        Assert.Equal(["/patches/b.zip bytes=0-", "/patches/c.zip bytes=0-"], game.Carrier.Asked);
        Assert.Single(game.Statuses, VersionStatus.Unzip);
        game.AssertWhole();
    }

    [Theory]
    [InlineData("""{"err_code": 1}""", "ErrorList_1", VersionStatus.Failed)]
    [InlineData("{}", "Popup_06", null)]
    [InlineData("<html>", "Popup_06", null)]
    [InlineData(null, "Hotfix_Error_05", VersionStatus.Failed_Version_Timeout)]
    [Logs("Get Receive Messgae Error")]
    public void WithoutAnAnswerThePlayerIsToldAndTheCheckBeginsAgain(string? words, string text, VersionStatus? status)
    {
        game.Carrier.Words.Enqueue(words);
        game.Start(frames: 0);
        Assert.Equal(status, game.Finish(seconds: 0.1));
        game.Answer();
        Assert.Equal(Language.GetValue(text), status == null ? game.Notice : game.Message);
        Assert.Equal(VersionStatus.Success, game.Finish());
    }

    [Fact]
    public void AnOldClientIsSentToGetANewOne()
    {
        game.Start();
        var release = $"{game.Pack}/{PackLayout.Release}";
        File.WriteAllText(release, File.ReadAllText(release).Replace("\"build\":1", "\"build\":2"));
        var browser = Device.Browser;
        var page = "";
        Device.Browser = address => (page = address) != "";
        Assert.Null(game.Start());
        Assert.Empty(Directory.GetFileSystemEntries(game.Data + "/Android"));
        game.Answer();
        Device.Browser = browser;
        Assert.Equal(ServerAddress.Url, page);
        Assert.True(Host.WantsToQuit);
    }

    [Fact]
    public void OnlyTheLastCheckCounts()
    {
        game.Start();
        game.Start(frames: 0);
        game.Manager.Reset();
        game.Manager.Initialize();
        Assert.Equal(VersionStatus.Success, game.Finish());
        Assert.Equal([VersionStatus.Start, VersionStatus.Success], game.Statuses);
    }

    [Fact]
    public void WhoeverKillsTheGameAtAnyFrameFindsAWholeOneLater()
    {
        PublishSecondVersion();
        var kills = 0;
        for (; game.Start(frames: kills) == null; kills++)
        {
            Assert.True(kills < 1000);
            // Every few frames the next start is allowed to finish; otherwise it is killed as well.
            if (kills % 4 == 0)
            {
                Assert.Equal(VersionStatus.Success, game.Start());
                game.AssertWhole();
                File.Delete(game.Data + "/Android/version.txt");
            }
        }
        Assert.True(kills > 5);
        game.AssertWhole();
    }

    /// <summary>What a sudden end may leave behind, between two frames or amid the writing of a file.</summary>
    [Theory]
    [InlineData("Android/version.txt", 20)]
    [InlineData("Android/version.txt", 0)]
    [InlineData("Android/version.txt", -1)]
    [InlineData("Android/version.txt.new", 3)]
    [InlineData("Android/audios/noise", 1000)]
    [InlineData("temp/patch_1_2.zip", 1000)]
    [InlineData("temp/patch_1_2.zip", 900_000)]
    [InlineData("temp/patch_1_2.zip", 5_000_000)]
    [InlineData("preferences.json", -1)]
    [Logs("can't be read")]
    public void HalfWrittenFilesDoNoHarm(string file, int length)
    {
        game.Start();
        PublishSecondVersion();
        file = $"{game.Data}/{file}";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        if (length < 0)
        {
            File.Delete(file);
        }
        else
        {
            var patch = $"{game.Pack}/patches/patch_1_2.zip";
            if (file.EndsWith(".zip"))
                File.Copy(patch, file);
            using var stream = File.OpenWrite(file);
            stream.SetLength(length);
        }
        Assert.Equal(VersionStatus.Success, game.Start());
        game.AssertWhole();
    }

    /// <summary>Nonsense from the server ends in a message, and the installed game stays as it is.</summary>
    [Theory]
    [InlineData("""{"patch_version": "soon"}""", VersionStatus.Failed)]
    [InlineData("""{"patch_version": "2", "patch_info": "{{"}""", VersionStatus.Failed)]
    [InlineData("""{"patch_version": "2", "patch_info": "{}"}""", VersionStatus.Failed_PathInfoNotFound)]
    [InlineData("""{"patch_version": "2", "patch_info": null}""", VersionStatus.Failed_PathInfoNotFound)]
    [InlineData("""{"patch_version": "2", "patch_info": "{'assets': {'1': {'zipFileList': ['../preferences.json']}}}"}""",
        VersionStatus.Failed_Download)]
    [InlineData("""{"patch_version": "2", "patch_info": "{'assets': {'1': {'zipFileList': ['/etc/passwd']}}}"}""",
        VersionStatus.Failed_Download)]
    [InlineData("""{"patch_version": "2", "patch_info": "{'assets': {'1': {'zipFileList': ['none.zip'], 'md5': 'x'}}}"}""",
        VersionStatus.Failed_Download)]
    [InlineData("""{"patch_version": "1", "patch_info": "{}"}""", VersionStatus.Success)]
    [Logs("404", "is no name for a patch", "can't be read")]
    public void NonsenseFromTheServerLosesNothing(string release, VersionStatus expected)
    {
        game.Start();
        File.WriteAllText($"{game.Pack}/{PackLayout.Release}", release);
        Assert.Equal(expected, game.Start());
        Assert.Equal(expected != VersionStatus.Success, game.Message != "");
        Assert.True(File.Exists(game.Data + "/preferences.json"));
        Assert.Equal("id,name\r\n1,Rail\r\n", Asset.Load<TextAsset>("Database/gun")?.Text);
    }

    [Fact]
    public void APackerThatWasKilledBeforeItsReleaseIsRepairedByTheNextRun()
    {
        game.Start();
        var release = File.ReadAllText($"{game.Pack}/{PackLayout.Release}");
        game.Write("Lua/New.lua", "");
        game.Publish();
        File.WriteAllText($"{game.Pack}/{PackLayout.Release}", release);
        game.Publish();
        Assert.Equal(VersionStatus.Success, game.Start());
        game.AssertWhole();
    }

    /// <summary>Before anything of it is unpacked.</summary>
    [Theory]
    [InlineData("accounts.db")]
    [InlineData("Android/../accounts.db")]
    [InlineData("Androids/accounts.db")]
    [Logs("is no content")]
    public void AnUpdateThatWritesMoreThanContentIsRefused(string target)
    {
        game.Start();
        File.WriteAllText(game.Data + "/accounts.db", "mine");
        var script = Directory.GetFiles(game.Data, "Main.lua", SearchOption.AllDirectories).Single();
        var installed = File.ReadAllBytes(script);
        PublishSecondVersion();
        AddToPatch(target, "theirs"u8.ToArray());

        Assert.Equal(VersionStatus.Failed_Unzip, game.Start());
        Assert.Equal("mine", File.ReadAllText(game.Data + "/accounts.db"));
        Assert.Equal(installed, File.ReadAllBytes(script));
    }

    [Fact]
    [Logs("it announced")]
    public void AnUpdateThatWouldFillTheDiskIsRefused()
    {
        game.Start();
        PublishSecondVersion();
        AddToPatch("Android/audios/bomb", new byte[100_000_000]);

        Assert.Equal(VersionStatus.Failed_Unzip, game.Start());
        Assert.False(File.Exists(game.Data + "/Android/audios/bomb"));
    }

    /// <summary>As a server that is no friend would publish it, checksum included.</summary>
    private void AddToPatch(string target, byte[] content)
    {
        var (patch, release) = (game.Pack + "/patches/patch_1_2.zip", $"{game.Pack}/{PackLayout.Release}");
        var sum = FileList.Md5(patch);
        using (var zip = ZipFile.Open(patch, ZipArchiveMode.Update))
        using (var entry = zip.CreateEntry(target).Open())
            entry.Write(content);
        File.WriteAllText(release, File.ReadAllText(release).Replace(sum, FileList.Md5(patch)));
    }

    [Fact]
    public void AFileThatLooksLikeTheOneBeforeItIsStillWhole()
    {
        var noon = new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        Publish("return 3", noon, asPatch: false);
        game.Start();
        Assert.True(VersionManager.IsInstallationWhole());

        Publish("return 4", noon.AddSeconds(1), asPatch: true);
        Assert.Equal(VersionStatus.Success, game.Start());
        Assert.True(VersionManager.IsInstallationWhole());

        void Publish(string script, DateTime written, bool asPatch)
        {
            game.Write("Lua/Main.lua", script);
            File.SetLastWriteTimeUtc($"{game.Pack}/../content/Lua/Main.lua", written);
            game.Publish(asPatch);
        }
    }

    [Fact]
    public void ContentThatCannotBeReadAtTheMomentIsNotDamaged()
    {
        game.Start();
        using (new FileStream($"{game.Data}/{FileList.Path}", FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.True(VersionManager.IsInstallationWhole());
        File.WriteAllText($"{game.Data}/{FileList.Path}", "");
        Assert.False(VersionManager.IsInstallationWhole());
    }

    [Fact]
    public void AScriptThatAnUpdateRemovesIsUninstalled()
    {
        game.Write("Lua/Pages/Old.lua", "");
        game.Publish();
        game.Start();
        File.Delete($"{game.Pack}/../content/Lua/Pages/Old.lua");
        game.Publish();
        game.Start();
        Assert.True(VersionManager.IsInstallationWhole());
        Assert.Empty(Directory.GetFiles(game.Data, "Old.lua", SearchOption.AllDirectories));
    }

    [Fact]
    [Logs("99999")]
    public void AMalformedDownloadAddressEndsInAMessage()
    {
        game.Start();
        game.Write("Lua/New.lua", "");
        game.Publish();
        game.ServePatchesFrom("http://127.0.0.1:99999/");
        Assert.Equal(VersionStatus.Failed_Download, game.Start());
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ADamagedExpansionFileIsMadeAgain(bool isCutOff)
    {
        using (var file = File.OpenWrite($"{game.Pack}/{PackLayout.Expansion}"))
        {
            file.Position = file.Length / 2;
            if (isCutOff)
                file.SetLength(file.Position);
            else
                file.Write(new byte[1000]);
        }
        game.Publish(asPatch: false);
        Assert.Equal(VersionStatus.Success, game.Start());
        game.AssertWhole();
    }

    [Fact]
    public void AFullPhoneSaysSoAndInstallsLater()
    {
        game.IsFull = true;
        Assert.Equal(VersionStatus.ObbUnzippFailed, game.Start());
        game.IsFull = false;
        Assert.Equal(VersionStatus.Success, game.Start());
        game.AssertWhole();
    }
}
