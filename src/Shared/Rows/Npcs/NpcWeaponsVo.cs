/*
 * Holds one NPC gun per row: its effect, its type and its shooting figures. NpcHeroVo points here
 * from UseWeapon1 and UseWeapon2. The other half of this partial class reads and writes gun
 * attributes by code through GunParams, so a property can be in use without being named where it
 * is used.
 */
namespace Vyr.Tables;

/// <summary>The guns of NPCs. They don't grow.</summary>
[Table("npc_weapons")]
public partial class NpcWeaponsVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }
    public int ImgId { get; set; }

    [RefersTo<GunEffectVo>]
    public int GunEffectId { get; set; }

    /// <summary>A WeaponType.</summary>
    public int Type { get; set; }

    public float Dam { get; set; }
    public float PassDam { get; set; }
    public float Crit { get; set; }
    public float FireSpd { get; set; }
    public float BoxMagazine { get; set; }
    public float Accu { get; set; }
    public float Recoil { get; set; }
    public float Range { get; set; }
    public float Reload { get; set; }
    public float Weight { get; set; }
    public float ArmorPass { get; set; }
    public int AiHitRate { get; set; }
    public float BlastRange { get; set; }
    public float BlastParam { get; set; }
}
