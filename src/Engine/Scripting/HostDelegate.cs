using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// Converts Lua functions to delegates. A delegate binds directly to the function's typed call, so converting the same function twice gives
/// equal delegates, and unsubscribing works.
/// </summary>
internal static class HostDelegate
{
    private static readonly ConcurrentDictionary<Type, MethodInfo> Calls = new();

    public static Delegate Make(Type type, ScriptFunction function) =>
        Calls.GetOrAdd(type, FindCall).CreateDelegate(type, function);

    private static MethodInfo FindCall(Type type)
    {
        var invoke = type.GetMethod("Invoke")!;
        var types = invoke.GetParameters().Select(parameter => parameter.ParameterType).ToList();
        var hasResult = invoke.ReturnType != typeof(void);
        if (hasResult)
            types.Add(invoke.ReturnType);
        var call = typeof(ScriptFunction).GetMethods().FirstOrDefault(method =>
            method.Name == (hasResult ? nameof(ScriptFunction.CallFor) : nameof(ScriptFunction.Call))
            && method.GetGenericArguments().Length == types.Count);
        if (call == null || types.Any(parameter => parameter.IsByRef))
            throw new NotSupportedException($"{type.Name} can't be made from a script function: it has too many or written parameters.");
        return types.Count == 0 ? call : call.MakeGenericMethod([.. types]);
    }
}
