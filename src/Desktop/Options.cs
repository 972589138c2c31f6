namespace Vyr.Desktop;

/// <summary>What the command line asks for.</summary>
internal sealed record Options
{
    public const string Usage = """
        ./play [--size 1334x750] [--full-screen] [--data FOLDER]

        F11 changes between window and full screen.
        --data keeps sign-in, settings and content in another folder: for a second player on this machine.

        For developers:
        ./play update      what has changed in content/ comes as an update, as players get it
        --dev              GM menu (GD), console (the key above Tab), overlay, time-scale keys (- = 0 9) and the full log
        --pack FOLDER      the packer's folder, out/pack if nothing is said
        --own-servers      for two versions of the game side by side: shares no servers with other games, nor accounts; without --data
                           in a data folder for such games
        --without WHAT     what the phone lacks, to see how the client takes it: storage (refused once), storage-for-good
                           (until it is granted in the settings), expansion, space, network; may be given several times
        --script FILE      plays the steps in the file (tests/Playthroughs/README.md); ends with 0, or with 3 and the reason
        --frames N         ends after N frames of 1/60 s
        --picture FILE     saves the last of them; {0} in the name saves all that --every N asks for
        --every N          one picture for every N frames
        """;

    private string? chosenData;

    public int Width { get; private init; } = 1334;
    public int Height { get; private init; } = 750;
    public bool HasSize { get; private init; }
    public bool IsFullScreen { get; private init; }
    public string Data => chosenData ?? (HasOwnServers ? DefaultData + "-own-servers" : DefaultData);
    public string Pack { get; private init; } = "out/pack";
    public bool IsDevelopment { get; private init; }
    public bool HasOwnServers { get; private init; }
    public HashSet<Lack> Without { get; } = [];
    public string? Script { get; private init; }
    public int Frames { get; private init; }
    public int Every { get; private init; }
    public string? Picture { get; private init; }

    /// <summary>The folder of the account database. All games on a machine share it, whichever of them hosts the servers.</summary>
    public string Accounts => HasOwnServers ? Data : DefaultData;

    /// <summary>Also when the player names that folder himself, by a link or with a slash at its end.</summary>
    public bool HasDefaultData => RealPath(Data) == RealPath(DefaultData);

    /// <summary>Shares the accounts with the default data folder.</summary>
    public bool IsSecondPlayer => !HasOwnServers && !HasDefaultData;

    /// <summary>A script that has the servers to itself also owns their time, so that a slow frame costs it nothing.</summary>
    public bool StepsRooms => Script != null && HasOwnServers;

    /// <summary>Such a script also meets the same bots and the same dice in every run. Null in any other game.</summary>
    public int? Seed => StepsRooms ? 1 : null;

    private static string DefaultData
    {
        get
        {
            var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
            return Path.Combine(home == "" ? AppContext.BaseDirectory : home, "Vyr");
        }
    }

    public static Options Parse(string[] args)
    {
        var options = new Options();
        for (var i = 0; i < args.Length; i++)
        {
            string Next() => ++i < args.Length ? args[i] : throw new ArgumentException($"{args[i - 1]} needs a value");
            options = args[i] switch
            {
                "--size" => Next().Split('x') is [var width, var height]
                    ? options with { Width = int.Parse(width), Height = int.Parse(height), HasSize = true }
                    : throw new ArgumentException("--size needs two numbers, as in 1334x750"),
                "--full-screen" => options with { IsFullScreen = true },
                "--data" => options with { chosenData = Path.GetFullPath(Next()) },
                "--pack" => options with { Pack = Next() },
                "--dev" => options with { IsDevelopment = true },
                "--own-servers" => options with { HasOwnServers = true },
                "--without" => options.Lacking(Next()),
                "--script" => options with { Script = Next() },
                "--frames" => options with { Frames = int.Parse(Next()) },
                "--every" => options with { Every = int.Parse(Next()) },
                "--picture" => options with { Picture = Next() },
                var unknown => throw new ArgumentException($"unknown option '{unknown}'"),
            };
        }
        return options;
    }

    private static string RealPath(string path)
    {
        path = Path.TrimEndingDirectorySeparator(path);
        if (Path.GetDirectoryName(path) is not { } parent)
            return path;
        path = Path.Combine(RealPath(parent), Path.GetFileName(path));
        // The link may lead through others.
        return Directory.Exists(path) && Directory.ResolveLinkTarget(path, returnFinalTarget: true) is { } target
            ? RealPath(target.FullName)
            : path;
    }

    private Options Lacking(string what)
    {
        if (!Enum.TryParse<Lack>(what.Replace("-", ""), ignoreCase: true, out var lack))
            throw new ArgumentException($"a phone can't lack '{what}'");
        Without.Add(lack);
        return this;
    }
}
