using System.Collections;

namespace Vyr.Lobby;

/// <summary>Several routines in one: each goes on by one stretch in turn, and every wait of one is a wait for all.</summary>
internal static class Interleaved
{
    public static IEnumerator Run(IEnumerator[] routines)
    {
        // Iterators inside iterators must be entered here, not by whoever runs this one, or nobody else would get a turn.
        var stacks = routines.Select(routine => new Stack<IEnumerator>([routine])).ToArray();
        try
        {
            while (stacks.Any(stack => stack.Count > 0))
                foreach (var stack in stacks)
                    if (Advance(stack, out var wait))
                        yield return wait;
        }
        finally
        {
            foreach (var stack in stacks)
                while (stack.TryPop(out var left)) (left as IDisposable)?.Dispose();
        }
    }

    /// <summary>False when it has ended.</summary>
    private static bool Advance(Stack<IEnumerator> stack, out object? wait)
    {
        wait = null;
        while (stack.TryPeek(out var routine))
        {
            if (!routine.MoveNext())
            {
                (stack.Pop() as IDisposable)?.Dispose();
                continue;
            }
            if (routine.Current is IEnumerator inner)
            {
                stack.Push(inner);
                continue;
            }
            wait = routine.Current;
            return true;
        }
        return false;
    }
}
