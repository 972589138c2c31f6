using Vyr.Battle.Actors;
using Vyr.Rendering;

namespace Vyr.Battle.Skills;

/// <summary>The aim of one cast, as its indicator needs it.</summary>
public sealed class IndicatorSetting
{
    /// <summary>For a skill that aims at a point, its length is the share of the range.</summary>
    public Vector3 direction;

    // Metres, and degrees for the angle.
    public float targetRange;
    public float targetArea;
    public float targetAngle;

    // Of the skill's projectile; 0 without one.
    public float speed;
    public float projectWidth;

    /// <summary>The projectile flies in an arc.</summary>
    public bool isThrown;

    /// <summary>Where a throw starts.</summary>
    public CHARACTER_HOOK_TRANSFORM hook;

    public Agent agent = null!;
}

/// <summary>
/// Shows on the ground where the skill that the local player aims will go, and marks the enemies that it would reach. The battle
/// has one of each kind: <see cref="Init"/> begins an aim, and <see cref="Detect"/> follows it every frame.
/// </summary>
public abstract class SkillIndicator : Component
{
    protected const int rayCastMask = ~CollisionUtil.IgnoreRaycast;

    /// <summary>The enemies that it has marked.</summary>
    private readonly List<Agent> pendingAgents = [];

    private readonly Overlap caster = new();

    public bool IsShow => Object.ActiveSelf;

    protected IndicatorSetting setting { get; private set; } = new();

    public IndicatorSetting GetIndicatorSetting() => setting;

    public virtual void Init(IndicatorSetting aim)
    {
        setting = aim;
        Show(false);
    }

    public abstract void Detect();

    public virtual void Show(bool show)
    {
        Object.SetActive(show);
        if (show)
            return;
        foreach (var marked in pendingAgents)
            marked.OrNull()?.SetTargetIndicator(false);
        pendingAgents.Clear();
    }

    /// <summary>A sector for a skill with an angle, else a strip.</summary>
    public bool CheckInIndicatorRange(Agent agent)
    {
        var local = Object.ToLocal(agent.Position);
        if (setting.targetAngle > 0)
            return local.Length() <= setting.targetRange && Mathx.Angle(local, Mathx.Forward) <= setting.targetAngle / 2;
        return Math.Abs(local.X) <= setting.projectWidth / 2 && local.Z > 0 && local.Z <= setting.targetRange;
    }

    /// <summary>Marks the enemies that have come into the area, and unmarks those that have left it.</summary>
    public void ShowTargetIndicator()
    {
        caster.OverlapSphere(setting.agent.Position, setting.targetRange, CollisionUtil.Actor);
        for (var i = 0; i < caster.Count; i++)
        {
            if (caster[i].Get<Agent>() is not { } found || found.Camp == setting.agent.Camp || pendingAgents.Contains(found))
                continue;
            if (!Agent.IsValidTarget(found) || !CheckInIndicatorRange(found))
                continue;
            found.SetTargetIndicator(true);
            pendingAgents.Add(found);
        }
        for (var i = pendingAgents.Count - 1; i >= 0; i--)
        {
            if (!pendingAgents[i].IsDestroyed && CheckInIndicatorRange(pendingAgents[i]))
                continue;
            pendingAgents[i].OrNull()?.SetTargetIndicator(false);
            pendingAgents.RemoveAt(i);
        }
    }

    /// <summary>Stands at the caster's feet and looks along the aim.</summary>
    protected void FollowCaster() => Object.SetPose(setting.agent.Position, Mathx.LookRotation(setting.direction));
}
