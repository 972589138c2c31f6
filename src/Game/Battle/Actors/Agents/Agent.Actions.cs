namespace Vyr.Battle.Actors;

/// <summary>Actions that reach the logical object through its agent.</summary>
public abstract partial class Agent
{
    /// <summary>An unbound agent drops the action.</summary>
    public void ActionAdd(AgentAction action) => agentLogicData?.ActionAdd(action);

    /// <summary>An action whose fields all keep their defaults.</summary>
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

    /// <summary>Shows a hit without an attacker; the caller writes the health.</summary>
    internal void AddInjury(int damage, Vector3 dir)
    {
        var injury = AgentActionFactory.Create<AgentActionInjury>();
        injury.damage = damage;
        injury.dir = dir;
        injury.damageScale = 1;
        ActionAdd(injury);
    }

    /// <param name="position">Zero for where it fell.</param>
    internal void AddReborn(Vector3 position)
    {
        var reborn = AgentActionFactory.Create<AgentActionReborn>();
        reborn.Position = position;
        ActionAdd(reborn);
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
                AddReborn(input.pos);
                break;
        }
    }
}
