/*
 * Delivers a named message, with one argument, to the components of a scene object. Send asks Find
 * for the receiver that fits each component's type; Find resolves it by reflection on first use
 * and keeps it in the shared Receivers table. A Receiver hides the method's own types behind one
 * generic Call, which goes through a delegate if the return type allows it and through reflection
 * otherwise. Errors are caught per component, so a failing receiver doesn't keep the message from
 * the next one.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Calls methods by name: public ones, and those named "On…" that are internal or protected, which the engine's events call. Private ones are
/// out of reach, because scripts and downloaded clips send messages too. Each is resolved once per type and called without boxing.
/// </summary>
internal static class Messages
{
    /// <summary>
    /// A null value is an answer too: the type has no method to call by that name, and the search
    /// isn't repeated.
    /// </summary>
    private static readonly Dictionary<(Type, string), Receiver?> Receivers = [];

    public static void Send<T>(SceneObject target, string method, T argument)
    {
        // Indexed, with the initial count: a receiver may add or destroy components.
        var components = target.Components;
        for (int i = 0, count = components.Count; i < count && i < components.Count; i++)
        {
            var c = components[i];
            if (c.IsDestroyed || Find(c.GetType(), method) is not { } receiver)
                continue;
            // Catches a failed argument conversion as well as what the method itself throws.
            try
            {
                receiver.Call(c, argument);
            }
            catch (Exception error)
            {
                Lifecycle.Report(error, c);
            }
        }
    }

    private static Receiver? Find(Type type, string name)
    {
        if (Receivers.TryGetValue((type, name), out var known))
            return known;
        Receiver? found = null;
        const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        // Climbs from the component's type and stops before Component, so the most derived
        // eligible method wins. An ineligible one, such as a private method, doesn't hide an
        // eligible one in a base type.
        for (var t = type; t != null && t != typeof(Component) && found == null; t = t.BaseType)
        {
            foreach (var method in t.GetMember(name, MemberTypes.Method, flags | BindingFlags.DeclaredOnly).Cast<MethodInfo>())
            {
                var parameters = method.GetParameters();
                if (!IsReceiver(method) || method.IsGenericMethod || parameters.Length > 1)
                    continue;
                // Built for the declaring type t, from which each component that gets this
                // receiver derives, so the casts in Call hold.
                var kind = parameters.Length == 0
                    ? typeof(Receiver<>).MakeGenericType(t)
                    : typeof(Receiver<,>).MakeGenericType(t, parameters[0].ParameterType);
                found = (Receiver)Activator.CreateInstance(kind, method)!;
                break;
            }
        }
        return Receivers[(type, name)] = found;
    }

    /// <summary>
    /// A protected OnHit passes, a protected Hit doesn't, and a public Hit does.
    /// </summary>
    private static bool IsReceiver(MethodInfo method) =>
        method.IsPublic || !method.IsPrivate && method.Name.StartsWith("On", StringComparison.Ordinal);

    private abstract class Receiver
    {
        public abstract void Call<T>(Component target, T argument);
    }

    private sealed class Receiver<TTarget>(MethodInfo method) : Receiver where TTarget : Component
    {
        /// <summary>
        /// By covariance this delegate fits a method that returns a reference type, but not one
        /// that returns a value type. For the latter both fields stay null and Call uses Invoke.
        /// </summary>
        private readonly Func<TTarget, object?>? result =
            method.ReturnType == typeof(void) || method.ReturnType.IsValueType ? null : method.CreateDelegate<Func<TTarget, object?>>();
        private readonly Action<TTarget>? call = method.ReturnType == typeof(void) ? method.CreateDelegate<Action<TTarget>>() : null;

        public override void Call<T>(Component target, T argument)
        {
            if (call != null)
                call((TTarget)target);
            else if (result != null)
                result((TTarget)target);
            else
                method.Invoke(target, null);
        }
    }

    private sealed class Receiver<TTarget, TParameter>(MethodInfo method) : Receiver where TTarget : Component
    {
        private readonly Action<TTarget, TParameter>? call =
            method.ReturnType == typeof(void) ? method.CreateDelegate<Action<TTarget, TParameter>>() : null;

        public override void Call<T>(Component target, T argument)
        {
            // The order matters: identical static types are reinterpreted without boxing, then the
            // runtime type is tried. Null becomes the default, so an int parameter gets 0. What
            // remains is converted if both types are convertible: the int 3 reaches a float
            // parameter as 3, the text "2.5" as 2.5.
            TParameter value;
            if (typeof(T) == typeof(TParameter))
                value = Unsafe.As<T, TParameter>(ref argument);
            else if (argument is TParameter fitting)
                value = fitting;
            else if (argument == null)
                value = default!;
            else if (argument is IConvertible && typeof(IConvertible).IsAssignableFrom(typeof(TParameter)))
                value = (TParameter)Convert.ChangeType(argument, typeof(TParameter), System.Globalization.CultureInfo.InvariantCulture);
            else
                throw new ArgumentException($"{method.Name} takes {typeof(TParameter).Name}, not {typeof(T).Name}");
            if (call != null)
                call((TTarget)target, value);
            else
                method.Invoke(target, [value]);
        }
    }
}
