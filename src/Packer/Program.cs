using System.Diagnostics;
using Packer;
using Vyr;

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
Host.Start(); // so that the engine knows its kinds of asset
Source[] sources = [.. Source.InFolder(content), .. Source.FromKits()];
if (command == "check")
{
    var findings = TableReport.Check(sources);
    findings.ForEach(Console.WriteLine);
    Console.WriteLine($"{findings.Count} faults in the tables");
    return findings.Count == 0 ? 0 : 1;
}

var watch = Stopwatch.StartNew();
var pack = new Pack(folder);
var (bundles, changed) = pack.Write(sources, Console.IsOutputRedirected ? null : Tell);
var scripts = Scripts.Write(content, folder);
var release = Releases.Of(folder, sources).Update(asPatch: command == "patch");
Console.WriteLine($"Content: {bundles} bundles, {changed + scripts} made anew in {watch.Elapsed.TotalSeconds:0.0} s{(release == "" ? "" : "; " + release)}");
if (command == "slow")
{
    foreach (var (path, seconds) in pack.Times.OrderByDescending(time => time.Value).Take(30))
        Console.WriteLine($"{seconds,8:0.0} s  {path}");
}
if (changed > 0) TableReport.Check(sources).ForEach(Console.Error.WriteLine);
return 0;

// Over one and the same line, so that a first start shows that it gets on.
static void Tell(int done, int all)
{
    if (all > 20)
        Console.Write($"\rMaking models, pictures and sounds: {done * 100 / all} %{(done == all ? "\r\e[K" : "")}");
}
