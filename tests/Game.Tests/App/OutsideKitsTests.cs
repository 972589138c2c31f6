/*
 * Checks how the game deals with services outside it: voice chat, platform accounts, sharing and
 * translation. The voice tests use an engine that records calls and reports results only when told
 * to. The account tests run the whole client against local servers, and the translation test
 * queues the answers to its web requests. The kits are static in OutsideKits, so they are set
 * before the code that needs them runs and cleared afterwards.
 */
namespace Vyr.Tests;

public sealed class VoiceChatTests : IDisposable
{
    private readonly World world = new();
    private readonly Engine engine = new();
    private readonly VoiceChatStart voice;
    private readonly List<bool> answers = [];

    public VoiceChatTests()
    {
        World.AddUrls();
        // Set before the component is created and activated.
        OutsideKits.Voice = engine;
        voice = new SceneObject("Voice").Add<VoiceChatStart>();
        voice.Activate();
    }

    public void Dispose()
    {
        voice.Destroy();
        OutsideKits.Voice = null;
        BattleDataMgr.battleRoomData = null;
        world.Dispose();
    }

    /// <summary>
    /// Joining and leaving never finish by themselves: a test calls Joined or HasQuit when the
    /// answer should come. Both always name room 7, whichever was asked for, and throw if nobody
    /// has subscribed.
    /// </summary>
    internal sealed class Engine : IVoiceEngine
    {
        public event Action<int, string, int>? JoinRoomComplete, QuitRoomComplete;
        /// <summary>
        /// This event is never raised, so its handlers aren't kept.
        /// </summary>
        public event Action<int[], int>? MemberVoice { add { } remove { } }

        public List<string> Calls { get; } = [];
        public List<string> Setup { get; } = [];
        /// <summary>
        /// Starts at 0; a test sets another value to make leaving fail.
        /// </summary>
        public int QuitResult { get; set; }

        public void Joined(int code) => JoinRoomComplete!(code, "7", 1);
        public void HasQuit(int code) => QuitRoomComplete!(code, "7", 1);
        public void SetAppInfo(string id, string key, string player) => Setup.AddRange([id, key]);
        public void SetServer(string url) => Setup.Add(url);
        public void Init() { }
        public void SetMode(int mode) { }
        public void JoinTeamRoom(string room, int milliseconds) => Calls.Add("join " + room);

        public int QuitRoom(string room, int milliseconds)
        {
            Calls.Add("quit " + room);
            return QuitResult;
        }

        public void OpenSpeaker() => Calls.Add("speaker on");
        public void CloseSpeaker() => Calls.Add("speaker off");
        public void OpenMic() => Calls.Add("mic on");
        public void CloseMic() => Calls.Add("mic off");
        public void SetSpeakerVolume(int volume) => Calls.Add("volume " + volume);
        public void Poll() { }
        public void Pause() { }
        public void Resume() { }
    }

    [Fact]
    public void TheSpeakerLeadsIntoTheRoom()
    {
        // Outside a room, microphone and volume cause no call to the engine.
        voice.OnOpenMic(true); // too early
        voice.SetSpeakerVolume(1);
        voice.OnOpenSpeaker(true, 7, answers.Add);
        engine.Joined((int)JoinResult.ServerError);
        // The failed attempt answered false and left no room behind, so this joins again. Only the
        // engine's success turns the speaker on and answers true.
        voice.OnOpenSpeaker(true, 7, answers.Add);
        engine.Joined((int)JoinResult.Joined);
        voice.OnOpenMic(true);
        // The engine takes whole percents and the rest is cut off: 99.9 becomes 99.
        voice.SetSpeakerVolume(0.999f);
        voice.OnOpenSpeaker(false, 7, answers.Add);
        // With the speaker off, the volume isn't passed on.
        voice.SetSpeakerVolume(1);
        // The room is still joined, so the speaker comes on without another join.
        voice.OnOpenSpeaker(true, 7, answers.Add);
        Assert.Equal(["join 7", "join 7", "speaker on", "mic on", "volume 99", "speaker off", "speaker on"], engine.Calls);
        // Four calls passed the callback, but only three answers come.
        Assert.Equal([false, true, true], answers);

        // Once the room is left, the speaker has to join again, this time room 8.
        engine.HasQuit(IVoiceEngine.QuitComplete);
        voice.OnOpenSpeaker(true, 8, answers.Add);
        Assert.Equal("join 8", engine.Calls[^1]);
    }

    [Fact]
    public void TheEngineIsSetUpFromTheBuiltInSettings()
    {
        voice.OnJoinVoiceRoom(7);
        // The exact order shows that the app's id and key are given before the server. The player
        // is not recorded.
        Assert.Equal(["4052931786", "7b41c09e2f6a83d5e0b9471ac6f2385e", "udp://127.0.0.1:10013"], engine.Setup);
    }

    [Fact]
    public void LeavingABattleLeavesTheRoomUnlessItWasALesson()
    {
        voice.OnOpenSpeaker(true, 7, null);
        engine.Joined((int)JoinResult.Joined);
        engine.Calls.Clear();
        // Leaving a scene that isn't a battle keeps the room.
        voice.HandleSceneExit(new SceneObject("Lobby").Add<MainScene>());
        var battle = new SceneObject("Battle").Add<BattleScene>();
        // This fight type marks a lesson, after which the room is kept too.
        BattleDataMgr.battleRoomData = new() { FightType = 4 };
        voice.HandleSceneExit(battle);
        Assert.Empty(engine.Calls);

        BattleDataMgr.battleRoomData = new();
        // The engine refuses each time, so leaving must be tried again, yet come to an end:
        // between 2 and 10 attempts are accepted.
        engine.QuitResult = IVoiceEngine.InvalidParameter; // for ever
        voice.HandleSceneExit(battle);
        Assert.InRange(engine.Calls.Count(call => call == "quit 7"), 2, 10);
    }
}

