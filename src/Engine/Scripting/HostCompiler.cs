/*
 * Turns reflected members into compiled delegates that move values between a ScriptState and .NET.
 * Method, Getter, Setter and Subscription each build expressions that read the arguments, and
 * leave the rest to Finish. Finish stores the results in variables, pushes a success value and
 * then the results, and compiles the whole block. Argument and Target create the reads, with
 * indices that are fixed at compile time and start at 1. An instance member has its target at
 * index 1, which moves its arguments up by one.
 */
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>
/// Compiles Lua bindings for methods, fields and properties from expression trees. They are as fast as hand-written glue, and exist only
/// for the members that scripts use.
/// </summary>
internal static class HostCompiler
{
    private static readonly MethodInfo Read = Find(nameof(ScriptState.Read)), Push = Find(nameof(ScriptState.Push)),
        PushSuccess = Find(nameof(ScriptState.PushSuccess)), ReadRest = Find(nameof(ScriptState.ReadRest)),
        Has = Find(nameof(ScriptState.Has)), ReadTarget = Find(nameof(ScriptState.ReadTarget));

    /// <summary>
    /// The parameter list selects the overload for strings among many of this name.
    /// </summary>
    private static readonly MethodInfo AsSpan = typeof(MemoryExtensions).GetMethod(nameof(MemoryExtensions.AsSpan), [typeof(string)])!;

