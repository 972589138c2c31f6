using Showcase.Benchmarks;

namespace Showcase;

internal static class BenchmarkList
{
    public static void Print(Options options)
    {
        foreach (var type in typeof(IBenchmark).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IBenchmark))).OrderBy(type => type.Name))
        {
            if (options.Scene != null && !type.Name.Equals(options.Scene, StringComparison.OrdinalIgnoreCase))
                continue;
            Stage.Clear(options.Content);
            Console.WriteLine(type.Name);
            foreach (var line in ((IBenchmark)Activator.CreateInstance(type)!).Run())
                Console.WriteLine("  " + line);
        }
    }
}
