/*
 * Names the kinds of kill title, countdown and fly text; these enums hold no logic.
 */
namespace Vyr.Battle.Flow;

/// <summary>What the title over a kill says.</summary>
public enum TitleWordEnum
{
    None,
    FirstBlood,
    Double,
    Triple,
    Quadra,
    Penta,
    KillingSpree = 30,
    Rampage = 40,
    Unstoppable = 50,
    Dominating = 60,
    GodLike = 70,
    Legendary = 80,
    ShutDown = 90,
    Death = 100,
    /// <summary>
    /// Counts on from Death: this is 101, PentaKill 105.
    /// </summary>
    FirstKill,
    DoubleKill,
    TripleKill,
    QuadraKill,
    PentaKill,
}

public enum CountDownType { normalCountDown, reliveCountDown, battleendCountDown }

public enum E_FlyTextType { tips }
