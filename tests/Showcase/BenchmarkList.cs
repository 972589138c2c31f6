using Showcase.Benchmarks;

namespace Showcase;

internal static class BenchmarkList
{
    /// <returns>The program's exit code.</returns>
    public static int Print(Options options)
    {
        var chosen = typeof(IBenchmark).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IBenchmark)))
            .Where(type => options.Scene == null
                ? !type.IsAssignableTo(typeof(Strain))
                : type.Name.Equals(options.Scene, StringComparison.OrdinalIgnoreCase))
            .OrderBy(type => type.Name)
            .ToList();
        if (chosen.Count > 0)
            return chosen.TrueForAll(type => TryPrint(type, options)) ? 0 : 1;
        Console.Error.WriteLine($"There is no benchmark '{options.Scene}'.");
        return 2;
    }

    private static bool TryPrint(Type type, Options options)
    {
        Stage.Clear(options.Content);
        Console.WriteLine(type.Name);
        var benchmark = (IBenchmark)Activator.CreateInstance(type)!;
        if (benchmark is Strain strain)
            strain.Count = options.Count;
        try
        {
            foreach (var line in benchmark.Run())
                Console.WriteLine("  " + line);
            return true;
        }
        catch (Exception error)
        {
            Console.Error.WriteLine($"{type.Name} FAILED: {error.Message}\n{error.GetBaseException().StackTrace}");
            return false;
        }
    }
}
