namespace Showcase.Benchmarks;

public sealed class Scripts : IBenchmark
{
    public IEnumerable<string> Run()
    {
        var (into, back) = ScriptBenchmark.Run();
        yield return $"{into / 1e6:0.0} million calls a second from a script into C#, {back / 1e6:0.0} million back";
    }
}
