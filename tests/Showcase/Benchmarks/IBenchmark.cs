namespace Showcase.Benchmarks;

/// <summary>One measurement. Every public class that implements this runs with "showcase --benchmark", in an empty world each.</summary>
public interface IBenchmark
{
    /// <summary>Lines to print.</summary>
    IEnumerable<string> Run();
}
