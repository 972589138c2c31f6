using Vyr.Battle.Weapons;

namespace Vyr.Battle.Actors;

/// <summary>Tells the local player's weapons once that the aiming pose is reached.</summary>
public sealed class AimState : StateCallback
{
    // As a share of the state's clip.
    private const float ReadyTime = 0.15f;

    private ComponentWeaponsOwner? weapon;
    private bool isAimingReady;

    protected override void WhenEntered(Animator animator, in StateInfo state, int layer)
    {
        weapon = weapon.OrNull() ?? animator.Get<ComponentWeaponsOwner>();
        isAimingReady = false;
    }

    protected override void EachUpdate(Animator animator, in StateInfo state, int layer)
    {
        if (isAimingReady || state.Time < ReadyTime || !weapon.IsAlive())
            return;
        isAimingReady = true;
        weapon.OnAimingPose();
    }

    protected override void WhenLeft(Animator animator, in StateInfo state, int layer) => isAimingReady = false;
}

/// <summary>Ends a turn in place, so that the next one can start.</summary>
public sealed class TurnningState : StateCallback
{
    protected override void WhenLeft(Animator animator, in StateInfo state, int layer) =>
        animator.Get<SimActor>()?.AnimState_FinishTurnning();
}

// Controllers may name these; they only mark their states.
public sealed class HurtState : StateCallback;

public sealed class ReclaimWeaponState : StateCallback;

public sealed class ReloadState : StateCallback;

public sealed class ChangeWeaponState : StateCallback;

public sealed class FireState : StateCallback;

/// <summary>Lets scripts and messages play a state of the object's animator by name.</summary>
public sealed class AnimationController : Component
{
    private Animator? _mAnimation;

    public void Play(string aniName) => _mAnimation?.Play(aniName);

    protected override void WhenStarted() => _mAnimation = Get<Animator>();
}
