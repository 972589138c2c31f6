using System.Diagnostics;
using Packer;

// packer CONTENT OUT: makes the content pack from the content folder and the kits.
if (args.Length != 2)
{
    Console.Error.WriteLine("usage: packer CONTENT OUT");
    return 2;
}
Host.Start(); // so that the engine knows its kinds of asset
var watch = Stopwatch.StartNew();
var (bundles, changed) = new Pack(args[1]).Write([.. Source.InFolder(args[0]), .. Source.FromKits()]);
Console.WriteLine($"Content: {bundles} bundles, {changed} made anew in {watch.Elapsed.TotalSeconds:0.0} s");
return 0;
