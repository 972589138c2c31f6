/*
 * Checks the two ways between the game and the phone's native side: calls out through UAndroid and
 * SDKManager, and messages back through NativeBridge.Send. Native notes each call as text, so a
 * test can compare exactly what went out. It has to be bound before UAndroid.Init, as the
 * constructor does.
 */
namespace Vyr.Tests;

public sealed class NativeBridgeTests : IDisposable
{
    private readonly World world = new();
    private readonly Native native = new();

    public NativeBridgeTests()
    {
        World.AddUrls();
        NativeBridge.Bind = _ => native;
        UAndroid.Init();
    }

    public void Dispose() => world.Dispose();

    private sealed class Native : INativeClass
    {
        public List<string> Calls { get; } = [];

        public object? Call(string method, params object?[] arguments)
        {
            Calls.Add($"{method}({string.Join(", ", arguments)})");
            // Other methods answer null, as a native call without a result does.
            return method == "hasObb" ? true : null;
        }
    }

    [Fact]
    public void OffAndroidEveryAnswerIsEmpty()
    {
        Assert.True(UAndroid.HasObb() && UAndroid.HasObb(5));
        Assert.Equal(["hasObb()", "hasObb(5)"], native.Calls);
        // From here on nothing may reach the native class; each method gives the empty value of
        // its type instead.
        Device.System = DeviceSystem.Linux;
        native.Calls.Clear();
        UAndroid.CallObbDownload();
        UAndroid.UnzipObbFile("x");
        UAndroid.DebugTest();
        Assert.False(UAndroid.HasObb());
        Assert.Equal("", UAndroid.GetObbName());
        Assert.Equal(0, UAndroid.GetObbUnzipProgress());
        Assert.Equal(0L, UAndroid.GetObbLastModified());
        // The second call runs only if the first gave null, so one check covers both.
        Assert.Null(UAndroid.LoadStreamingAsset("x") ?? UAndroid.LoadObbAsset("x"));
        Assert.Null(UAndroid.GetMetaData("x"));
        Assert.Empty(native.Calls);
    }

    [Fact]
    public void AnswersGoToWhoeverAskedLast()
    {
        _ = GameRoot.Instance; // brings the bridge up
        SDKManager.Init();
        Assert.Single(Scene.Objects, o => o.Name == "SDKReciver");
        List<string> heard = [];
        using var scripts = new ScriptState();
        scripts.Run("function Heard(json) Last = json end", "test");
        SDKManager.CallJavaOrOCBridge("StartLogin", "", json => heard.Add("first " + json));
        SDKManager.CallJavaOrOCBridge("StartLogin", "", json => heard.Add("second " + json));
        // Delegates and script functions are kept apart: the second delegate has replaced the
        // first, while the script's function is added beside it.
        SDKManager.CallJavaOrOCBridge("StartLogin", "", scripts.FindFunction("Heard"));
        // A call without a listener leaves the earlier ones in place.
        SDKManager.CallJavaOrOCBridge("StartLogin", "again");
        NativeBridge.Send("SDKReciver", "onLoginFinish", "1");
        NativeBridge.Send("SDKReciver", "onPayFinish", "2");
        Assert.Equal(["second 1"], heard);
        Assert.Equal("1", scripts.Find<string>("Last"));

        // An explicit null removes the delegate, but the script still hears the next answer. The
        // cast chooses the overload.
        SDKManager.CallJavaOrOCBridge("StartLogin", "", (Action<string>?)null);
        NativeBridge.Send("SDKReciver", "onLoginFinish", "3");
        Assert.Equal((1, "3"), (heard.Count, scripts.Find<string>("Last")));
        // Next to last, because the call with the null listener came after it.
        Assert.Equal("CallJavaBridgeFun(StartLogin, again)", native.Calls[^2]);

        SDKManager.Destroy();
        Assert.Null(Scene.Find("SDKReciver"));
    }
}
