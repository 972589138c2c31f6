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
