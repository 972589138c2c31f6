namespace Vyr.Protocol;

/// <summary>What an id in a room message refers to: the target of an effect, the cause of a death.</summary>
public enum SERVER_OBJECT_TYPE
{
    Wall = 1,
    Trigger = 2,
    Skill = 249,
    Mags = 250,
    Bombs = 251,
    Mag = 252,
    Bomb = 253,
    Gun = 254,
    Player = 255,
}

/// <summary>The kind of an <see cref="OutHeroInfo"/>. Bots, turrets and bosses are all robots.</summary>
public enum E_ServerCharacterInitType { None, Character, Mecha, Robot }
