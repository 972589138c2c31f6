using System.Reflection;

namespace Engine;

/// <summary>
/// A candidate in overload resolution. A generic method takes its type argument as the first argument: object:Get(Camera).
/// </summary>
internal sealed class HostOverload
{
    private static readonly HostParameter ClassParameter = new(typeof(Type));

    private readonly MethodBase method;
    private readonly HostParameter[] parameters;
    private readonly int first, required;
    private readonly bool isGeneric;
    private readonly HostParameter? rest, restList;
    private readonly Dictionary<Type, ScriptInvoker> closed = [];
    private ScriptInvoker? invoker;

    public HostOverload(MethodBase method)
    {
        this.method = method;
        first = method is MethodInfo { IsStatic: false } ? 2 : 1;
        isGeneric = method.IsGenericMethodDefinition;
        var parameters = method.GetParameters().Where(parameter => !parameter.IsOut).ToArray();
        if (parameters is [.., var last] && IsParams(last))
        {
            restList = new HostParameter(last.ParameterType);
            rest = restList.Item;
            parameters = parameters[..^1];
        }
        required = parameters.Count(parameter => !parameter.IsOptional);
        var types = parameters.Select(parameter => parameter.ParameterType);
        this.parameters = [.. types.Select(type => new HostParameter(type.IsByRef ? type.GetElementType()! : type))];
    }

    public static bool IsParams(ParameterInfo parameter) =>
        parameter.ParameterType.IsArray && parameter.IsDefined(typeof(ParamArrayAttribute));

    /// <summary>Whether the number of arguments may vary.</summary>
    public static bool IsFlexible(MethodBase method) =>
        method.GetParameters().Any(parameter => parameter.IsOptional || IsParams(parameter));

    /// <summary>Scores the arguments on the stack, up to 10 each; 0 if the overload does not apply.</summary>
    public int Score(ScriptState state)
    {
        var from = isGeneric ? first + 1 : first;
        var given = state.Top - from + 1;
        if (given < required || (given > parameters.Length && rest == null))
            return 0;
        if (isGeneric && state.Score(ClassParameter, first) == 0)
            return 0;
        var sum = 1000;
        for (var i = 0; i < given; i++)
        {
            var inRest = i >= parameters.Length;
            // A single array may be passed for the params array.
            if (inRest && given == parameters.Length + 1 && state.Score(restList!, from + i) > 5)
                return sum + 5;
            var score = state.Score(inRest ? rest! : parameters[i], from + i);
            if (score == 0)
                return 0;
            sum += inRest ? score - 10 : score;
        }
        // Prefer the overload that leaves fewer optional parameters out.
        return sum - (given < parameters.Length ? parameters.Length - given : 0);
    }

    public int Invoke(ScriptState state)
    {
        if (!isGeneric)
            return (this.invoker ??= HostCompiler.Method(method))(state);
        var type = state.Read<Type>(first);
        if (!closed.TryGetValue(type, out var invoker))
            closed[type] = invoker = HostCompiler.Method(((MethodInfo)method).MakeGenericMethod(type), skipped: 1);
        return invoker(state);
    }
}
