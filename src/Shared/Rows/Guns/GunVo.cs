namespace Vyr.Tables;

/// <summary>A gun: its attributes at level 1, and what each further level adds.</summary>
[Table("gun")]
public partial class GunVo
{
    [Key] public int Id { get; set; }
    [LanguageKey] public partial string Name { get; set; }

    /// <summary>Icon; guns with the same one belong together.</summary>
    public int ImgId { get; set; }

    /// <summary>The look, unless a skin brings its own.</summary>
    [RefersTo<GunEffectVo>]
    public int GunEffectId { get; set; }

    [LanguageKey] public partial string Intro { get; set; }
    public string Intro2 { get; set; }
    public string Intro3 { get; set; }

    /// <summary>A WeaponType.</summary>
    public int Type { get; set; }

    public float Dam { get; set; }
    public float DamInc { get; set; }
    public float PassDam { get; set; }
    public float PassDamInc { get; set; }
    public float Crit { get; set; }
    public float CritInc { get; set; }
    public float FireSpd { get; set; }
    public float FireSpdInc { get; set; }

    /// <summary>Rounds in a full magazine.</summary>
    public float BoxMagazine { get; set; }

    public float BoxMagazineInc { get; set; }
    public float Accu { get; set; }
    public float AccuInc { get; set; }
    public float Recoil { get; set; }
    public float RecoilInc { get; set; }
    public float Range { get; set; }
    public float RangeInc { get; set; }
    public float Reload { get; set; }
    public float ReloadInc { get; set; }
    public float ArmorPass { get; set; }
    public float ArmorPassInc { get; set; }
    public float BlastRange { get; set; }
    public float BlastParam { get; set; }
}
