using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>
/// An area that hides fighters from their enemies, unless a friend of the local player stands in it too. It only keeps the
/// agents' hide counts and exposure flags; the agents decide how they are drawn.
/// </summary>
public sealed class MapHideZoneCtrl : MapEntityCtrl
{
    /// <summary>Seconds that an enemy stays exposed after the last friend has left.</summary>
    public const int hideAgainTime = 3;

    private const int MaxColliders = 20;

    private readonly List<Agent> agentsInZone = [];

    /// <summary>Objects in the area that carry no agent.</summary>
    private readonly HashSet<SceneObject> ingnoreInZone = [];

    private readonly Overlap caster = new(MaxColliders);
    private bool playerInZone;

    private static Agent? HeroAgent => BattleDataMgr.instance?.BattleHero?.agent.OrNull();

    protected override void WhenCreated()
    {
        base.WhenCreated();
        Frustum.SetupCamera(GameCamera.Instance, Frustum.CameraFar);
    }

    protected override void EachFrame()
    {
        if (isRecycle || BattleDataMgr.instance is not { IsBattleEnd: false })
            return;
        UpdateExposedAgents();
        UpdateHizeZone();
    }

    /// <summary>A round's end removes the zone; its members would otherwise stay hidden wherever they go.</summary>
    public override void Recycle()
    {
        while (agentsInZone.Count > 0)
            AgentLeave(agentsInZone[^1]);
        base.Recycle();
    }

    public void UpdateExposedAgents()
    {
        var now = Clock.RealTime;
        foreach (var member in agentsInZone)
        {
            if (member.IsDestroyed || !member.IsAlive)
                continue;
            if (playerInZone)
            {
                member.IsExposed = member.agentLogicData is not BattleCharacterBase { IsInvisible: true };
                if (member.IsExposed)
                    member.LastExposedTime = now;
            }
            else if (member.IsExposed && now - member.LastExposedTime >= hideAgainTime && member.IsEnemy(HeroAgent))
            {
                member.IsExposed = false;
                member.IsAlpha = false;
            }
        }
    }

    public void UpdateHizeZone()
    {
        FindDeathEnities();
        FindEnterEnities();
        FindExitEntities();
    }

    public void AgentEnter(Agent agent)
    {
        agent.HideCount++;
        playerInZone |= IsFriend(agent);
        if (!agentsInZone.Contains(agent))
            agentsInZone.Add(agent);
    }

    public void AgentLeave(Agent agent) => Release(agent, Math.Max(agent.HideCount - 1, 0));

    /// <summary>The dead are out of every zone at once.</summary>
    public void AgentDeath(Agent agent) => Release(agent, 0);

    public static bool IsAgentDeath(Agent agent) =>
        agent.IsDestroyed || agent.agentLogicData == null || (agent.agentLogicData.health < 1 && agent is not MapEntityCtrl)
            || !agent.IsAlive;

    private static bool IsFriend(Agent agent) => agent is AgentHuman { IsDestroyed: false } && (agent.IsOwner || !agent.IsEnemy(HeroAgent));

    private void Release(Agent agent, int hideCount)
    {
        agent.HideCount = hideCount;
        agentsInZone.Remove(agent);
        playerInZone = agentsInZone.Exists(IsFriend);
    }

    private void FindDeathEnities()
    {
        for (var i = agentsInZone.Count - 1; i >= 0; i--)
            if (IsAgentDeath(agentsInZone[i]))
                AgentDeath(agentsInZone[i]);
    }

    private void FindEnterEnities()
    {
        var reach = TriggerCollider switch
        {
            BoxCollider box => Math.Max(box.Bounds.Extents.X, box.Bounds.Extents.Z) + TriggersVo.AreaMargin,
            SphereCollider sphere => sphere.Radius,
            _ => 0,
        };
        if (reach <= 0)
            return;
        caster.OverlapSphere(TriggerCollider!.Object.Position, reach, CollisionUtil.Actor | CollisionUtil.Trigger);
        for (var i = 0; i < caster.Count; i++)
        {
            var found = caster[i].Object;
            if (found == Object || ingnoreInZone.Contains(found) || !Contains(found.Position))
                continue;
            if (found.Get<Agent>() is not { } agent)
                ingnoreInZone.Add(found);
            else if (agent is not MapHideZoneCtrl && !agentsInZone.Contains(agent) && !IsAgentDeath(agent))
                AgentEnter(agent);
        }
    }

    private void FindExitEntities()
    {
        for (var i = agentsInZone.Count - 1; i >= 0; i--)
            if (!Contains(agentsInZone[i].Position))
                AgentLeave(agentsInZone[i]);
    }

    /// <summary>A box reaches up and down without end; a sphere does not.</summary>
    private bool Contains(Vector3 point)
    {
        if (TriggerCollider is SphereCollider sphere)
            return Vector3.Distance(point, sphere.Object.Position) <= sphere.Radius;
        if (TriggerCollider is not BoxCollider { Bounds: var bounds })
            return true;
        var offset = Vector3.Abs(point - bounds.Center);
        return offset.X <= bounds.Extents.X + TriggersVo.AreaMargin && offset.Z <= bounds.Extents.Z + TriggersVo.AreaMargin;
    }
}
