namespace Vyr.Ui;

/// <summary>The kinds of floating number. Each has its motion in the built-in template "VertexFrame/" + its name.</summary>
public enum FloatEntryType
{
    be_Normal_Entity_Attacked,
    be_Normal_Boss_Attacked,

    // Pairs: a plain hit, then its critical form.
    be_Normal_Currency_Attacked, be_Normal_Currency_CritAttacked,
    Firearms_Rifle_Attacked, Firearms_Rifle_CritAttacked,
    Firearms_Gun_Attacked, Firearms_Gun_CritAttacked,
    Firearms_Lens_Attacked, Firearms_Lens_CritAttacked,
    Firearms_Shotgun_Attacked, Firearms_Shotgun_CritAttacked,
    Firearms_Fire_Attacked, Firearms_Fire_CritAttacked,
    Firearms_Crossbow_Attacked, Firearms_Crossbow_CritAttacked,
    Firearms_Electric_Attacked, Firearms_Electric_CritAttacked,
    Firearms_Shrapnel_Attacked, Firearms_Shrapnel_CritAttacked,

    be_Skill_Attacked,
    be_Normal_Treat,
}
