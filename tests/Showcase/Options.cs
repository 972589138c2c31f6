namespace Showcase;

/// <summary>What the command line asks for.</summary>
internal sealed record Options(string? Scene, int Frames, string? Picture, int Width, int Height, string Content, bool List, bool Benchmark,
    bool AsPlayed = false)
{
    public const string Usage = """
        showcase [SCENE] [--frames N] [--picture FILE.png] [--size 1280x720] [--content FOLDER] [--list] [--benchmark] [--as-played]

        Without a scene the window shows the list. With --frames the program ends after N frames of 1/60 s;
        with --picture it saves the last of them. --benchmark measures instead, with a scene's or benchmark's name only that one.
        The soak tests run only by name, and --count N changes their size: ManyBattles, DamagedMessages, DamagedRequests, CutLinks,
        LossyUdp. They exit with 1 when they find a fault.
        --as-played shows what this machine gives a new player, not the best that it can.
        """;

    public int? Count { get; init; }

    public static Options Parse(string[] args)
    {
        var options = new Options(null, 0, null, 1334, 750, "out/pack", false, false);
        for (var i = 0; i < args.Length; i++)
        {
            string Next() => ++i < args.Length ? args[i] : throw new ArgumentException($"{args[i - 1]} needs a value");
            options = args[i] switch
            {
                "--frames" => options with { Frames = int.Parse(Next()) },
                "--count" => options with { Count = int.Parse(Next()) },
                "--picture" => options with { Picture = Next() },
                "--content" => options with { Content = Next() },
                "--benchmark" => options with { Benchmark = true, Width = 1280, Height = 720 },
                "--as-played" => options with { AsPlayed = true },
                "--list" => options with { List = true },
                "--size" when Next().Split('x') is [var w, var h] => options with { Width = int.Parse(w), Height = int.Parse(h) },
                var name when !name.StartsWith('-') => options with { Scene = name },
                var unknown => throw new ArgumentException($"nobody knows '{unknown}'"),
            };
        }
        if (options.Picture != null && options.Frames == 0)
            options = options with { Frames = 60 };
        return options;
    }
}
