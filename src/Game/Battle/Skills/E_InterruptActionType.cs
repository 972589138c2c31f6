namespace Vyr.Battle;

/// <summary>The kinds of a fighter's actions, as the lists of interrupts and restraints name them.</summary>
public enum E_InterruptActionType
{
    None,

    /// <summary>Moving.</summary>
    BaseAction,

    /// <summary>Aiming and shooting.</summary>
    BaseAttack,

    Reload,

    /// <summary>Planting and defusing the bomb.</summary>
    ModelSkill,

    /// <summary>Throwing grenades.</summary>
    ItemSkill,

    NormalSkill,
    MainSkill,
    SubSkill_1,
    SubSkill_2,
}

/// <summary>Reads lists of kinds, such as 4:7, from tables. Every cast asks for the same few, so each text is read once.</summary>
internal static class InterruptLists
{
    private static readonly Dictionary<string, int[]> Read = [];

    /// <summary>Null for an empty text. The array is shared.</summary>
    public static int[]? Parse(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        if (!Read.TryGetValue(text, out var kinds)) Read[text] = kinds = EngineUtil.ParseStringToInt(text, ':');
        return kinds;
    }
}
