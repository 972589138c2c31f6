using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Vyr.Tests.SideBySide", "Game.Tests")]

namespace Vyr.Tests;

/// <summary>
/// Lets several processes share one run. The client's services are statics, so that its tests take turns within a process: each process
/// claims the next class that no other has. Without <c>VYR_TEST_CLAIMS</c>, as in an editor, one process runs everything.
/// </summary>
public sealed class SideBySide(IMessageSink messages) : XunitTestFramework(messages)
{
    private static readonly string? Claims = Environment.GetEnvironmentVariable("VYR_TEST_CLAIMS");

    /// <summary>Tells the processes' folders apart; empty when there is only one.</summary>
    public static string Worker { get; } = Environment.GetEnvironmentVariable("VYR_TEST_WORKER") ?? "";

    protected override ITestFrameworkExecutor CreateExecutor(System.Reflection.AssemblyName assembly) =>
        new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    private static bool Claim(ITestCollection tests)
    {
        if (Claims == null)
            return true;
        try
        {
            using var claim = new FileStream(Path.Combine(Claims, tests.DisplayName), FileMode.CreateNew);
            return true;
        }
        catch (IOException) when (Directory.Exists(Claims))
        {
            return false;
        }
    }

    private sealed class Executor(System.Reflection.AssemblyName assembly, ISourceInformationProvider sources, IMessageSink diagnostics)
        : XunitTestFrameworkExecutor(assembly, sources, diagnostics)
    {
        protected override async void RunTestCases(
            IEnumerable<IXunitTestCase> cases, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            using var run = new Run(TestAssembly, cases, DiagnosticMessageSink, results, options);
            await run.RunAsync();
        }
    }

    private sealed class Run(ITestAssembly assembly, IEnumerable<IXunitTestCase> cases, IMessageSink diagnostics, IMessageSink results,
        ITestFrameworkExecutionOptions options) : XunitTestAssemblyRunner(assembly, cases, diagnostics, results, options)
    {
        protected override Task<RunSummary> RunTestCollectionAsync(
            IMessageBus bus, ITestCollection tests, IEnumerable<IXunitTestCase> cases, CancellationTokenSource cancellation) =>
            Claim(tests) ? base.RunTestCollectionAsync(bus, tests, cases, cancellation) : Task.FromResult(new RunSummary());
    }
}
