/*
 * Provides a table of named functions through which Lua code reaches host types, delegates,
 * collections, scripts and the log. A function reads its arguments from the ScriptState by index,
 * starting at 1. Those written out in full push a success value, then their results, and return
 * the number of values pushed, the success value included. Scripts name host types by a number
 * that HostType.At resolves. For loops, \"walk\" creates an Iterator that \"advance\" then steps.
 */
using System.Collections;

namespace Engine;

/// <summary>The host functions that the bridge's own Lua files call.</summary>
internal static class BridgeModule
{
    public static readonly HostFunction[] Functions =
    [
        new("member", static state =>
        {
            // Takes a type number, a name and a flag. An absent function, getter or setter is
            // pushed as nil, so that the results keep their positions; an unknown member gives
            // three nils and 0.
            var member = HostType.At(state.Read<int>(1)).Find(state.Read<string>(2), state.Read<bool>(3));
            state.PushSuccess();
            foreach (var function in (HostFunction?[])[member?.Function, member?.Get, member?.Set])
            {
                if (function == null)
                    Lua.PushNil(state.Stack);
                else
                    state.PushFunction(function);
            }
            state.Push(member?.Results ?? 0);
            return 5;
        }),
        new("text", static state => state.Return(state.Read<object?>(1)?.ToString())),
        new("equal", static state => state.Return(Equals(state.Read<object?>(1), state.Read<object?>(2)))),
        new("alive", static state => state.Return(state.Read<object?>(1) is not (null or EngineObject { IsDestroyed: true }))),
        new("callback", static state =>
        {
            // No function gives a null delegate, so a script can pass nil where the host accepts
            // null.
            var function = state.Read<ScriptFunction?>(2);
            return state.Return(function == null ? null : HostDelegate.Make(HostType.At(state.Read<int>(1)).Type, function));
        }),
        new("combine", static state => state.Return(Delegate.Combine(state.Read<Delegate>(1), state.Read<Delegate>(2)))),
        new("remove", static state => state.Return(Delegate.Remove(state.Read<Delegate>(1), state.Read<Delegate>(2)))),
        new("toInt", static state => state.Return(HostType.ToLong(state.Read<Enum>(1) ?? throw new ArgumentNullException("value")))),
        new("fromInt", static state => state.Return(Enum.ToObject(HostType.At(state.Read<int>(1)).Type, state.Read<long>(2)))),
        new("walk", static state =>
            state.Return(new Iterator(state.Read<IEnumerable>(1) ?? throw new ArgumentNullException("collection")))),
        new("advance", static state => state.Read<Iterator>(1).Advance(state)),
        new("hasRoom", static state => state.Return(state.HasRoom)),
        new("long", LongNumbers.Wrap),
        new("calculate", LongNumbers.Calculate),
        new("load", static state =>
        {
            var name = state.Read<string>(1);
            // A missing script is no error here: the caller gets a message in place of the loaded
            // chunk, as Lua's own searchers do it.
            var source = state.Loader.Find(name, out var shortName);
            state.PushSuccess();
            if (source == null)
                state.Push($"\n\tno script '{name}'");
            else
                state.Load(source, shortName);
            return 2;
        }),
        new("print", static state =>
        {
            EngineLog.Info(state.Read<string>(1));
            state.PushSuccess();
            return 1;
        }),
        new("log", static state =>
        {
            EngineLog.Error(state.Read<string>(1));
            state.PushSuccess();
            return 1;
        }),
    ];

    /// <summary>Iterates a collection for Lua: yields keys and values, or zero-based indices and items.</summary>
    private sealed class Iterator(IEnumerable collection)
    {
        private readonly IEnumerator items = collection.GetEnumerator();
        private int next;

        /// <summary>
        /// Steps once and returns 3 values, or only the success value at the end, when the
        /// enumerator is also disposed.
        /// </summary>
        public int Advance(ScriptState state)
        {
            state.PushSuccess();
            if (!items.MoveNext())
            {
                (items as IDisposable)?.Dispose();
                return 1;
            }
            // Dictionary enumerators deliver key and value separately. An entry \"a\" with 1
            // arrives as \"a\", 1, whereas a list holding \"x\" arrives as 0, \"x\".
            if (items is IDictionaryEnumerator entries)
            {
                state.Push<object?>(entries.Key);
                state.Push(entries.Value);
            }
            else
            {
                state.Push(next++);
                state.Push<object?>(items.Current);
            }
            return 3;
        }
    }
}
