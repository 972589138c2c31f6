namespace Vyr.Battle;

/// <summary>Actions that reach the logical object through its agent.</summary>
public abstract partial class Agent
{
    /// <summary>An unbound agent drops the action.</summary>
    public void ActionAdd(AgentAction action) => agentLogicData?.ActionAdd(action);

    /// <summary>For actions whose listeners read no field.</summary>
    public void ActionAdd<T>() where T : AgentAction, new() => ActionAdd(AgentActionFactory.Create<T>());

    /// <summary>A direction as actions and room messages carry it: whole degrees from the x axis, 1 to 360.</summary>
    public static ushort AngleOf(Vector3 dir) => Utils.AngleAroundAxisRange360(Mathx.Right, dir, -Mathx.Up);

    internal void AddAim(Vector3 dir)
    {
        var aim = AgentActionFactory.Create<AgentActionAim>();
        aim.Dir = dir;
        aim.Angle = AngleOf(dir);
        aim.Position = Position + dir;
        ActionAdd(aim);
    }

    internal void AddAutoFire(Vector3 dir)
    {
        var fire = AgentActionFactory.Create<AgentActionAutoFire>();
        fire.Dir = dir;
        fire.Position = Position + dir;
        ActionAdd(fire);
    }

    /// <summary>Replays a death, reset or respawn from the server; every other input is ignored.</summary>
    internal void ReplayLifeInput(in ServerCharacterInput input)
    {
        switch (input.actionId)
        {
            case CHARACTER_ACTION.ACTION_DIE:
                ActionAdd<AgentActionDeath>();
                break;
            case CHARACTER_ACTION.ACTION_RESETSTATUS:
                var reset = AgentActionFactory.Create<AgentActionResetStatus>();
                reset.Position = input.pos;
                ActionAdd(reset);
                break;
            case CHARACTER_ACTION.ACTION_REBORN:
                var reborn = AgentActionFactory.Create<AgentActionReborn>();
                reborn.Position = input.pos;
                ActionAdd(reborn);
                break;
        }
    }
}
