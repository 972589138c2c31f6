/*
 * Keeps an attack waiting while the boss turns. A warning starts the turn state, or turns the body
 * at once if there is no time for it; the DoAbilityAction overloads store the state to play and,
 * in one case, the cast that belongs to it. CheckPendingAnim, which the base class calls after the
 * animator in each frame, plays the stored state and launches the cast as soon as the controller
 * has left the turn. A newer state name replaces one that still waits, and activation and death
 * clear both fields.
 */
using Vyr.Battle.Skills;
using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>Turns a boss towards the attack that it has warned of, and holds the attack's animation back until the turn is over.</summary>
public class ComponentBossAnimator : ComponentMachineAnimator
{
    private const float TurnClipSeconds = 1.5f;
    private const float SmallestTurnDegrees = 5;

    // As a share of the state that is left.
    private const float Fade = 0.2f;

    private static readonly int rotationHash = Animator.Hash("Rotation");
    private static readonly int rotationValueHash = Animator.Hash("rotation");
    private static readonly int rotationSpeedHash = Animator.Hash("rotation_speed");

    private Quaternion targetDir = Quaternion.Identity;
    /// <summary>
    /// Empty means that nothing waits.
    /// </summary>
    private string pendingAnim = "";
    private SkillActionData? pendingCast;

    /// <summary>
    /// The next state counts too: while the controller still blends into the turn, the current
    /// state is the old one, and the attack would cut in.
    /// </summary>
    private bool IsTurning => animator.CurrentState().Hash == rotationHash || animator.NextState().Hash == rotationHash;

    public override void Activate()
    {
        base.Activate();
        targetDir = Object.Rotation;
        ForgetPending();
    }

    public override void OnActionHandler(AgentAction agentAction)
    {
        // For an unseen boss the kind of action decides whether the animator keeps running. It is
        // set before the base class passes the action to the animator; a visible boss keeps its
        // mode.
        if (!owner.IsVisible)
            animator.Culling = IsAttack(agentAction) ? AnimatorCulling.Always : AnimatorCulling.StopWhenUnseen;
        base.OnActionHandler(agentAction);
        switch (agentAction)
        {
            case AgentActionAbilityImmediately immediate:
                DoAbilityAction(immediate);
                break;
            case AgentActionAbilityWarn warning:
                WarnAbilityAction(warning);
                break;
            case AgentActionDeath:
                // An attack that still waits for its turn would raise the boss from the dead.
                ForgetPending();
                break;
        }
    }

    /// <summary>
    /// Stores only the animation and leaves pendingCast alone. If no state is found, the name that
    /// waited before stays.
    /// </summary>
    public virtual void DoAbilityAction(AgentActionAbilityImmediately agentAction) =>
        pendingAnim = StateOf(agentAction.skillData) ?? pendingAnim;

    public virtual void DoAbilityAction(SkillActionData cast)
    {
        // Without a state both fields stay as they were, so the cast is not queued.
        if (StateOf(cast.SkillOwner) is not { } state)
            return;
        pendingAnim = state;
        pendingCast = cast;
    }

    /// <summary>The turn takes as long as the warning.</summary>
    public void WarnAbilityAction(AgentActionAbilityWarn action)
    {
        if (action is not { Data: Vector3 direction, CurrentSkillAction: { } cast })
            return;
        var angle = GetAngle(direction);
        // A turn of up to 5 degrees to either side is left out, and the boss attacks as it stands.
        if (Math.Abs(angle) <= SmallestTurnDegrees)
            return;
        // Without a warning there is no time to spread the turn over, and the speed below would
        // divide by zero. The body takes the whole angle at once.
        if (cast.warningDuration == 0)
        {
            Object.Rotate(new(0, angle, 0));
            return;
        }
        animator.SetFloat(rotationValueHash, angle);
        // The duration is in milliseconds: a warning of 3000 plays the 1.5 s clip at half speed,
        // one of 750 at double speed.
        animator.SetFloat(rotationSpeedHash, TurnClipSeconds / (cast.warningDuration / 1000f));
        animator.CrossFade(rotationHash, Fade);
    }

    /// <summary>Whether the controller leaves out the entrance.</summary>
    public void SkipBrush(bool isSkip) => animator.SetBool("skip", isSkip);

    public void RotateAgent() => Object.Rotation = Mathx.Slerp(Object.Rotation, targetDir, Clock.FrameTime * rotationSpeed);

    public override void CheckPendingAnim()
    {
        if (pendingAnim.Length == 0 || IsTurning)
            return;
        animator.CrossFade(pendingAnim, Fade);
        // Taken out before the fields are cleared, and they are cleared before the cast, so that
        // an attack queued during the launch is not wiped.
        var cast = pendingCast;
        ForgetPending();
        if (cast != null)
            owner.skillLauncher.CastImmediatelySkill(cast);
    }

    private static bool IsAttack(AgentAction action) => action is AgentActionAbility or AgentActionAbilityPerCast
        or AgentActionAim or AgentActionAimLeave or AgentActionFire or AgentActionFireLeave or AgentActionAutoFire
        or AgentActionAutoFireLeave;

    /// <summary>
    /// Null when the skill, its performance or the prefab action is missing; callers take that as
    /// nothing to play.
    /// </summary>
    private static string? StateOf(SkillData? skill) =>
        skill?.SkillPerformance is { } look ? PrefabHelper.GetPrefabActionByPerformanceId(look.Performance1)?.Name : null;

    private void ForgetPending()
    {
        pendingAnim = "";
        pendingCast = null;
    }
}
