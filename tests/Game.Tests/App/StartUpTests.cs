/*
 * Starts the whole game on a simulated phone and follows it from the first frame to the login,
 * also when permissions, space or content are lacking. The shared GameInstall provides the content
 * pack, and a GameRun plays one start of the game on a data folder, with Lack naming what is
 * withheld. Tests advance frames with Until, answer dialogs by pressing buttons by name, and then
 * look at the scene, the message shown or the logged lines. Runs given the same data folder behave
 * like successive starts on one device, so a run has to be disposed before the next begins.
 */
using Newtonsoft.Json.Linq;
using Vyr.Desktop;

namespace Vyr.Tests;

public sealed class StartUpTests(GameInstall game) : IClassFixture<GameInstall>
{
    [Fact]
    public void LeadsFromTheFirstFrameToTheLoginScreen()
    {
        using var run = new GameRun(game);
        run.Until(() => GameRun.IsAtLogin);
        Assert.NotNull(Scene.First<LoginUI>());
        Assert.IsType<StartScene>(NScene.GetCurrentScene());
        Assert.True(ConfigDataManager.instance.initialized && GunCfgMgr.instance.ItemTable.Count > 0);
        Assert.False(LuaClient.GetMainState()!.IsClosed);
        Assert.Empty(run.Errors);
    }

    [Fact]
    public void ComesBackToTheLoginAnyNumberOfTimes()
    {
        using var run = new GameRun(game);
        run.Until(() => GameRun.IsAtLogin);
        // The first return replaces the start scene; from then on all object counts must stay the same.
        (int Objects, int Components, string Bundles, int References) known = default;
        for (var round = 0; round < 4; round++)
        {
            // Remembered so that the wait below ends only with a new script state, not with the
            // old one that is about to be closed.
            var scripts = LuaClient.GetMainState()!;
            run.LogIn();
            NetController.Instance!.ReturnToLoginScene();
            run.Until(() => LuaClient.GetMainState() is { } next && next != scripts && GameRun.IsAtLogin);
            Assert.True(scripts.IsClosed);
            if (round == 0)
                known = Living();
            else
                Assert.Equal(known, Living());
        }
        // Fails with the text of the first error, which says more than a wrong count would.
        if (run.Errors.Count > 0)
            Assert.Fail(run.Errors[0]);

        static (int, int, string, int) Living()
        {
            // A few frames let destroyed objects disappear. The garbage collection must come
            // before the references are counted, or those of dead script objects would be included
            // and differ from round to round. The bundle names are sorted because only which ones
            // are loaded matters, not their order.
            World.Run(3);
            var state = LuaClient.GetMainState()!;
            state.CollectGarbage();
            // The background is picked at random each time.
            var bundles = AssetManager.LoadedBundles.Where(name => !name.StartsWith("textures/ui/loading")).Order();
            return (Scene.Objects.Sum(Count), Scene.All<Component>(includeInactive: true).Count, string.Join(" ", bundles),
                state.HeldReferences);
        }

        // Counts the object itself and everything below it, so the sum over the root objects
        // covers the whole tree.
        static int Count(SceneObject o) => 1 + o.Children.Sum(Count);
    }

    [Fact]
    public void ARefusalIsAskedAgain()
    {
        using var run = new GameRun(game, Lack.Storage);
        run.Until(() => GameRun.Question != null);
        Assert.Equal(Language.GetValue("AndroidPermission_Storage_NormalError"), GameRun.Question);
        // Confirming asks for the permission again, and this time it is granted.
        run.Press("ConfirmBtn_2");
        run.Until(() => GameRun.IsAtLogin);
    }

    [Fact]
    public void ARefusalForGoodStaysUntilTheSettingsGrantIt()
    {
        using var run = new GameRun(game, Lack.StorageForGood);
        run.Until(() => GameRun.Question != null);
        Assert.Equal(Language.GetValue("AndroidPermission_Storage_ForbiddenError"), GameRun.Question);
        run.Press("ConfirmBtn_2"); // opens the settings, where the player grants it
        // One second of game time: the grant alone does not close the question, only the second
        // press does.
        World.Run(20, 0.05);
        Assert.NotNull(GameRun.Question);
        run.Press("ConfirmBtn_2");
        run.Until(() => GameRun.IsAtLogin);
        Assert.Null(GameRun.Question);
    }

