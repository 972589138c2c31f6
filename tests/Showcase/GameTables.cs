using System.Collections;

namespace Showcase;

/// <summary>The game's tables and texts, from the content that is open.</summary>
internal static class GameTables
{
    public static void Load()
    {
        Finish(ConfigDataManager.instance.Init());
        Finish(Language.Initialize());
    }

    public static void Finish(IEnumerator routine)
    {
        while (routine.MoveNext())
        {
            if (routine.Current is IEnumerator inner)
                Finish(inner);
        }
    }
}
