using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>
/// What a fighter fights with: a hero, a mecha or an NPC row. Riding a mecha or changing hero gives the fighter another body.
/// </summary>
internal sealed class Body
{
    public required E_ServerCharacterInitType Type { get; init; }

    /// <summary>A row of the hero table, or of the NPC table for a robot.</summary>
    public required int RowId { get; init; }

    /// <summary>The hero whose skills and growth it has.</summary>
    public required int HeroId { get; init; }

    public required float Radius { get; init; }

    /// <summary>The share of its speed that is left while it aims.</summary>
    public required float AimingSpeedShare { get; init; }

    public int SkinId { get; set; }

    /// <summary>How long a mecha or a turret lasts; 0 for ever.</summary>
    public int LifetimeMs { get; init; }

    public AttributeBlock Attributes { get; } = new((int)E_CharacterParmID.Hp, Enum.GetValues<E_CharacterParmID>().Length);
    public List<Gun> Guns { get; } = [];
    public List<SkillSlot> Skills { get; } = [];
    public List<Trait> Traits { get; } = [];

    /// <summary>What is left of a cooldown's length after learned talents and the brawl, and after what the battle has taught.</summary>
    public float CooldownShare { get; set; } = 1;
    public float GrownCooldownShare { get; set; } = 1;

    /// <summary>What the running cooldowns have still to skip.</summary>
    public float OwedCooldownMs { get; set; }

    /// <summary>A boss has none.</summary>
    public Gun? Gun { get; set; }

    public int Health { get; set; }
    public int SkillLevel { get; set; } = 1;

    /// <summary>
    /// Maximum health that clients don't know of. They give an NPC's talents at level 1, so a grown bot has more than they work out.
    /// </summary>
    public int UnlistedHealth { get; set; }

    public float this[E_CharacterParmID attribute] => Attributes.Result((int)attribute);

    public int MaxHealth => (int)MathF.Round(this[E_CharacterParmID.Hp]);
    public float HealthShare => (float)Health / MaxHealth;
    public bool IsRobot => Type == E_ServerCharacterInitType.Robot;
    public bool IsMecha => Type == E_ServerCharacterInitType.Mecha;

    /// <summary>Health on the scale of the clients' health bar.</summary>
    public int ShownHealth => UnlistedHealth == 0 ? Health : (int)MathF.Ceiling(HealthShare * (MaxHealth - UnlistedHealth));

    public float Base(E_CharacterParmID attribute) => Attributes[(int)attribute, FuncParamType.PARAM1];

    public void Restore()
    {
        Health = MaxHealth;
        foreach (var gun in Guns)
            gun.Refill();
    }
}

/// <summary>A hero's passive talent, with its trigger condition and cooldown.</summary>
internal sealed class Trait(TalentVo row)
{
    public TalentVo Row => row;
    public TraitOccasion Occasion => (TraitOccasion)row.TriggerType;
    public int Parameter { get; } = BattleTables.Whole(row.TriggerParm);
    public int CooldownMs { get; } = BattleTables.Whole(row.TriggerCd);
    public int ChancePercent { get; } = BattleTables.Whole(row.TriggerChance);
    public int ReadyAtMs { get; set; }
}

/// <summary>The talent table's trigger types.</summary>
internal enum TraitOccasion
{
    Kill = 2,
    LowHealth = 3,
    Unhurt = 4,
    TurretGone = 5,
    MechaLeft = 6,
    HitAfflicted = 7,
    EffectEnded = 8,
}
