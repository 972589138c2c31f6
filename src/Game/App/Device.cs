using Vyr.Sdk;

namespace Vyr.App;

/// <summary>The operating systems a client can run on. The number is sent to the server.</summary>
public enum DeviceSystem
{
    Android = 11,
    IOS = 12,
    TvOS = 13,
    Windows = 14,
    MacOS = 15,
    Linux = 16,
}

/// <summary>How the device reaches the servers.</summary>
public enum Reachability
{
    None,
    /// <summary>A metered mobile connection.</summary>
    Carrier,
    Local,
}

[Flags]
public enum ScreenOrientation
{
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 4,
    LandscapeRight = 8,
    AnyLandscape = LandscapeLeft | LandscapeRight,
}

/// <summary>Memory in megabytes, frequency in megahertz.</summary>
public sealed record DeviceHardware(
    int GraphicsMemory, bool IsMultiThreaded, int ShaderLevel, int ProcessorFrequency, int ProcessorCount, int SystemMemory);

/// <summary>The device as the client sees it; the host program fills it in.</summary>
public static class Device
{
    public static DeviceSystem System { get; set; } = DeviceSystem.Android;

    public static string Identifier { get; set; } = "com.vyr.client";

    public static Reachability Reachability { get; set; } = Reachability.Local;

    /// <summary>The program's own folder.</summary>
    public static string DataPath { get; set; } = AppContext.BaseDirectory.TrimEnd('/', '\\');

    /// <summary>Writable storage that persists between runs.</summary>
    public static string PersistentDataPath { get; set; } = Path.Combine(Path.GetTempPath(), "vyr");

    /// <summary>Read-only files shipped with the program.</summary>
    public static string StreamingAssetsPath { get; set; } = Path.Combine(DataPath, "packaged");

    public static DeviceHardware Hardware { get; set; } = new(0, false, 30, 0, Environment.ProcessorCount, 0);

    /// <summary>The screen orientations that the game allows.</summary>
    public static ScreenOrientation Orientation { get; set; } = ScreenOrientation.Portrait | ScreenOrientation.AnyLandscape;

    /// <summary>Idle seconds until the screen sleeps; −1 for never.</summary>
    public static int SleepTimeout { get; set; }

    /// <summary>Stores the player's passwords.</summary>
    public static ISecretStore Secrets { get; set; } = new SecretFile(() => PersistentDataPath);

    /// <summary>Opens a URL in the system's browser. False when there is no browser.</summary>
    public static Func<string, bool> Browser { get; set; } = _ => true;

    /// <summary>URLs come from servers and scripts, so only http and https are opened.</summary>
    public static bool IsPage(string url) => Uri.TryCreate(url, UriKind.Absolute, out var page) && page.Scheme is "http" or "https";

    /// <summary>False for anything but a web page.</summary>
    public static bool OpenPage(string url)
    {
        if (IsPage(url))
            return Browser(new Uri(url).AbsoluteUri);
        EngineLog.Warn($"'{url}' is no web page");
        return false;
    }
}
