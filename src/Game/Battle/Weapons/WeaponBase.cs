using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

public enum E_EquipedHand
{
    None,
    RightHand,
    LeftHand,
}

/// <summary>A weapon in a fighter's hand. It is shown and hidden with its owner, and keeps the launch record of its shots.</summary>
public abstract partial class WeaponBase : Agent
{
    private const float InitialVolume = 0.8f;

    // How far up the hierarchy a dropped weapon looks for the body whose motion it inherits.
    private const int CarrierSearchDepth = 3;

    private static readonly CHARACTER_HOOK_TRANSFORM[] WeaponHooks =
    [
        CHARACTER_HOOK_TRANSFORM.WeaponMuzzle, CHARACTER_HOOK_TRANSFORM.LeftWeaponMuzzle,
        CHARACTER_HOOK_TRANSFORM.WeaponShell, CHARACTER_HOOK_TRANSFORM.WeaponBody,
    ];

    protected RigidBody? rigidBody;
    protected AudioSource? audioComponent;
    protected Weapon weaponData = null!;

    /// <summary>Only the local player's weapons have one.</summary>
    protected Indicator? indicator;

    /// <summary>Null while detached.</summary>
    public AgentHuman? Owner { get => field.OrNull(); set; }

    public E_EquipedHand EquipedHand { get; set; }
    public ComponentWeaponRenderer? Renderer { get; set; }

    /// <summary>The template that it was spawned from; a skin may change the gun's effect id in the meantime.</summary>
    internal string? PoolPath { get; set; }

    public Indicator? WeaponIndicator => indicator.OrNull();
    public bool IsDropped => rigidBody is { IsKinematic: false };
    public Weapon LogicalData => weaponData;
    public WeaponType WeaponType => weaponData.WeaponType;
    public int WeaponEffectId => weaponData.WeaponEffectId;
    public virtual E_WeaponAssortedAnimationSlot AnimationSlot => weaponData.AnimationSlot;

    /// <summary>The actor becomes the owner only with <see cref="Attach"/>.</summary>
    public virtual void Initialize(AgentHuman? actor, Weapon weaponData)
    {
        this.weaponData = weaponData;
        audioComponent = Get<AudioSource>();
        audioComponent?.Volume = InitialVolume;
        rigidBody = Get<RigidBody>();
        Renderer = Get<ComponentWeaponRenderer>();
        Renderer?.Activate();
    }

    /// <summary>A weapon has no logical object to unsubscribe from.</summary>
    public override void Recycle() { }

    public void Reset() => Detach();

    public virtual void Attach(AgentHuman actor, SceneObject? hand)
    {
        Owner = actor;
        SetLoose(false);
        Object.SetParent(hand, keepWorld: false);
        Object.LocalPosition = Vector3.Zero;
        Object.LocalRotation = Quaternion.Identity;
        Object.SetLayer(SceneLayer.Actor);
        Renderer?.SetProbeAnchor(actor.Renderer);
        SetDefault(false);
        actor.AnimComponent?.SetWeaponRelatedHook(this);
        ShowWeapon(true);
        ShowIndicator(false);
    }

    public virtual void Detach()
    {
        if (Owner is not { } owner)
            return;
        ReleaseHooks(owner);
        SetDefault(false);
        Renderer?.SetProbeAnchor(null);
        Object.SetParent(null, keepWorld: false);
        Utils.ResetTransformation(Object);
        SetLoose(false);
        ShowWeapon(false);
        ShowIndicator(false);
        Owner = null;
    }

    /// <summary>Lets the weapon fall as a rigid body, moving like its carrier.</summary>
    public void Drop()
    {
        if (rigidBody == null)
            return;
        var carrier = FindCarrier();
        SetLoose(true);
        rigidBody.Velocity = carrier?.Velocity ?? Vector3.Zero;
        rigidBody.AngularVelocity = carrier?.AngularVelocity ?? Vector3.Zero;
        Object.Parent = null;
    }

    public virtual void ShowWeapon(bool show)
    {
        if (Object.ActiveInTree != show)
            Object.SetActive(show);
    }

    public void SetDefault(bool isSemivisible) => Renderer?.SetDefault(isSemivisible);
    public void Fadeout(float timeOffs, float invert, float duration) => Renderer?.Fadeout(timeOffs, invert, duration);
    public override void SetSemivisible(bool on) => Renderer?.SetSemivisible(on);
    public override void Highlight(bool on) => Renderer?.Highlight(on);
    public override Color GetRimColor() => Owner?.GetRimColor() ?? OWNER_SEE_THROUGH;
    public override bool checkRenderAlpha() => Owner is { IsAlpha: true };
    public override bool checkVisibility() => Owner is { IsVisible: true };

    public void InitIndicator()
    {
        indicator = WeaponIndicator ?? WeaponManager.GetIndicator(AnimationSlot);
        indicator?.Init(this);
    }

    /// <summary>A pooled weapon may next serve another fighter, which must not drive the local player's indicator.</summary>
    internal void ReleaseIndicator()
    {
        WeaponIndicator?.Object.SetActive(false);
        indicator = null;
    }

    public virtual void ShowIndicator(bool show) => WeaponIndicator?.Show(show);

    public virtual void ShowIndicator(bool show, Vector3 dir) => WeaponIndicator?.Show(show, dir);

    public virtual void IndicatorAim(Vector3 direction, Vector3 assistDir)
    {
        if (WeaponIndicator is { IsShow: true } shown)
            shown.Detect(direction, assistDir);
    }

    public virtual void IndicatorAim(Vector3 direction)
    {
        if (WeaponIndicator is { IsShow: true } shown)
            shown.Detect(direction);
    }

    // A gun in hand has no collider, or it would catch shots and push its holder.
    private void SetLoose(bool isLoose)
    {
        rigidBody?.IsKinematic = !isLoose;
        rigidBody?.Get<Collider>()?.Enabled = isLoose;
    }

    private RigidBody? FindCarrier()
    {
        var ancestor = Object.Parent;
        for (var depth = 0; depth < CarrierSearchDepth && ancestor != null; depth++, ancestor = ancestor.Parent)
            if (ancestor.Get<Collider>() is { } collider)
                return collider.Body;
        return null;
    }

    // Otherwise the fighter's muzzle effects would appear on the next holder of this pooled weapon.
    private void ReleaseHooks(AgentHuman owner)
    {
        foreach (var hook in WeaponHooks)
            if (owner.hookTransformDic.GetValueOrDefault(hook)?.GetInParents<WeaponBase>() == this)
                owner.hookTransformDic[hook] = null;
    }
}
