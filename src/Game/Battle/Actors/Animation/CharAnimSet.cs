using Vyr.Battle.Weapons;
using Vyr.Content;
using Slot = Vyr.Battle.E_WeaponAssortedAnimationSlot;

namespace Vyr.Battle.Actors;

/// <summary>One character's clips, sorted by weapon family. A clip belongs to the family whose prefix its name begins with.</summary>
public sealed class CharAnimSet
{
    private const string BombPrefix = "C4_";

    private readonly AnimationClip[][] families = new AnimationClip[(int)Slot.Count][];

    public CharAnimSet(AnimationSet set)
    {
        families[(int)Slot.None] = [];
        for (var slot = Slot.Rifle; slot < Slot.Count; slot++)
            families[(int)slot] = Named(Weapon.getActionPrexByActionType((int)slot) + "_");
        c4Anims = Named(BombPrefix);
        skillAnims = [.. set.Clips.Except(families.SelectMany(clips => clips)).Except(c4Anims)];

        AnimationClip[] Named(string prefix) => [.. set.Clips.Where(clip => clip.Name.StartsWith(prefix, StringComparison.Ordinal))];
    }

    /// <summary>Everything that is the same with every gun: casts, death, respawn.</summary>
    public AnimationClip[] skillAnims { get; }

    /// <summary>Planting and defusing.</summary>
    public AnimationClip[] c4Anims { get; }

    public AnimationClip[] gunsAnims => this[Slot.Machinegun];
    public AnimationClip[] lensAnims => this[Slot.Sniper];
    public AnimationClip[] shotgunAnims => this[Slot.Shotgun];
    public AnimationClip[] riflesAnims => this[Slot.Rifle];
    public AnimationClip[] doubleAnims => this[Slot.Double];
    public AnimationClip[] flatAnims => this[Slot.Flat];
    public AnimationClip[] fireAnims => this[Slot.Fire];
    public AnimationClip[] crossbowAnims => this[Slot.Crossbow];
    public AnimationClip[] shrapnelAnims => this[Slot.Shrapnel];
    public AnimationClip[] electricAnims => this[Slot.Electric];
    public AnimationClip[] funnelAnims => this[Slot.Funnel];

    public AnimationClip[] this[Slot family] => families[(int)family];

    /// <param name="configId">The row of a hero or an NPC.</param>
    public static CharAnimSet? Load(int configId) =>
        Asset.Load<AnimationSet>($"AnimationScriptObject/anims_{configId}") is { } set ? new(set) : null;
}
