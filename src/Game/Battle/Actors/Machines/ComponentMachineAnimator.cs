namespace Vyr.Battle.Actors;

/// <summary>What the animation drivers of bosses and turrets share: death, respawn and the end of an ability.</summary>
public abstract class ComponentMachineAnimator : CBehaviourBase
{
    /// <summary>The share of the remaining way that a turning step covers in a second.</summary>
    protected const float rotationSpeed = 5;

    protected Animator animator = null!;
    protected AgentMachine owner = null!;

    public override void Activate()
    {
        owner = Get<AgentMachine>()!;
        animator = Object.GetOrAdd<Animator>();
        owner.agentLogicData?.ActionHandler.Add(OnActionHandler);
    }

    public override void Recycle()
    {
        owner.agentLogicData?.ActionHandler.Remove(OnActionHandler);
        DoAbilitesAction(0);
        animator.ResetTrigger(AnimationIDs.DEAD);
    }

    public virtual void OnActionHandler(AgentAction agentAction)
    {
        switch (agentAction)
        {
            case AgentActionReborn:
                animator.SetTrigger(AnimationIDs.REBORN);
                animator.Advance(0);
                break;
            case AgentActionDeath:
                animator.SetTrigger(AnimationIDs.DEAD);
                animator.ResetTrigger(AnimationIDs.REBORN);
                break;
            case AgentActionAbilityCancel or AgentActionAbilityFinish:
                DoAbilitesAction(0);
                break;
        }
    }

    public void DoAbilitesAction(int action) => animator.SetInt(AnimationIDs.SM_ABILITIES, action);

    /// <summary>The signed turn towards a direction on the ground, in degrees; to the right is positive.</summary>
    public float GetAngle(Vector3 dir) => Utils.AngleAroundAxis(Object.Forward, dir, Mathx.Up);

    /// <summary>Runs after the animator, once in each frame.</summary>
    public abstract void CheckPendingAnim();

    protected override void AfterFrame()
    {
        if (owner?.agentLogicData != null)
            CheckPendingAnim();
    }
}
