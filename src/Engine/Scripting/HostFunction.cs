using System.Reflection;

namespace Engine;

/// <summary>Reads its arguments from the Lua stack, pushes true and its results, and returns the number of values pushed.</summary>
internal delegate int ScriptInvoker(ScriptState state);

/// <summary>A C# method, or a group of overloads, that Lua can call. Shared by all states, and compiled on the first call.</summary>
internal sealed class HostFunction
{
    private static readonly Lock Gate = new();
    private static HostFunction[] all = new HostFunction[1024];
    private static int count;

    private HostOverload[] overloads = [];

    public HostFunction(string name, ScriptInvoker invoke, bool hasTarget = false)
    {
        Name = name;
        Invoke = invoke;
        HasTarget = hasTarget;
        lock (Gate)
        {
            if (count == all.Length)
                Array.Resize(ref all, count * 2);
            Id = count;
            all[count++] = this;
        }
    }

    public int Id { get; }
    public string Name { get; }
    public ScriptInvoker Invoke { get; private set; }

    /// <summary>Whether the first argument is the instance.</summary>
    public bool HasTarget { get; }

    public static HostFunction At(int id) => all[id];

    /// <summary>A function that compiles itself on its first call.</summary>
    public static HostFunction Lazy(string name, Func<ScriptInvoker> compile, bool hasTarget)
    {
        HostFunction? function = null;
        function = new HostFunction(name, state => (function!.Invoke = compile())(state), hasTarget);
        return function;
    }

    public static HostFunction Of(string name, IReadOnlyList<MethodBase> methods)
    {
        var hasTarget = methods[0] is MethodInfo { IsStatic: false };
        if (methods is [{ IsGenericMethodDefinition: false } only] && !HostOverload.IsFlexible(only))
            return Lazy(name, () => HostCompiler.Method(only), hasTarget);
        HostFunction? function = null;
        function = new HostFunction(name, state => function!.Choose(state).Invoke(state), hasTarget)
        {
            overloads = [.. methods.Select(method => new HostOverload(method))],
        };
        return function;
    }

    /// <summary>Overload resolution: the highest score wins, and ties go to the overload declared first.</summary>
    private HostOverload Choose(ScriptState state)
    {
        HostOverload? best = null;
        var bestScore = 0;
        foreach (var overload in overloads)
        {
            var score = overload.Score(state);
            if (score <= bestScore)
                continue;
            bestScore = score;
            best = overload;
        }
        if (best != null)
            return best;
        var given = Enumerable.Range(1, state.Top).Skip(HasTarget ? 1 : 0).Select(state.Describe);
        throw new MissingMethodException($"no form takes ({string.Join(", ", given)})");
    }
}
