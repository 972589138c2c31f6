// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Battle.Actors;

/// <summary>
/// Keeps a character controller in step with a stream of states, so that collisions still apply. It serves templates that carry
/// it; the fighters of a room battle are replicated by <see cref="ComponentPlayerProxy"/> instead.
/// </summary>
public class StrictCharacter : CBehaviourBase
{
    protected CharacterController? character;
    protected AgentHuman? Owner;

    public Vector3 Velocity { get; protected set; }

    /// <summary>All zeros until a state was applied.</summary>
    public Quaternion Rotation { get; protected set; }

    public bool isStandingStill => Mathx.Normalize(Velocity) == Vector3.Zero;

    public override void Activate() => Enabled = true;

    public override void Recycle()
    {
        Enabled = false;
        Velocity = default;
        Rotation = default;
    }

    protected override void WhenCreated()
    {
        Owner = Get<AgentHuman>();
        character = Get<CharacterController>();
    }
}
