using System.Diagnostics;
using Packer;

// packer CONTENT OUT: makes the content pack from the content folder and the kits.
// With --slow it names what took longest.
// packer check CONTENT: lists every table cell that names a row, a text or a file which doesn't exist.
var tellSlow = args.Contains("--slow");
args = [.. args.Where(arg => arg != "--slow")];
if (args.Length != 2)
{
    Console.Error.WriteLine("usage: packer CONTENT OUT [--slow]\n       packer check CONTENT");
    return 2;
}
Host.Start(); // so that the engine knows its kinds of asset
var check = args[0] == "check";
Source[] sources = [.. Source.InFolder(check ? args[1] : args[0]), .. Source.FromKits()];
if (check)
{
    var findings = TableReport.Check(sources);
    findings.ForEach(Console.WriteLine);
    Console.WriteLine($"{findings.Count} faults in the tables");
    return findings.Count == 0 ? 0 : 1;
}

var watch = Stopwatch.StartNew();
var pack = new Pack(args[1]);
var (bundles, changed) = pack.Write(sources);
Console.WriteLine($"Content: {bundles} bundles, {changed} made anew in {watch.Elapsed.TotalSeconds:0.0} s");
if (tellSlow)
{
    foreach (var (path, seconds) in pack.Times.OrderByDescending(time => time.Value).Take(20))
        Console.WriteLine($"{seconds,8:0.0} s  {path}");
}
if (changed > 0) TableReport.Check(sources).ForEach(Console.Error.WriteLine);
return 0;
