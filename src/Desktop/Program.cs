using System.Diagnostics;
using System.Globalization;
using Vyr;
using Vyr.App;
using Vyr.Content;
using Vyr.Desktop;
using Vyr.DevTools;
using Vyr.Rendering;
using Vyr.Sdk;
using Vyr.Ui;

if (args is [PageWindow.Argument, var game])
    return PageWindow.Run(nint.Parse(game));

var watch = Stopwatch.StartNew();
Options options;
Playthrough? script;
try
{
    options = Options.Parse(args);
    script = options.Script is { } file ? Playthrough.Load(file) : null;
}
catch (Exception error) when (error is ArgumentException or FormatException or OverflowException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"{error.Message}\n\n{Options.Usage}");
    return 2;
}

if (!LuaLibrary.IsInstalled)
{
    Console.Error.WriteLine(LuaLibrary.MissingText);
    return 1;
}

Device.PersistentDataPath = options.Data;
using var hold = DataFolder.Open(options.Data, options.HasDefaultData);
if (hold == null)
    return 1;
using var log = LogFile.Open();
// A player's terminal shows only errors. Developers, scripts and programs that read the output get the whole log.
if (!options.IsDevelopment && options.Script == null && !Console.IsOutputRedirected)
{
    Console.WriteLine($"Vyr is starting. Its log is {Log.strLogFilePath}");
    EngineLog.ConsoleLevel = LogKind.Error;
}
Preferences.Open(Path.Combine(options.Data, "preferences.json"));

using var runner = script == null ? null : new PlaythroughRunner(script);
using var servers = new HomeServers(options);
var window = new WindowOptions
{
    Title = "Vyr",
    Width = options.Width,
    Height = options.Height,
    FitsDesktop = !options.HasSize && options.Frames == 0 && script == null,
    LeastWidth = 640,
    LeastHeight = 480,
    IsFullScreen = options.IsFullScreen,
    VSync = options.Frames == 0 && script == null,
};
if (!GameWindow.Open(window))
    return 1;
GameWindow.WhenLost = () =>
{
    EngineLog.Error("The X server has ended, and the game with it");
    Preferences.Save();
    servers.Dispose();
};
EngineLog.Info(string.Create(CultureInfo.InvariantCulture, $"Window open {watch.Elapsed.TotalSeconds:0.000} s after the start"));

SoundOutput.Open();
Host.Start();
DeveloperTools.AreOn = options.IsDevelopment;
Campaign.FixedSeed = options.Seed;
_ = new Phone(options.Pack, options.Without);
Device.Secrets = new SystemSecrets(new SecretFile(() => Device.PersistentDataPath), options.HasDefaultData ? "" : options.Data + "/");
if (GameWindow.SystemNumber != 0)
    WebView.Browser = new PageBrowser();
FirstSettings.ChooseGuest(options.IsSecondPlayer);
OutsideKits.Crashes = new CrashNotes();
FirstSettings.Apply(isScripted: script != null);
ContentPack.OpenBuiltIn(options.Pack);
GameWindow.ShowSplash(Assets.TryFind<Texture>("Loading"));
Housekeeping.Attach();
DesktopControls.Attach();
var opening = new Opening(servers);
opening.Begin();
var exitCode = 0;
if (runner != null)
    exitCode = new ScriptedWindow(runner, options.StepsRooms ? servers.Own : null).Run();
else if (options.Frames > 0)
    Pictures.Run(options);
else
{
    using var signals = new ClosingSignals();
    GameWindow.Run();
}

Preferences.Save();
Host.Stop();
GameWindow.Close();
return exitCode == 0 && opening.HasFailed ? 1 : exitCode;
