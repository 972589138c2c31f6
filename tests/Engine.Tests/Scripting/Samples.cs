/*
 * Supplies sample types with many shapes of member: fields, properties, events, generics, spans,
 * out parameters and overloads. Thing holds the state, Child overrides and extends it, and Hidden
 * is internal and gets out through Turns.Make typed as a plain object. The overloads in Turns
 * return a text that names the one chosen, so a caller can tell from the result which of them ran.
 */
namespace Engine.Tests.Scripting;

public enum Ease { None, Linear = 21, Back = -3 }

public delegate void Notice(string text, int count);
public delegate bool Judge(Thing thing);

public class Thing : EngineObject
{
    public static int Made;

    public Thing(string name) => Name = name;

    public int Score { get; set; }
    public Vector3 Place { get; set; }
    public Bounds Box;
    public Thing? Friend { get; set; }
    public List<Thing> Children { get; } = [];
    public Dictionary<string, int> Marks { get; } = new() { ["a"] = 1 };
    public Notice? OnNotice;
    public Signal<int> Changed { get; } = new();
    /// <summary>
    /// Outside this class an event can only be added to or removed from, so Raise exists to fire
    /// it; without listeners Raise does nothing.
    /// </summary>
    public event Notice? Noticed;

    public static string Static(int a) => $"static {a}";
    public virtual string Say(string text) => $"{Name}: {text}";
    public void Raise(string text, int count) => Noticed?.Invoke(text, count);
    public void Throw() => throw new InvalidOperationException("not now");
    public Thing Same() => this;
    public long Big(long value) => value;
    public int Count(ReadOnlySpan<char> text) => text.Length;
    public string Tell<T>(string what, T value) => $"{what} {value}";
    /// <summary>
    /// Both out values are set even when the result is false: "one two" gives "one", 7 and true,
    /// while a text of length 0 gives false.
    /// </summary>
    public bool TrySplit(string text, out string first, out int length)
    {
        first = text.Split(' ')[0];
        length = text.Length;
        return length > 0;
    }
}

public sealed class Child(string name) : Thing(name)
{
    public override string Say(string text) => $"child {text}";
    public T Make<T>() where T : new() => new();
}

internal sealed class Hidden : Thing
{
    public Hidden() : base("hidden") { }
    public string Secret => "secret";
}

/// <summary>Overloads that differ by one type only.</summary>
public static class Turns
{
    /// <summary>
    /// With four arguments, just the type of the last one, float or Ease, decides between "delay"
    /// and "ease".
    /// </summary>
    public static string Turn(Thing ob, float y, float time) => "time";
    public static string Turn(Thing ob, float y, float time, float delay) => "delay";
    public static string Turn(Thing ob, float y, float time, Ease ease) => "ease";
    public static string Turn(Thing ob, float y, float time, float delay, Ease ease) => "delay ease";
    public static string Move(Thing ob, string callback, object? param) => "param";
    public static string Move(Thing ob, string callback, string? luaFun) => "luaFun";
    public static string Move(Thing ob, string callback, ScriptFunction function) => "function";
    /// <summary>
    /// Left out, the time is 5, so the result is "point 5".
    /// </summary>
    public static string Go(Vector3 point, int time = 5) => $"point {time}";
    public static string Go(Vector3[] path, int time) => $"path {path.Length}";
    public static string Go(Thing to) => "thing";
    public static string Go(Child to) => "child";
    public static string All(params object?[] values) => string.Join(",", values.Select(value => value?.GetType().Name ?? "null"));
    /// <summary>
    /// Keys are sorted and null lists add nothing: keys b and a with lists [1, 2], null and [3]
    /// give "a,b6".
    /// </summary>
    public static string Map(Dictionary<string, Thing?> map, params List<int>?[] lists) =>
        string.Join(",", map.Keys.Order()) + lists.Sum(list => list?.Sum());
    public static object Make() => new Hidden();
    public static Type TypeOf(Type type) => type;
    public static string Kind(Enum value) => value.ToString();
}
