namespace Vyr.Tables;

/// <summary>Which hero a fighter gets at each respawn.</summary>
public enum E_BrawlHeroRebornType { UnChanged, AutoRandom, ManualSelect }

/// <summary>Battles with odd rules, for a day.</summary>
[Table("brawl_map")]
public partial class BrawlMapVo
{
    [Key] public int Id { get; set; }
    [LanguageKey] public partial string Name { get; set; }

    [RefersTo<MapVo>(Column = nameof(MapVo.MapId))]
    public int MapId { get; set; }

    public int ImgId { get; set; }
    public int HeroChoose { get; set; }
    public int SkinOpen { get; set; }
    public int PartOpen { get; set; }
    public int LimitSex { get; set; }
    public int LimitHeroCnt { get; set; }
    public string LimitGunType { get; set; }
    public int RebornTime { get; set; }
    public string LimitHeroId { get; set; }

    /// <summary>An <see cref="E_BrawlHeroRebornType"/>.</summary>
    public int HeroRebornType { get; set; }

    public int AtkDmgCoefficient { get; set; }
    public int SkillDmgCoefficient { get; set; }
    public int SkillCdCoefficient { get; set; }
    public int RecoveryCoefficient { get; set; }
    public int LifeCoefficient { get; set; }
    public int BulletLimit { get; set; }

    /// <summary>Above 0: grenades never run out.</summary>
    public int SpLimitType { get; set; }

    public string SpLimitTypeParameter { get; set; }
    public int InteCoefficient { get; set; }
    public string Intro1 { get; set; }
    public string Intro2 { get; set; }

    public E_BrawlHeroRebornType HeroOnRespawn => (E_BrawlHeroRebornType)HeroRebornType;
}
