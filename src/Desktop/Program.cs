using System.Diagnostics;
using System.Globalization;
using Vyr;
using Vyr.Desktop;
using Vyr.Servers;

var watch = Stopwatch.StartNew();
Options options;
try
{
    options = Options.Parse(args);
}
catch (Exception error) when (error is ArgumentException or FormatException or OverflowException)
{
    Console.Error.WriteLine($"{error.Message}\n\n{Options.Usage}");
    return 2;
}

Device.PersistentDataPath = options.Data;
try
{
    Directory.CreateDirectory(options.Data);
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"The game can't keep its data in '{options.Data}': {error.Message}");
    return 1;
}
using var log = new LogFile();
Preferences.Open(Path.Combine(options.Data, "preferences.json"));

// The servers get ready while the window opens.
var servers = Task.Run(() => options.Without.Contains(Lack.Network) ? null : StartServers(options));
if (!GameWindow.Open(new() { Title = "Vyr", Width = options.Width, Height = options.Height, IsFullScreen = options.IsFullScreen, WaitsForScreen = options.Frames == 0 }))
    return 1;
EngineLog.Info(string.Create(CultureInfo.InvariantCulture, $"Window open {watch.Elapsed.TotalSeconds:0.000} s after the start"));

Host.Start();
_ = new Phone(options.Pack, options.Without);
OutsideKits.Crashes = new CrashNotes();
FirstSettings.Apply();
ContentPack.OpenBuiltIn(options.Pack);
Housekeeping.Attach();
// The client asks them in its first second. Nobody else's servers know the free ports.
if (servers.Result is { } own && options.HasOwnServers && Platform.GetURL() is { } urls)
{
    urls.defaultURL = own.AccountUrl;
    // The last run's servers had other ports.
    Preferences.Delete("serverSelectUrl");
}
if (Assets.TryFind<Template>("Scenes/Start") != null) Scene.Load("Start");
else SystemNotice.ShowMissingContent();
if (options.Frames > 0) Pictures.Run(options);
else GameWindow.Run();

Preferences.Save();
Host.Stop();
GameWindow.Close();
(await servers)?.Dispose();
return 0;

static LocalServers? StartServers(Options options)
{
    try
    {
        var common = new ServerOptions { PackFolder = options.Pack, AccountFile = Path.Combine(options.Data, "accounts.db"), MakesRoles = false, Log = EngineLog.Info };
        return LocalServers.Start(options.HasOwnServers ? common with { LobbyPort = 0, ContentPort = 0 } : common);
    }
    catch (IOException error)
    {
        // Somebody plays on this machine already; their servers do for two.
        EngineLog.Warn($"No servers of our own: {error.Message}");
        return null;
    }
    catch (Exception error)
    {
        // The client tells the player that nobody answers.
        EngineLog.Exception(error, "The servers don't start");
        return null;
    }
}
