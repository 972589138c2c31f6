/*
 * Sorts the clips of an animation set by weapon slot and name, and puts those of the gun in hand
 * into the animator. initAnimationClips has to fill the table from activeAnimationSet before a
 * slot can be found. setWeaponRelatedAnim then swaps the clips, notes their lengths and derives
 * the playing speeds from them. The hook methods enter a gun's muzzle, shell and body points in
 * the owner's table and take them out again.
 */
using Vyr.Battle.Weapons;
using Hook = Vyr.Rendering.CHARACTER_HOOK_TRANSFORM;
using Slot = Vyr.Battle.E_WeaponAssortedAnimationSlot;

namespace Vyr.Battle.Actors;

/// <summary>The clips that fit the gun in hand, played at the gun's rate of fire and reload time.</summary>
public partial class SimActor
{
    private readonly Dictionary<Slot, Dictionary<string, AnimationClip>> m_WeaponRelatedClips = [];
    private CharAnimSet? activeAnimationSet;
    private Slot activeWeaponAnimSlot;

    // Seconds at normal speed.
    private float fireAttack2AnimLength;
    private float reloadAnimLength;
    private bool m_ReloadIsLooping;

    /// <summary>
    /// Without a weapon slot the rifle's prefix is used.
    /// </summary>
    public static string GetAnimPrefixByWeaponType(Slot animSlot) =>
        Weapon.getActionPrexByActionType((int)(animSlot == Slot.None ? Slot.Rifle : animSlot));

    public void initAnimationClips()
    {
        m_WeaponRelatedClips.Clear();
        // Slots without clips get no entry, which setAnimCtrlByWeapon reports as an error. Clip
        // names must be unique within a slot, since ToDictionary throws on a duplicate.
        for (var slot = Slot.None; slot < Slot.Count; slot++)
            if (activeAnimationSet?[slot] is { Length: > 0 } clips)
                m_WeaponRelatedClips[slot] = clips.ToDictionary(clip => clip.Name);
    }

    public void setWeaponRelatedAnim(Slot animSlot)
    {
        // Goes first: it stores the clip lengths and the loop flag that the speeds below are made
        // from.
        setAnimCtrlByWeapon(animSlot);
        UpdateWeaponFireSpd();
        // A looping reload has no fixed end to fit, so it runs at normal speed. Otherwise the clip
        // is stretched to the reload time: 2 s of clip for a reload of 4 s gives 0.5. Without a
        // positive time the ratio stays as it is.
        if (m_ReloadIsLooping)
            animator.SetFloat(AnimationIDs.RELOAD_SPEED_RATIO, 1);
        else if (logicCharacter?.CurrentRSpd is > 0 and var seconds)
            animator.SetFloat(AnimationIDs.RELOAD_SPEED_RATIO, reloadAnimLength / seconds);
    }

    public void setAnimCtrlByWeapon(Slot animSlot)
    {
        if (animSlot == activeWeaponAnimSlot)
            return;
        // An unknown slot changes nothing: the clips, lengths and slot of the last gun stay in
        // use.
        if (!m_WeaponRelatedClips.TryGetValue(animSlot, out var clips))
        {
            var hero = logicCharacter is Npc npc ? npc.NpcConfigData?.Name : logicCharacter?.configData?.Name;
            Log.Write(LogLevel.ERROR, "Cannot find weapon {0} related clips on character {1}, skin Id {2}!", animSlot, hero,
                logicCharacter?.usedSkinId);
            return;
        }
        var prefix = GetAnimPrefixByWeaponType(animSlot);
        if (clips.TryGetValue(prefix + "_Attack_2", out var fire))
            fireAttack2AnimLength = fire.Length;
        if (clips.TryGetValue(prefix + "_Reload", out var reload))
        {
            reloadAnimLength = reload.Length;
            m_ReloadIsLooping = reload.Loops;
        }
        Owner?.AnimatorOverrideComponent.ReplaceWeaponClip(clips, prefix);
        // Set only after the swap, so a slot that failed is tried again at the next call.
        activeWeaponAnimSlot = animSlot;
    }

    /// <summary>One loop of the firing clip lasts from one shot to the next.</summary>
    public void UpdateWeaponFireSpd()
    {
        // Seconds between shots. A clip of 0.5 s at an interval of 0.1 s plays at 5; a sniper gun,
        // or an interval that is missing or zero, plays at 1.
        var interval = activeWeaponAnimSlot == Slot.Sniper ? 0 : logicCharacter?.CurrentFireSpeed ?? 0;
        animator.SetFloat(AnimationIDs.FIRE_SPEED, interval > 0 ? fireAttack2AnimLength / interval : 1);
    }

    public AnimationClip? GetClipByName(string name, bool isWeaponRelated)
    {
        // Callers pass the bare name, such as Reload, and the prefix of the current slot is put
        // before it. Other names are matched as they are, among the skill clips first and then the
        // c4 clips.
        if (isWeaponRelated)
            name = $"{GetAnimPrefixByWeaponType(activeWeaponAnimSlot)}_{name}";
        var clip = isWeaponRelated
            ? m_WeaponRelatedClips.GetValueOrDefault(activeWeaponAnimSlot)?.GetValueOrDefault(name)
            : activeAnimationSet?.skillAnims.Concat(activeAnimationSet.c4Anims).FirstOrDefault(candidate => candidate.Name == name);
        if (clip == null)
            Log.Write(LogLevel.ERROR, "cannot find clip name {0} on character {1}!", name, logicCharacter?.name);
        return clip;
    }

    /// <summary>Lets effects and skills find the muzzle of a gun that was taken in hand.</summary>
    public void SetWeaponRelatedHook(WeaponBase weapon)
    {
        if (Owner == null || weapon is not WeaponGun gun)
            return;
        var hooks = Owner.hookTransformDic;
        // Only the muzzle of the gun's own hand is replaced, so guns in both hands can be entered
        // one after the other. Shell and body belong to the gun entered last.
        if (gun.EquipedHand == E_EquipedHand.LeftHand)
            hooks[Hook.LeftWeaponMuzzle] = gun.Shoot;
        if (gun.EquipedHand == E_EquipedHand.RightHand)
            hooks[Hook.WeaponMuzzle] = gun.Shoot;
        hooks[Hook.WeaponShell] = gun.transformShell;
        hooks[Hook.WeaponBody] = gun.Object;
    }

    /// <summary>The guns go back to their own pool, and from there to other fighters.</summary>
    private void ForgetWeaponHooks()
    {
        if (Owner?.hookTransformDic is not { } hooks)
            return;
        // The muzzle keys stay with null while the other two are removed, so a reader has to
        // expect both an empty entry and a missing one.
        hooks[Hook.LeftWeaponMuzzle] = null;
        hooks[Hook.WeaponMuzzle] = null;
        hooks.Remove(Hook.WeaponShell);
        hooks.Remove(Hook.WeaponBody);
    }
}
