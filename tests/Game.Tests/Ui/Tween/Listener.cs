using System.Collections;

namespace Vyr.Tests;

/// <summary>Notes what tweens tell its object.</summary>
public sealed class Listener : Component
{
    public List<object?> Updates { get; } = [];
    public List<object?> Ends { get; } = [];
    public int Starts { get; private set; }

    /// <summary>Done when the end is told.</summary>
    public Action? AtEnd { get; set; }

    public void OnBegin() => Starts++;
    public void OnValue(object? value) => Updates.Add(Copy(value));

    public void OnEnd(object? value)
    {
        Ends.Add(Copy(value));
        AtEnd?.Invoke();
    }

    /// <summary>The tween fills one map again and again.</summary>
    private static object? Copy(object? value) => value is IDictionary map ? $"{map["luaFun"]}({map["params"]})" : value;
}
