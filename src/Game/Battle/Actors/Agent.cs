namespace Vyr.Battle;

/// <summary>What shows an object of the battle in the scene.</summary>
public abstract partial class Agent : Component
{
    /// <summary>Seen although it stands in a hiding place.</summary>
    public bool IsExposed { get; set; }

    /// <summary>Seconds of real time.</summary>
    public float LastExposedTime { get; set; }

    /// <summary>The clock that the object's battle runs by.</summary>
    public ComponentAgentTimer? Timer { get; set; }

    /// <summary>At the feet.</summary>
    public Vector3 Position => Object.Position;
}