    [Fact]
    [Logs("The game's content is missing. Start the")]
    public void WithoutItsContentNothingStarts()
    {
        using var run = new GameRun(game, Lack.Expansion);
        World.Run(10);
        Assert.Null(Scene.First<GameRoot>());
        Assert.Single(run.Errors); // the phone's own message
    }

    [Fact]
    [Logs("The content can't be unpacked: There is no")]
    public void AFailedUnpackingBeginsAgainWhenItsMessageIsClosed()
    {
        using var run = new GameRun(game, Lack.Space);
        run.Until(() => GameRun.Message != null);
        Assert.Equal(Language.GetValue("LoadingError_01"), GameRun.Message);
        // The space has to be there before the button is pressed, because closing the message
        // starts the unpacking again at once.
        run.Phone.Grant(Lack.Space);
        run.Press("ConfirmBtn");
        run.Until(() => GameRun.IsAtLogin);
    }

    [Fact]
    [Logs("The content can't be unpacked: There is no")]
    public void AnInstallationThatWasCutShortIsDoneAgain()
    {
        // One folder for three starts: the first runs out of space, the second has to install
        // again, and the third must find everything in place.
        var data = game.NewDataFolder();
        using (var run = new GameRun(game, data, Lack.Space))
            run.Until(() => GameRun.Message != null);
        // Taken before the second run fills the folder. The check below wants at least one file
        // but fewer than the pack has, which proves that the installation really stopped midway.
        var half = Directory.GetFiles(data + "/Android", "*", SearchOption.AllDirectories);
        using (var run = new GameRun(game, data))
        {
            run.Until(() => GameRun.IsAtLogin);
            var whole = Directory.GetFiles(game.Pack + "/Android", "*", SearchOption.AllDirectories);
            Assert.InRange(half.Length, 1, whole.Length - 1);
            // Cutting off the pack's own path leaves the relative one, so the file is looked for
            // at the same place in the data folder.
            Assert.All(whole, file => Assert.True(File.Exists(data + file[game.Pack.Length..])));
            // The logged text means "first installation". It must appear here, as the
            // half-finished attempt doesn't count as one, and must be absent from the start after
            // it.
            Assert.Contains(run.Lines, line => line.Contains("第一次安装"));
        }
        using (var run = new GameRun(game, data))
        {
            run.Until(() => GameRun.IsAtLogin);
            Assert.DoesNotContain(run.Lines, line => line.Contains("第一次安装"));
        }
    }

    [Fact]
    public void OneGrantIsOneStart()
    {
        using var run = new GameRun(game);
        // The answers are sent while the start is already under way, the moment at which a
        // repeated grant could begin a second one.
        run.Until(() => GameRoot.Instance!.isStarting);
        var grant = new JObject { ["permissionCode"] = 1006, ["result"] = 1 };
        for (var i = 0; i < 5; i++)
            run.Phone.Answer("OnPermissionPass", grant);
        // Empty, wrongly shaped or incomplete answers and one with another code. They must neither
        // throw nor start anything, so in the end there is one script client, one login screen and
        // no error.
        foreach (var nonsense in new[] { "", "[]", "{}", """{"permissionCode": 1005, "result": 1}""",
            """{"permissionCode": 1006, "result": null}""", """{"permissionCode": "x"}""" })
            GameRoot.Instance!.handlePermissionResult(nonsense);
        run.Until(() => GameRun.IsAtLogin);
        Assert.Single(Scene.All<LuaClient>());
        Assert.Single(Scene.All<LoginUI>());
        Assert.Empty(run.Errors);
    }

