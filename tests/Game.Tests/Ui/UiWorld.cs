namespace Vyr.Tests;

/// <summary>An empty world whose pages and texts come straight from the content folder, with the panel that popups lie on.</summary>
public sealed class UiWorld : IDisposable
{
    private readonly World world = new();

    public UiWorld()
    {
        SourceTree.ExpectMissingArt();
        EngineLog.Written += Hear;
        Assets.LoadMissing = path => Load(path) != null;
        Asset.Source = Find;
        foreach (var name in (string[])["LoadPanel", "ui_PopupBoolDialog", "TipMessagePanel"])
            Load("Builtin/" + name);
        var builtInTexts = File.ReadAllText(SourceTree.Content + "/Builtin/language_1.csv").ReplaceLineEndings("\r\n");
        Assets.Add("language_1", new TextAsset("language_1", builtInTexts));
        World.AddUrls();
        Language.LoadLanguageBeforeAB();
        _ = GameRoot.Instance;
        Lines.Clear();
    }

    /// <summary>Warnings and errors. Pictures are made by the packer, so there are none here.</summary>
    public List<string> Lines { get; } = [];

    public static void LoadTables()
    {
        ConfigDataManager.instance.Clear();
        for (var load = ConfigDataManager.instance.Init(); load.MoveNext();)
        {
        }
    }

    private static object? Find(string path, Type type)
    {
        if (type == typeof(Template))
            return Load(path);
        var table = $"{SourceTree.Content}/{path}.csv";
        return type == typeof(TextAsset) && File.Exists(table)
            ? new TextAsset(path, File.ReadAllText(table).ReplaceLineEndings("\r\n"))
            : Assets.TryFind(type, path);
    }

    private static Template? Load(string path)
    {
        var name = path.Replace("Builtin/", "");
        if (Assets.TryFind<Template>(name) is { } known)
            return known;
        var file = $"{SourceTree.Content}/{path}.template";
        if (!File.Exists(file))
            return null;
        var template = new Template(name, File.ReadAllText(file));
        Assets.Add(name, template);
        return template;
    }

    public static void Run(double seconds)
    {
        for (; seconds > 0.0001; seconds -= 0.05)
            Host.Frame(0.05);
    }

    public static string? Text(SceneObject? page, string label) => page?.Find(label)?.Get<Label>()?.Text;

    public static void Press(SceneObject? page, string button) => page!.Find(button)!.Send("OnClick");

    private void Hear(LogKind kind, string text)
    {
        if (kind != LogKind.Info && !SourceTree.IsMissingArt(text))
            Lines.Add(text);
    }

    public void Dispose()
    {
        EngineLog.Written -= Hear;
        world.Dispose();
    }
}
