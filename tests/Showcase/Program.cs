using Showcase;

Options options;
try
{
    options = Options.Parse(args);
}
catch (Exception error) when (error is ArgumentException or FormatException)
{
    Console.Error.WriteLine($"{error.Message}\n\n{Options.Usage}");
    return 2;
}

var scenes = SceneList.All();
if (options.List)
{
    foreach (var (name, scene) in scenes)
        Console.WriteLine($"{name,-20}{scene.About}");
    return 0;
}
if (options.Scene != null && !options.Benchmark && !scenes.ContainsKey(options.Scene))
{
    Console.Error.WriteLine($"There is no scene '{options.Scene}'. These are there: {string.Join(", ", scenes.Keys)}");
    return 2;
}

if (!GameWindow.Open(
    new() { Title = "Vyr showcase", Width = options.Width, Height = options.Height, VSync = options is { Frames: 0, Benchmark: false } }))
    return 1;
foreach (var folder in (string[])["src/Engine", "content"])
{
    if (Directory.Exists(folder))
        BuiltInShaders.Watch(folder);
}
if (options.Benchmark)
{
    var exitCode = BenchmarkList.Print(options);
    GameWindow.Close();
    return exitCode;
}
if (options.AsPlayed)
    GameSettings.ChooseSuitable();
Stage.Open(options.Scene, options.Content);
if (options.Frames > 0)
{
    for (var frame = 1; frame <= options.Frames && !Host.WantsToQuit; frame++)
    {
        // A screenshot needs only its last few frames drawn: shadows and bloom build on earlier frames.
        GameWindow.IsDrawing = options.Picture == null || frame > options.Frames - 4;
        if (frame == options.Frames && options.Picture != null)
            GameWindow.Screenshot(options.Picture);
        Host.Frame(1 / 60.0);
    }
}
else
{
    GameWindow.Run();
    while (Stage.Next is { } next)
    {
        Stage.Open(next == "" ? null : next, options.Content);
        GameWindow.Run();
    }
}
GameWindow.Close();
return 0;
