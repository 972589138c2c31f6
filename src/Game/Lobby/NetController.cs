using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Vyr;

/// <summary>The connection with the lobby.</summary>
public sealed class NetController : Component
{
    public static NetController? Instance => GameRoot.Instance?.netController;

    /// <summary>Milliseconds that the last heartbeat took.</summary>
    public int DelayTime { get; private set; }

    public void SendMinPingFightServer() { }
    public void StopMinPingFightServer() { }

    /// <summary>Asks the account server, which needs no login.</summary>
    public static void SendHttpRequest(string opcode, Action<JObject?>? callBack, Action? timeOutCallBack, params object[] args)
    {
        var body = new JObject { ["func_name"] = opcode, ["params"] = new JArray(args) }.ToString(Formatting.None);
        var exchange = new SceneObject("Request " + opcode) { SurvivesSceneLoads = true }.Add<HttpExchange>();
        exchange.Transfer = new($"{Config.authUrl}?api={opcode}", Encoding.UTF8.GetBytes(body), [new("Content-Type", "application/bytes")]);
        (exchange.Answered, exchange.TimedOut) = (callBack, timeOutCallBack);
    }

    private sealed class HttpExchange : Component
    {
        private const float TimeOut = 20;
        private float waited;

        public WebTransfer Transfer = null!;
        public Action<JObject?>? Answered;
        public Action? TimedOut;

        protected override void EachFrame()
        {
            waited += Clock.RealFrameTime;
            if (!Transfer.IsDone && waited < TimeOut) return;
            SceneObject.Destroy(Object);
            if (!Transfer.IsDone)
            {
                Transfer.Dispose();
                TimedOut?.Invoke();
                return;
            }
            if (Transfer.Error != "") EngineLog.Error(Transfer.Error);
            Answered?.Invoke(Transfer.Error == "" ? Read(Transfer.Text) : new() { ["err_code"] = 10 });
        }

        private static JObject? Read(string text)
        {
            try
            {
                return JObject.Parse(text);
            }
            catch (JsonException error)
            {
                EngineLog.Error("The server's answer can't be read: " + error.Message);
                return null;
            }
        }
    }
}

/// <summary>Names of the lobby's commands.</summary>
public static class Opcode
{
    public const string MSG_GET_VERSIONS = "GetVersions";
}
