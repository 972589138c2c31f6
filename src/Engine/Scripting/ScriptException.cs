namespace Engine;

/// <summary>
/// A script error: the script's own text with file and line, and where it came from. The inner exception is the C# one that caused it, if
/// any.
/// </summary>
public class ScriptException(string message, string traceback = "", Exception? inner = null) : Exception(message, inner)
{
    public string Traceback { get; } = traceback;

    public override string ToString() => Traceback.Length == 0 ? base.ToString() : $"{base.ToString()}\n{Traceback}";
}

/// <summary>A value from a script that is not what the program asked for.</summary>
internal sealed class ScriptArgumentException(int index, string expected, string actual) : ScriptException($"expected {expected}, got {actual}")
{
    /// <summary>The place on the script's stack; a method's own object is number 1.</summary>
    public int Index { get; } = index;
}