    /// <summary>
    /// Searches non-public instance methods only. Making one of these methods public would hide it
    /// from this search, and adding an overload would make the lookup ambiguous and throw.
    /// </summary>
    private static MethodInfo Find(string name) =>
        typeof(ScriptState).GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic)!;

    /// <param name="skipped">The number of leading arguments to ignore, such as a generic method's type argument.</param>
    public static ScriptInvoker Method(MethodBase method, int skipped = 0)
    {
        var state = Expression.Parameter(typeof(ScriptState));
        var variables = new List<ParameterExpression>();
        var code = new List<Expression>();
        var returned = new List<Expression>();

        // Counts Lua arguments. For an instance method with one skipped argument, the target is 1,
        // the skipped one 2 and the first parameter 3. Constructors have no target and start like
        // static methods.
        var index = 1;
        var target = method is MethodInfo { IsStatic: false } ? Target(state, method.DeclaringType!, index++) : null;
        index += skipped;
        var arguments = new List<Expression>();
        foreach (var parameter in method.GetParameters())
        {
            var type = parameter.ParameterType;
            if (type.IsByRef)
            {
                // Ref and out parameters become extra results, and Lua passes no argument for an out parameter.
                var variable = Expression.Variable(type.GetElementType()!);
                variables.Add(variable);
                if (!parameter.IsOut)
                    code.Add(Expression.Assign(variable, Argument(state, variable.Type, index++)));
                // An in parameter is read but not returned. ResultsOf applies the same test, and
                // the two must agree. For bool TryGet(string key, out int value), Lua passes the
                // key and receives the bool, then the value.
                if (!parameter.IsIn)
                    returned.Add(variable);
                arguments.Add(variable);
            }
            else if (HostOverload.IsParams(parameter))
            {
                // Takes all arguments from here on. The index need not advance, because a params
                // parameter comes last.
                arguments.Add(Expression.Call(state, ReadRest.MakeGenericMethod(type.GetElementType()!), Expression.Constant(index)));
            }
            else if (parameter.IsOptional)
            {
                // A null or unspecified default becomes the type's default value. The conversion
                // is needed where the constant's type differs from the parameter's, as for int?
                // count = 5, whose default is a plain int.
                var missing = parameter.DefaultValue is { } value and not DBNull
                    ? (Expression)Expression.Convert(Expression.Constant(value), type)
                    : Expression.Default(type);
                var isGiven = Expression.Call(state, Has, Expression.Constant(index));
                // The argument is read only if the script gave one; the index advances either way,
                // so later parameters keep their places.
                arguments.Add(Expression.Condition(isGiven, Argument(state, type, index), missing));
                index++;
            }
            else
            {
                arguments.Add(Argument(state, type, index++));
            }
        }

        Expression call = method is ConstructorInfo constructor
            ? Expression.New(constructor, arguments)
            : Expression.Call(target, (MethodInfo)method, arguments);
        if (call.Type != typeof(void))
        {
            var result = Expression.Variable(call.Type);
            variables.Add(result);
            call = Expression.Assign(result, call);
            // The return value goes before the ref and out values, which were collected earlier.
            returned.Insert(0, result);
        }
        code.Add(call);
        return Finish(state, variables, code, returned);
    }

    /// <summary>The number of values that a method returns to Lua.</summary>
    public static int ResultsOf(MethodBase method) =>
        (method is MethodInfo { ReturnType: var type } && type == typeof(void) ? 0 : 1)
        + method.GetParameters().Count(parameter => parameter.ParameterType.IsByRef && !parameter.IsIn);

    public static ScriptInvoker Getter(MemberInfo member, bool isStatic)
    {
        var state = Expression.Parameter(typeof(ScriptState));
        // The member access is passed as a result, so Finish reads it into a variable before
        // anything is pushed.
        return Finish(state, [], [], [Member(state, member, isStatic)]);
    }

    public static ScriptInvoker Setter(MemberInfo member, bool isStatic)
    {
        var state = Expression.Parameter(typeof(ScriptState));
        var access = Member(state, member, isStatic);
        // The new value follows the target, or comes first for a static member. There are no
        // results, so only the success value is pushed.
        return Finish(state, [], [Expression.Assign(access, Argument(state, access.Type, isStatic ? 1 : 2))], []);
    }

    /// <summary>Compiles += or -= on a delegate field or property.</summary>
    public static ScriptInvoker Subscription(MemberInfo member, bool isStatic, bool adds)
    {
        var state = Expression.Parameter(typeof(ScriptState));
        var access = Member(state, member, isStatic);
        var combine =
            typeof(Delegate).GetMethod(adds ? nameof(Delegate.Combine) : nameof(Delegate.Remove), [typeof(Delegate), typeof(Delegate)])!;
        var combined = Expression.Call(combine, access, Argument(state, access.Type, isStatic ? 1 : 2));
        // Combine and Remove are declared to return Delegate, hence the conversion back to the
        // member's type. Removing the last handler stores null.
        return Finish(state, [], [Expression.Assign(access, Expression.Convert(combined, access.Type))], []);
    }

    private static MemberExpression Member(Expression state, MemberInfo member, bool isStatic) =>
        Expression.MakeMemberAccess(isStatic ? null : Target(state, member.DeclaringType!, 1), member);

    /// <summary>The call's target. A struct is unboxed in place, so that setting a field changes the script's copy.</summary>
    private static Expression Target(Expression state, Type type, int index)
    {
        var target = Expression.Call(state, ReadTarget.MakeGenericMethod(type), Expression.Constant(index));
        return type.IsValueType ? Expression.Unbox(target, type) : Expression.Convert(target, type);
    }

    /// <summary>
    /// A span can't be a type argument of Read, so the argument is read as a string and then viewed
    /// as a span.
    /// </summary>
    private static MethodCallExpression Argument(Expression state, Type type, int index) =>
        type == typeof(ReadOnlySpan<char>)
            ? Expression.Call(AsSpan, Argument(state, typeof(string), index))
            : Expression.Call(state, Read.MakeGenericMethod(type), Expression.Constant(index));

    private static ScriptInvoker Finish(
        ParameterExpression state, List<ParameterExpression> variables, List<Expression> code, List<Expression> results)
    {
        // Evaluate all results before pushing any: a getter may re-enter Lua.
        var ready = new List<Expression>();
        foreach (var result in results)
        {
            // Variables from Method already hold their values once the call has run. Other results
            // need a new variable, which must join the list to be in the block's scope.
            if (result is ParameterExpression)
            {
                ready.Add(result);
                continue;
            }
            var variable = Expression.Variable(result.Type);
            variables.Add(variable);
            code.Add(Expression.Assign(variable, result));
            ready.Add(variable);
        }
        code.Add(Expression.Call(state, PushSuccess));
        code.AddRange(ready.Select(value => Expression.Call(state, Push.MakeGenericMethod(value.Type), value)));
        // The last expression is the block's value and so what the delegate returns: the results
        // plus the success value, 3 for the TryGet example.
        code.Add(Expression.Constant(ready.Count + 1));
        return Expression.Lambda<ScriptInvoker>(Expression.Block(variables, code), state).Compile();
    }
}
