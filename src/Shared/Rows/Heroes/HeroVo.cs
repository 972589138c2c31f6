namespace Vyr.Tables;

/// <summary>A hero: its base attributes, their growth, and its looks. A mecha that heroes can board is one too.</summary>
[Table("hero")]
public partial class HeroVo
{
    [Key] public int Id { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    public int Sex { get; set; }
    public float BodyRadius { get; set; }

    /// <summary>Factor on the top speed while aiming.</summary>
    public float FireDeceleration { get; set; }

    /// <summary>1 a hero that players own, 5 a mecha.</summary>
    public int HeroType { get; set; }

    /// <summary>Above 0: a gun in each hand.</summary>
    public int DoubleGun { get; set; }

    public int Quality { get; set; }

    [RefersTo<GunVo>]
    public int GunId { get; set; }

    [RefersTo<SkinVo>]
    public int DefaultSkin { get; set; }

    [LanguageKey] public partial string Intro { get; set; }
    [LanguageKey] public partial string Intro2 { get; set; }
    [LanguageKey] public partial string Intro3 { get; set; }
    [LanguageKey] public partial string Intro4 { get; set; }

    [AssetPath("Textures/Player/Player_{0}")]
    public string Icon { get; set; }

    /// <summary>The model, unless a skin brings its own.</summary>
    [RefersTo<PrefabShapeVo>(Asset = "Players/{0}")]
    public int ShapeId { get; set; }

    public int Skill { get; set; }
    public float Spd { get; set; }

    /// <summary>Growth of each attribute per player level above 1.</summary>
    public float SpdUp { get; set; }

    public float Hp { get; set; }
    public float HpUp { get; set; }
    public float Def { get; set; }
    public float DefUp { get; set; }
    public float Crit { get; set; }
    public float CritUp { get; set; }
    public float Inte { get; set; }
    public float InteUp { get; set; }
    public int AngleVelocity { get; set; }

    /// <summary>How long a mecha lasts, in milliseconds; 0 without limit.</summary>
    public int VehicleTime { get; set; }

    public float Viability { get; set; }
    public float AtkAbility { get; set; }
    public float SkillAbility { get; set; }
    public float OperateDifficulty { get; set; }
}
