using System.Reflection;

namespace Engine;

/// <summary>
/// One method among several of the same name, or one with optional or open-ended parameters. A generic method takes the class
/// for its type parameter as a first argument: object:Get(Camera).
/// </summary>
internal sealed class HostOverload
{
    private static readonly HostParameter ClassParameter = new(typeof(Type));

    private readonly MethodBase _method;
    private readonly HostParameter[] _parameters;
    private readonly int _first, _required;
    private readonly bool _isGeneric;
    private readonly HostParameter? _rest, _restList;
    private readonly Dictionary<Type, ScriptInvoker> _closed = [];
    private ScriptInvoker? _invoker;

    public HostOverload(MethodBase method)
    {
        _method = method;
        _first = method is MethodInfo { IsStatic: false } ? 2 : 1;
        _isGeneric = method.IsGenericMethodDefinition;
        var parameters = method.GetParameters().Where(parameter => !parameter.IsOut).ToArray();
        if (parameters is [.., var last] && IsOpenEnded(last))
        {
            _restList = new HostParameter(last.ParameterType);
            _rest = _restList.Item;
            parameters = parameters[..^1];
        }
        _required = parameters.Count(parameter => !parameter.IsOptional);
        _parameters = [.. parameters.Select(parameter => new HostParameter(parameter.ParameterType is { IsByRef: true } type ? type.GetElementType()! : parameter.ParameterType))];
    }

    public static bool IsOpenEnded(ParameterInfo parameter) =>
        parameter.ParameterType.IsArray && parameter.IsDefined(typeof(ParamArrayAttribute));

    /// <summary>Whether the number of arguments may vary.</summary>
    public static bool IsFlexible(MethodBase method) =>
        method.GetParameters().Any(parameter => parameter.IsOptional || IsOpenEnded(parameter));

    /// <summary>How well the arguments on the stack suit: 0 is not at all. Every argument counts for up to 10.</summary>
    public int Fit(ScriptState state)
    {
        var from = _isGeneric ? _first + 1 : _first;
        var given = state.Top - from + 1;
        if (given < _required || (given > _parameters.Length && _rest == null))
            return 0;
        if (_isGeneric && state.Fit(ClassParameter, _first) == 0)
            return 0;
        var sum = 1000;
        for (var i = 0; i < given; i++)
        {
            var inRest = i >= _parameters.Length;
            // An array may stand for the open end.
            if (inRest && given == _parameters.Length + 1 && state.Fit(_restList!, from + i) > 5)
                return sum + 5;
            var fit = state.Fit(inRest ? _rest! : _parameters[i], from + i);
            if (fit == 0)
                return 0;
            sum += inRest ? fit - 10 : fit;
        }
        // Each left-out argument makes it a worse choice than the form without it.
        return sum - (given < _parameters.Length ? _parameters.Length - given : 0);
    }

    public int Invoke(ScriptState state)
    {
        if (!_isGeneric)
            return (_invoker ??= HostCompiler.Method(_method))(state);
        var type = state.Read<Type>(_first);
        if (!_closed.TryGetValue(type, out var invoker))
            _closed[type] = invoker = HostCompiler.Method(((MethodInfo)_method).MakeGenericMethod(type), skipped: 1);
        return invoker(state);
    }
}
