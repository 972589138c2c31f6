using System.Reflection;

namespace Engine;

/// <summary>Takes its arguments from the script's stack, leaves true and its results there, and gives their number.</summary>
internal delegate int ScriptInvoker(ScriptState state);

/// <summary>
/// A function of the program as scripts call it: one method, or several overloads told apart by the arguments.
/// They are shared by all states and compiled when first called.
/// </summary>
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

    /// <summary>The first value on the stack is the object that the method belongs to.</summary>
    public bool HasTarget { get; }

    public static HostFunction At(int id) => all[id];

    /// <summary>A function whose code is made by its first call.</summary>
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

    /// <summary>The overload whose parameters suit the arguments best; among equals the one declared first.</summary>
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
        return best ?? throw new MissingMethodException($"no form takes ({string.Join(", ", Enumerable.Range(1, state.Top).Skip(HasTarget ? 1 : 0).Select(state.Describe))})");
    }
}
