using static Vyr.Battle.Actors.AgentActionFactory;

namespace Vyr.Battle.Actors;

// Here and in the files beside it: Dir is a direction in the world, Angle the same in whole degrees from 1 to 360 as
// messages carry it, Position a point in the world.

public sealed class AgentActionMove() : AgentAction(E_Type.Move)
{
    public Vector3 Dir;
    public ushort Angle;

    /// <summary>One more with every new move of the local player.</summary>
    public ushort Index;

    /// <summary>Where the move starts.</summary>
    public Vector3 Position;

    public override void Reset()
    {
        Dir = default;
        Angle = 0;
        Index = 0;
        Position = default;
    }
}

public sealed class AgentActionStopMoving() : AgentAction(E_Type.Idle)
{
    /// <summary>That of the move which ends.</summary>
    public ushort Index;

    public Vector3 Position;

    public override void Reset()
    {
        Index = 0;
        Position = default;
    }
}

public sealed class AgentActionMoveto() : AgentAction(E_Type.Moveto)
{
    public Vector3 targetPos;

    public override void Reset() => targetPos = default;
}

public sealed class AgentActionRideMecha() : AgentAction(E_Type.RideMecha);

public sealed class AgentActionDiscardMecha() : AgentAction(E_Type.DiscardMecha);

public sealed class AgentActionRequestRideMecha() : AgentAction(E_Type.RequestRideMecha)
{
    /// <summary>The thing on the map that holds the mecha.</summary>
    public uint TriggerId;

    public override void Reset() => TriggerId = 0;
}

public sealed class AgentActionRequestDiscardMecha() : AgentAction(E_Type.RequestDiscardMecha);
