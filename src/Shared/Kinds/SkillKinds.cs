namespace Vyr.Battle;

public enum E_SkillActionPhase
{
    Stop,
    Cancel,
    StartUp,
    Active,
    Recover,
    Finish,
}

public enum SkillCastType
{
    /// <summary>Never cast: it grants a talent.</summary>
    Passive,

    Active,

    /// <summary>Cast in phases.</summary>
    ActionSkill,
}

/// <summary>How the button aims.</summary>
public enum SkillCatagory
{
    Click_Release,
    SelTarget_Release,
    OffSetDir_Release,
    OffSetRange_Release,
    offsetSector_Release,
}

/// <summary>What the skill is aimed at.</summary>
public enum SkillTargetType
{
    Target_None,
    Target_Pos,
    Target_Single,
    Target_Sector,
    Target_Area,
    Target_SLine,
    Target_TriggerTarget,
    Target_ProjectileDir,
    Target_ProjectilePos,
    Target_RandomSectorLine,
    Target_CrossSector,
}

/// <summary>The place of a skill on its hero, and so its button.</summary>
public enum E_HeroSkillPos
{
    None = 0,
    MainSkill = 1,
    SubSkill_1 = 2,
    SubSkill_2 = 3,
    DeadSkill = 10,
    SniperFire = 99,
}

/// <summary>Planting and defusing the bomb.</summary>
public enum E_MapModeSkillType
{
    None,
    PutCFourBomb,
    DigCFourBomb,
}

public enum E_SkillTargetCamp
{
    Ignore,
    Friend,
    Enemy,
}

/// <summary>Which animation a cast uses; above One it is a sequence.</summary>
public enum E_SkillAnimType
{
    None,
    One,
    Two,
    Three,
    Four,
}
