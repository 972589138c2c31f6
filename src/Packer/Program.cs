using System.Diagnostics;
using Packer;

const string Usage = """
    packer CONTENT OUT         makes the content pack from the content folder and the kits
    packer patch CONTENT OUT   the same, but offers what has changed as an update that an installed game downloads at
                               its next start: change a text or a picture, then try "./play update"
    packer slow CONTENT OUT    the same as the first, and names what took longest
    packer check CONTENT       lists every table cell that names a row, a text or a file which doesn't exist
    """;

var (command, content, folder) = args switch
{
    ["check", var from] => ("check", from, ""),
    ["patch" or "slow", var from, var to] => (args[0], from, to),
    [var from, var to] => ("pack", from, to),
    _ => ("", "", ""),
};
if (command == "")
{
    Console.Error.WriteLine(Usage);
    return 2;
}
Host.Start(); // Registers the engine's asset kinds.
var watch = Stopwatch.StartNew();
if (ContentFaults.In(content) is { Count: > 0 } faults)
    return Refuse(faults);
Source[] sources = [.. Source.InFolder(content), .. Source.FromKits(content)];
if (command == "check")
{
    var findings = TableReport.Check(sources);
    findings.ForEach(Console.WriteLine);
    Console.WriteLine($"{findings.Count} faults in the tables");
    return findings.Count == 0 ? 0 : 1;
}

var pack = new Pack(folder);
int bundles, changed;
try
{
    (bundles, changed) = pack.Write(sources, Console.IsOutputRedirected ? null : ShowProgress);
}
catch (AggregateException errors) when (errors.InnerExceptions.All(error => error is FormatException))
{
    // All assets of a map tell the same fault.
    return Refuse(errors.InnerExceptions.Select(error => error.Message).Distinct());
}
var scripts = Scripts.Write(content, folder);
var release = Releases.Of(folder, sources).Update(asPatch: command == "patch");
var summary = $"Content: {bundles + scripts.All} files, {changed + scripts.Changed} rebuilt in {watch.Elapsed.TotalSeconds:0.0} s";
Console.WriteLine(release == "" ? summary : $"{summary}; {release}");
if (command == "slow")
{
    foreach (var (path, seconds) in pack.Times.OrderByDescending(time => time.Value).Take(30))
        Console.WriteLine($"{seconds,8:0.0} s  {path}");
}
if (changed > 0)
{
    TableReport.Check(sources).ForEach(Console.Error.WriteLine);
    ContentFaults.MissingIn(content, sources).ForEach(Console.Error.WriteLine);
}
return 0;

static int Refuse(IEnumerable<string> faults)
{
    foreach (var fault in faults)
        Console.Error.WriteLine(fault);
    return 1;
}

// Progress on a single console line, since the first pack takes a while.
static void ShowProgress(int done, int all)
{
    if (all > 20)
        Console.Write($"\rMaking models, pictures and sounds: {done * 100 / all} %{(done == all ? "\r\e[K" : "")}");
}
