using System.Reflection;
using Xunit.Sdk;

[assembly: Engine.Tests.FailsOnLoggedErrors]

namespace Engine.Tests;

/// <summary>
/// The engine catches exceptions so that the frame goes on; a test must not forgive them. Every test fails on an error line that it has
/// not declared, with <see cref="LogsAttribute"/> or <see cref="Expect(string)"/>.
/// </summary>
public static class ErrorLog
{
    private static readonly List<string> Lines = [];
    private static readonly List<Predicate<string>> Expected = [];

    /// <summary>Until the end of the running test, error lines may contain this text.</summary>
    public static void Expect(string text) => Expect(line => line.Contains(text, StringComparison.Ordinal));

    public static void Expect(Predicate<string> isExpected)
    {
        lock (Lines)
            Expected.Add(isExpected);
    }

    /// <summary>The undeclared errors since the last call.</summary>
    public static string[] TakeUnexpected()
    {
        lock (Lines)
        {
            string[] unexpected = [.. Lines.Distinct().Where(line => !Expected.Exists(isExpected => isExpected(line)))];
            Lines.Clear();
            return unexpected;
        }
    }

    internal static void EndTest()
    {
        var unexpected = TakeUnexpected();
        lock (Lines)
            Expected.Clear();
        if (unexpected.Length > 0)
            Assert.Fail($"Undeclared errors, logged since the end of the previous test:\n{string.Join('\n', unexpected)}");
    }

    [System.Runtime.CompilerServices.ModuleInitializer]
    internal static void Listen()
    {
        EngineLog.ToConsole = false;
        EngineLog.Written += (kind, text) =>
        {
            if (kind != LogKind.Error)
                return;
            lock (Lines)
                Lines.Add(text);
        };
    }
}

/// <summary>Declares that a test, or each test of a class, provokes error lines that contain one of these texts.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class)]
public sealed class LogsAttribute(params string[] texts) : BeforeAfterTestAttribute
{
    public override void Before(MethodInfo methodUnderTest) => Array.ForEach(texts, ErrorLog.Expect);
}

[AttributeUsage(AttributeTargets.Assembly)]
public sealed class FailsOnLoggedErrorsAttribute : BeforeAfterTestAttribute
{
    public override void After(MethodInfo methodUnderTest) => ErrorLog.EndTest();
}
