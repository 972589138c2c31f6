namespace Engine;

/// <summary>A Lua error, with its file, line and traceback. The inner exception is the C# one that caused it, if any.</summary>
public class ScriptException(string message, string traceback = "", Exception? inner = null) : Exception(message, inner)
{
    public string Traceback { get; } = traceback;

    public override string ToString() => Traceback.Length == 0 ? base.ToString() : $"{base.ToString()}\n{Traceback}";
}

/// <summary>A Lua value of the wrong type.</summary>
internal sealed class ScriptArgumentException(int index, string expected, string actual)
    : ScriptException($"expected {expected}, got {actual}")
{
    /// <summary>The stack index; a method's instance is 1.</summary>
    public int Index { get; } = index;
}
