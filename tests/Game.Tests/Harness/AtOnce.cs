using System.Collections;

namespace Vyr.Tests;

/// <summary>What the game spreads over many frames, done in one go.</summary>
internal static class AtOnce
{
    /// <summary>The game's tables and texts, from the content that is open.</summary>
    public static void LoadTables()
    {
        Run(ConfigDataManager.instance.Init());
        Run(Language.Initialize());
    }

    public static void Run(IEnumerator routine)
    {
        while (routine.MoveNext())
        {
            if (routine.Current is IEnumerator inner)
                Run(inner);
        }
    }
}
