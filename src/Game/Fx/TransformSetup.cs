namespace Vyr.Rendering;

/// <summary>The attachment points of a fighter's model, for effects and guns.</summary>
public enum CHARACTER_HOOK_TRANSFORM
{
    None,
    LeftHand,
    RightHand,
    LeftFoot,
    RightFoot,
    LeftClavicle,
    RightClavicle,
    LeftCrotch,
    RightCrotch,
    Chest,
    Head,
    WeaponShell,
    WeaponMuzzle,
    Bottom,
    LeftWeaponMuzzle,
    WeaponBody,
    Shadow,
    Dummy_Shoot_R,
    Dummy_Shoot_L,
}

/// <summary>
/// A model's attachment points. One that the template does not set is looked up by its name.
/// </summary>
public sealed class TransformSetup : Component
{
    public Animator? animator;
    public SceneObject? upperBody, hips, rightHandHook, leftHandHook, Dummy_L_Foot, Dummy_R_Foot, Dummy_L_Clavice, Dummy_R_Clavice,
        Dummy_L_Crotch, Dummy_R_Crotch, Dummy_Chest, Dummy_Head, Dummy_Bottom, Dummy_Shadow, Dummy_Shoot_R, Dummy_Shoot_L;

    protected override void WhenCreated() => FindHooks();

    /// <summary>Components that are created before this one call it too.</summary>
    public void FindHooks()
    {
        if (!animator.IsAlive())
            animator = Object.GetInChildren<Animator>(includeInactive: true);
        Find(ref upperBody, nameof(upperBody));
        Find(ref hips, nameof(hips));
        Find(ref rightHandHook, nameof(rightHandHook));
        Find(ref leftHandHook, nameof(leftHandHook));
        Find(ref Dummy_L_Foot, nameof(Dummy_L_Foot));
        Find(ref Dummy_R_Foot, nameof(Dummy_R_Foot));
        Find(ref Dummy_L_Clavice, nameof(Dummy_L_Clavice));
        Find(ref Dummy_R_Clavice, nameof(Dummy_R_Clavice));
        Find(ref Dummy_L_Crotch, nameof(Dummy_L_Crotch));
        Find(ref Dummy_R_Crotch, nameof(Dummy_R_Crotch));
        Find(ref Dummy_Chest, nameof(Dummy_Chest));
        Find(ref Dummy_Head, nameof(Dummy_Head));
        Find(ref Dummy_Bottom, nameof(Dummy_Bottom));
        Find(ref Dummy_Shadow, nameof(Dummy_Shadow));
        Find(ref Dummy_Shoot_R, nameof(Dummy_Shoot_R));
        Find(ref Dummy_Shoot_L, nameof(Dummy_Shoot_L));
    }

    private void Find(ref SceneObject? hook, string name)
    {
        if (!hook.IsAlive())
            hook = Object.FindDeep(name);
    }

    /// <summary>Despite the name, true activates the attachment points, with everything attached to them.</summary>
    public void HideDummy(bool isHide)
    {
        ReadOnlySpan<SceneObject?> hooks =
        [
            rightHandHook, leftHandHook, Dummy_L_Foot, Dummy_R_Foot, Dummy_L_Clavice, Dummy_R_Clavice, Dummy_L_Crotch, Dummy_R_Crotch,
            Dummy_Chest, Dummy_Head, Dummy_Bottom, Dummy_Shadow, Dummy_Shoot_R, Dummy_Shoot_L,
        ];
        foreach (var hook in hooks)
            hook?.SetActive(isHide);
    }
}
