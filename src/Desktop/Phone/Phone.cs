using System.ComponentModel;
using System.Diagnostics;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Content;
using Vyr.Sdk;

namespace Vyr.Desktop;

/// <summary>What a developer can take away from the phone, to see what the client makes of it.</summary>
internal enum Lack
{
    /// <summary>Refused when first asked.</summary>
    Storage,

    /// <summary>Refused until the player grants it in the phone's settings.</summary>
    StorageForGood,

    /// <summary>The file with the content is not there.</summary>
    Expansion,

    /// <summary>The content can't be unpacked.</summary>
    Space,

    Network,
}

/// <summary>
/// The Android phone that the client believes it runs on: its facts are this machine's, its native classes live here, and answers come
/// one frame later, as from another program.
/// </summary>
internal sealed class Phone
{
    private readonly Queue<(string Method, string Json)> answers = [];
    private readonly HashSet<Lack> without;

    public Phone(string pack, IEnumerable<Lack> without)
    {
        this.without = [.. without];
        Pack = Path.GetFullPath(pack);
        Expansion = new(Path.Combine(Pack, PackLayout.Expansion), this);
        Device.System = DeviceSystem.Android;
        Device.StreamingAssetsPath = Pack;
        Device.Hardware = Machine.Hardware;
        Device.Reachability = Lacks(Lack.Network) ? Reachability.None : Reachability.Local;
        Device.Browser = OpenBrowser;
        NativeBridge.Bind = name => name switch
        {
            "qelv.dravlen.com.uandroidlib.AndroidPluginTools" => new PluginTools(this),
            "qelv.dravlen.com.uandroidlib.SdkJavaBridge" => new SdkBridge(this),
            _ => null,
        };
        Host.Attach(FramePhase.Input, Deliver);
    }

    /// <summary>The folder that came with the program.</summary>
    public string Pack { get; }

    public ExpansionFile Expansion { get; }

    public bool Lacks(Lack what) => without.Contains(what);

    /// <summary>As when the player accepts a second request, or grants it in the phone's settings.</summary>
    public void Grant(Lack what) => without.Remove(what);

    public void Answer(string method, JObject json) => answers.Enqueue((method, json.ToString(Newtonsoft.Json.Formatting.None)));

    private static bool OpenBrowser(string address)
    {
        try
        {
            Process.Start(new ProcessStartInfo(address) { UseShellExecute = true })?.Dispose();
            return true;
        }
        catch (Win32Exception error)
        {
            EngineLog.Warn($"No browser opens {address}: {error.Message}");
            return false;
        }
    }

    private void Deliver()
    {
        for (var left = answers.Count; left > 0; left--)
        {
            var (method, json) = answers.Dequeue();
            NativeBridge.Send("SDKReciver", method, json);
        }
    }
}
