namespace Vyr.Tables;

/// <summary>A fighter that no player steers, at one difficulty.</summary>
[Table("npc_hero")]
public partial class NpcHeroVo
{
    [Key] public int Id { get; set; }
    [Key] public int Difficulty { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    public string Intro { get; set; }
    public string Icon { get; set; }

    /// <summary>Above 0: a gun in each hand.</summary>
    public int DoubleGun { get; set; }

    /// <summary>1 robot in a player's place, 2 monster, 3 boss.</summary>
    public int NpcType { get; set; }

    [RefersTo<HeroSkillVo>(Column = nameof(HeroSkillVo.HeroId))]
    public int HeroSkillId { get; set; }

    [Column("AI_type")] public int AIType { get; set; }
    public int Camp { get; set; }

    /// <summary>The model, unless a skin brings its own.</summary>
    [RefersTo<PrefabShapeVo>]
    public int ShapeId { get; set; }

    public float BodyRadius { get; set; }

    /// <summary>Factor on the top speed while firing.</summary>
    public float FireDeceleration { get; set; }

    public int SpyRange { get; set; }
    public int FollowRange { get; set; }

    /// <summary>50 is one world unit per second.</summary>
    public float Spd { get; set; }

    public float Sta { get; set; }
    public float Hp { get; set; }
    public float Atk { get; set; }
    public float Def { get; set; }
    public float Crit { get; set; }
    public float ACrit { get; set; }
    public float Cspd { get; set; }
    public float Inte { get; set; }
    public float Cry { get; set; }

    [RefersTo<NpcWeaponsVo>]
    public int UseWeapon1 { get; set; }

    [RefersTo<NpcWeaponsVo>]
    public int UseWeapon2 { get; set; }

    /// <summary>A grenade.</summary>
    [RefersTo<ItemVo>]
    public int UseItem { get; set; }

    public int ItemCount { get; set; }

    /// <summary>A boss's entrance.</summary>
    [RefersTo<PerformanceVo>]
    public int BrushPerformance { get; set; }

    public int BrushTime { get; set; }

    /// <summary>Milliseconds it lives; 0 without limit.</summary>
    public int VehicleTime { get; set; }

    public int CollisionType { get; set; }
    public int AngleVelocity { get; set; }
    public int FollowDead { get; set; }
    public int LimitNum { get; set; }

    [RefersTo<PerformanceVo>]
    public int DiePerformance { get; set; }
}