    [Theory]
    [InlineData("Vyr/Lua/Main.lua", "broken")]
    [InlineData("database/hero", "")] // what a power cut leaves
    [InlineData("Android", "broken")]
    [InlineData("language/language_1", "half")]
    [InlineData("files.txt", "half")]
    [InlineData("Vyr/Lua/Pages/LobbyPage.lua", null)]
    [Logs("Some of the installed content is missing", "is damaged", "Decrypt or Load AssetBundle")]
    public void DamagedContentIsToldAndInstalledAnew(string file, string? text)
    {
        var data = game.NewDataFolder();
        // The first run only installs. The damage is done between the runs, when no game is using
        // the files.
        using (var run = new GameRun(game, data))
            run.Until(() => GameRun.IsAtLogin);
        var path = $"{data}/Android/{file}";
        // Null deletes the file, "half" cuts it to half its length, and other text replaces the
        // content, with "" leaving an empty file.
        if (text == null)
            File.Delete(path);
        else if (text == "half")
            File.WriteAllBytes(path, File.ReadAllBytes(path)[..(int)(new FileInfo(path).Length / 2)]);
        else
            File.WriteAllText(path, text);
        using (var run = new GameRun(game, data))
        {
            run.Until(() => GameRun.Message != null);
            Assert.Equal(Language.GetValue("LoadingError_02"), GameRun.Message);
            run.Press("ConfirmBtn");
            run.Until(() => GameRun.IsAtLogin);
            // Compared with the pack, the length shows that the damaged file was replaced and not
            // merely tolerated.
            Assert.Equal(new FileInfo($"{game.Pack}/Android/{file}").Length, new FileInfo($"{data}/Android/{file}").Length);
            Assert.Single(Scene.All<LuaClient>());
        }
    }

    /// <summary>
    /// The last value is the key of the fixed text to expect. Null means that the message is built
    /// from the text handed over: alone for maintenance, otherwise followed by the status as a
    /// number, as in "why(ErrorCode:…)".
    /// </summary>
    public static TheoryData<VersionStatus, string, string?> Failures => new()
    {
        { VersionStatus.Failed, "why", "Resource_10" },
        { VersionStatus.Failed_Version_Timeout, "why", null },
        { VersionStatus.Failed_Download, "why", null },
        { VersionStatus.ObbUnzippFailed, "why", "LoadingError_01" },
        { VersionStatus.Error, "why", "Resource_06" },
        { VersionStatus.Maintainace, "Back at noon", null },
    };

    [Theory]
    [MemberData(nameof(Failures))]
    public void FailuresOfTheUpdateAreTold(VersionStatus status, string resume, string? key)
    {
        using var run = new GameRun(game, Lack.StorageForGood); // nothing else goes on
        // With the permission question open the start stands still, so the message awaited below
        // can only come from the status reported here.
        run.Until(() => GameRun.Question != null);
        GameRoot.Instance!.OnVersionFinished(status, new(resume));
        var expected =
            key != null ? Language.GetValue(key) : status == VersionStatus.Maintainace ? resume : $"{resume}(ErrorCode:{(int)status})";
        run.Until(() => GameRun.Message != null);
        Assert.Equal(expected, GameRun.Message);
    }

    [Theory]
    [InlineData(5242880, "Resource_04")]
    [InlineData(5242881, "Resource_05")]
    [InlineData(0, "Resource_05")]
    public void PayingForADownloadIsAskedFirst(float bytes, string text)
    {
        using var run = new GameRun(game, Lack.StorageForGood);
        run.Until(() => GameRun.Question != null);
        // Counts how often the download is allowed to begin. Before the connection is set to the
        // carrier this happens at once and without a question; afterwards the count stays at 1
        // until the player confirms.
        var agreed = 0;
        var download = new VersionData { mAllDownloadBytes = bytes, mDownloadFilesCount = 2 };
        download.callback += () => agreed++;
        GameRoot.Instance!.OnVersionFinished(VersionStatus.PrepareDownload, download);
        // 5242880 bytes are exactly 5 MB (5 * 1024 * 1024) and still get the first text. One byte
        // more gets the other, and so does a size of 0. Both larger sizes read "5.00 MB" in the
        // question, since it rounds to two decimals.
        Assert.Equal((1, Language.GetValue(text)), (agreed, GameRun.Bar.resume.Text));

        Device.Reachability = Reachability.Carrier;
        GameRoot.Instance.OnVersionFinished(VersionStatus.PrepareDownload, download);
        Assert.Equal(1, agreed);
        run.Until(() => GameRun.Message != null);
        Assert.Contains(bytes > 0 ? "5.00 MB" : "0.00 MB", GameRun.Message);
        run.Press("ConfirmBtn");
        run.Until(() => agreed == 2);
    }
}
