using System.Diagnostics;
using Packer;

// packer CONTENT OUT: makes the content pack from the content folder and the kits.
// packer check CONTENT: lists every table cell that names a row, a text or a file which doesn't exist.
if (args.Length != 2)
{
    Console.Error.WriteLine("usage: packer CONTENT OUT\n       packer check CONTENT");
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
var (bundles, changed) = new Pack(args[1]).Write(sources);
Console.WriteLine($"Content: {bundles} bundles, {changed} made anew in {watch.Elapsed.TotalSeconds:0.0} s");
if (changed > 0) TableReport.Check(sources).ForEach(Console.Error.WriteLine);
return 0;