public sealed class AccountBindingTests(GameInstall game) : IClassFixture<GameInstall>
{
    [Fact]
    public void AnAccountIsBoundAndSetFree()
    {
        using var run = new GameRun(game);
        run.Until(() => GameRun.IsAtLogin);
        Assert.Equal(0, BindingCtr.instance.isBinding); // not bound yet
        var isThere = false;
        // The account must exist on the server and also in the local login record, with
        // "lastLogin" naming that record, before it can be bound.
        NetController.SendHttpRequest(Opcode.MSG_SIGN_UP, _ => isThere = true, "binder", "secret1");
        run.Until(() => isThere);
        LoginRecordStore.Write("Dravlen", "binder", "secret1");
        Preferences.Set("lastLogin", "Dravlen");

        var binding = BindingCtr.instance;
        // Platform and request id are stored as one text, "Facebook,12".
        binding.OnCsBindingOrUnBinding(12, "Facebook");
        run.Until(() => binding.isBinding == 1);
        Assert.Equal("Facebook,12", Preferences.GetText("platFormReqId"));

        // The server can't verify this platform, so it refuses.
        Preferences.Set("platFormReqId", "Pigeon,12");
        // Without arguments the call works from the stored text. A refusal leaves that text as it
        // was.
        binding.OnCsBindingOrUnBinding();
        run.Until(() => GameRun.Message != null);
        Assert.Equal("Pigeon,12", Preferences.GetText("platFormReqId"));

        Preferences.Set("platFormReqId", "Facebook,12");
        // The account is bound by now, so the same call sets it free and removes the stored text.
        binding.OnCsBindingOrUnBinding();
        run.Until(() => binding.isBinding == 0);
        Assert.False(Preferences.Has("platFormReqId"));
        Assert.Empty(run.Errors);
    }

    private sealed class Sharing : IShareKit
    {
        public ShareHandler? Authorized { get; set; }
        public ShareHandler? Shared { get; set; }
        public ShareHandler? UserRead { get; set; }
        public ShareHandler? FriendsRead { get; set; }
        public ShareHandler? Followed { get; set; }
        public ShareContent? Sent { get; private set; }

        /// <summary>
        /// Answers within the call itself, so the stored id can be checked without running a frame.
        /// </summary>
        public void Authorize(SharePlatform platform) => Authorized!(5, ShareState.Success, platform, null);
        public void ReadUser(SharePlatform platform) { }
        public void Share(SharePlatform platform, ShareContent content) => Sent = content;
        public void ShowPlatforms(ShareContent content, int x, int y) { }
    }

    [Fact]
    public void APlatformLetsThePlayerInAtTheLogin()
    {
        var kit = new Sharing();
        OutsideKits.Sharing = kit;
        try
        {
            using var run = new GameRun(game);
            run.Until(() => GameRun.IsAtLogin);
            ShareInterfaceAndCallback.instance!.FacebookAuthorize("", "");
            Assert.Equal("Facebook,5", Preferences.GetText("platFormReqId"));
            // Here the name is spelled with a capital B, unlike in the stored request id; the two
            // texts must not be mixed up.
            run.Until(() => Preferences.GetText("lastLogin") == "FaceBook");

            // A mail needs three lines: recipient, title and text. With two, nothing is sent.
            ShareInterfaceAndCallback.instance!.SendEmail("", "a@b.c\nonly a title");
            Assert.Null(kit.Sent);
            ShareInterfaceAndCallback.instance!.SendEmail("", "a@b.c\ntitle\ntext");
            Assert.Equal("text", kit.Sent!.Text);
            Assert.Equal("title", kit.Sent.Title);
            Assert.Equal("a@b.c", kit.Sent.Recipients![0]);
        }
        finally
        {
            OutsideKits.Sharing = null;
        }
    }
}

public sealed class TranslationTests
{
    [Fact]
    public void TheServicesWordsOrItsFailureReachTheScript()
    {
        using var world = new World();
        using var carrier = new Carrier();
        using var scripts = new ScriptState();
        scripts.Run("function Heard(text, reason) Text, Reason = text, reason end", "test");
        World.AddUrls();
        Platform.GetKitSettings().translator = "http://127.0.0.1:1";
        // The answers are used in this order, one for each request. The first body must reach the
        // script unparsed, brackets and all.
        carrier.Answers.Enqueue(() => new() { Content = new StringContent("[[\"Hafen\"]]") });
        carrier.Answers.Enqueue(() => new(System.Net.HttpStatusCode.TooManyRequests));

        GoogleTranslationModule.instance.Translate("harbour", "de", scripts.FindFunction("Heard"));
        Until(() => scripts.Find<string>("Text") == "[[\"Hafen\"]]");
        GoogleTranslationModule.instance.Translate("harbour", "", scripts.FindFunction("Heard"));
        // Text still holds the first answer, so it can only become empty through the second. A
        // failure gives an empty text and a reason with the status code.
        Until(() => scripts.Find<string>("Text") == "");
        Assert.Contains("429", scripts.Find<string>("Reason"));

        static void Until(Func<bool> reached)
        {
            for (var frame = 0; !reached(); frame++)
            {
                Assert.True(frame < 5000);
                Host.Frame(0.01);
                // The request needs real time to finish, which frames alone don't give it.
                Thread.Sleep(1);
            }
        }
    }
}
