namespace Showcase.Benchmarks;

/// <summary>
/// What drawing costs in the fight that opens a battle in each place. The fights are the same in every run, so two builds draw the same
/// frames; some of them are saved for a comparison by eye.
/// </summary>
public sealed class DrawnFight : IBenchmark
{
    private const string PictureFolder = "out/drawn-fight";
    private const int DrawnFrames = 120, FramesPerDrawn = 4, DrawnPerPicture = 20;

    private static readonly (string Place, int MapId, string Way)[] Fights =
    [
        ("Old Harbour", 801011, "walk -19 0\nwalk -9 0"),
        ("Lantern Hill", 801014, "walk -25 -5\nwalk -19 -5\nwalk -19 -1\nwalk -15.5 1\nwalk -14 4.6\nwalk -9.5 4.8"),
        ("Breakers' Beach", 801051, "walk -18 1\nwalk -12 1"),
    ];

    public IEnumerable<string> Run() => Fights.SelectMany(fight => Draw(fight.Place, fight.MapId, fight.Way));

    private static IEnumerable<string> Draw(string place, int mapId, string way)
    {
        yield return place;
        Host.Stop();
        GameWindow.IsDrawing = false;
        Input.Device = null; // or the window would take the pointer and the focus from the scripted hands
        Directory.CreateDirectory(PictureFolder);
        using var game = new WholeGame { FrameSeconds = 1 / 60.0 };
        GameSettings.ChooseSuitable();
        game.LogIn();
        game.StartBattle(mapId);
        game.Play($"{way}\nwait enemy\naim enemy\nhold MouseLeft");

        var parts = Enum.GetValues<DrawPart>();
        var costs = new DrawCost[parts.Length];
        for (var drawn = -1; drawn < DrawnFrames; drawn++)
        {
            for (var i = 1; i < FramesPerDrawn; i++)
                game.Frame();
            GameWindow.IsDrawing = true;
            if (drawn % DrawnPerPicture == 0)
            {
                GameWindow.Screenshot($"{PictureFolder}/{mapId}-{drawn:000}.png");
                game.Frame();
            }
            DrawProfiler.IsOn = true;
            game.Frame();
            foreach (var part in parts)
                Add(ref costs[(int)part], DrawProfiler.Of(part));
            DrawProfiler.IsOn = false;
            GameWindow.IsDrawing = false;
            if (drawn < 0)
                Array.Clear(costs); // The first one makes what the others reuse.
        }
        GameWindow.IsDrawing = true;

        foreach (var part in parts)
            yield return Line(part.ToString(), costs[(int)part]);
        var sum = new DrawCost();
        foreach (var cost in costs)
            Add(ref sum, cost);
        yield return Line("together", sum);
    }

    private static void Add(ref DrawCost sum, DrawCost cost)
    {
        sum.Milliseconds += cost.Milliseconds;
        sum.CpuMilliseconds += cost.CpuMilliseconds;
        sum.Calls += cost.Calls;
        sum.Triangles += cost.Triangles;
        sum.Fragments += cost.Fragments;
    }

    private static string Line(string name, DrawCost cost) =>
        $"{name,-15}{cost.Milliseconds / DrawnFrames,6:0.0} ms, work{cost.CpuMilliseconds / DrawnFrames,6:0.0} ms"
        + $"{cost.Calls / DrawnFrames,6} calls{cost.Triangles / DrawnFrames,9} triangles{cost.Fragments / DrawnFrames,10} pixels";
}
