using System.Collections;

namespace Vyr.Lobby;

/// <summary>Runs several routines round-robin as one, so a wait of any of them holds up all.</summary>
internal static class Interleaved
{
    public static IEnumerator Run(IEnumerator[] routines)
    {
        // Nested iterators are entered here: the scheduler would run one to its end and starve the others.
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
                while (stack.TryPop(out var left))
                    (left as IDisposable)?.Dispose();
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
