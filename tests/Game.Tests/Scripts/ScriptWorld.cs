using System.Text;

namespace Vyr.Tests;

/// <summary>A device with a script folder of its own. The four start scripts are empty until a test writes them.</summary>
public sealed class ScriptWorld : IDisposable
{
    private readonly World world = new();
    private readonly string root = Directory.CreateTempSubdirectory("vyr-scripts").FullName;

    public ScriptWorld()
    {
        Device.PersistentDataPath = root;
        Platform.Clear();
        Assets.Add("Urls",
            new TextAsset("Urls",
            """{"downloadPersistentUrls": {"Android": "$(PersistentDataPath)/"}, "downloadUrls": {"Android": "$(PersistentDataPath)/"}}"""));
        EngineLog.Written += Hear;
        foreach (var file in (string[])["misc/functions", "misc/engine", "System/Global", "Main"])
            Write(file, "");
    }

    /// <summary>What the engine's log says, scripts' prints included.</summary>
    public List<string> Log { get; } = [];

    public static ScriptState Scripts => LuaClient.GetMainState()!;

    public ScriptWorld Write(string name, string source)
    {
        Install(name, source);
        return this;
    }

    public LuaClient Start(string main = "")
    {
        if (main != "")
            Write("Main", main);
        return new SceneObject("Lua Related").Add<LuaClient>();
    }

    /// <summary>The game's own scripts, as they run in the lobby.</summary>
    /// <param name="broken">One with a typing error.</param>
    public static void StartContent(string broken = "")
    {
        var folder = Path.Combine(SourceTree.Content, "Lua");
        foreach (var file in Directory.EnumerateFiles(folder, "*.lua", SearchOption.AllDirectories))
            Install(Path.GetRelativePath(folder, file)[..^4], File.ReadAllText(file));
        if (broken != "")
            Install(broken, "local page = = 1");
        new SceneObject("Lua Related", GameRoot.Instance!.Object).Add<LuaClient>();
        Util.LoadLuaFiles("PRE_LOAD_LUA_NAMES_AND_DIRECTORYS");
        Util.LoadLuaFiles("LOAD_LUA_NAMES_AND_DIRECTORYS");
    }

    private static void Install(string name, string source)
    {
        var file = $"{Util.LuaDir()}{name}.lua";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, XXTEA.EncryptAsset(Encoding.UTF8.GetBytes(source), AppConst.ENCRYPTKEY));
    }

    public void Run(string source) => Scripts.Run(source, "test");

    private void Hear(LogKind kind, string text) => Log.Add(text);

    public void Dispose()
    {
        EngineLog.Written -= Hear;
        world.Dispose();
        Directory.Delete(root, true);
    }
}
