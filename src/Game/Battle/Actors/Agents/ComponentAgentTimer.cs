using Vyr.Battle.Net;

namespace Vyr.Battle.Actors;

/// <summary>A fighter's clock: that of the room, or real time in battles without one.</summary>
public sealed class ComponentAgentTimer : Component
{
    private AgentHuman? Owner;

    protected override void WhenCreated() => Owner = Get<AgentHuman>();

    /// <summary>Milliseconds; after 49 days they begin again.</summary>
    public uint GetCurrentTime() => Owner?.logicalData is { isNetObject: false } ? RakNetManager.RealTime : RakNetManager.currentTime;
}
