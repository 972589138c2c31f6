// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Battle.Actors;

/// <summary>
/// The remote side of a <see cref="StrictCharacter"/>: applies what the object's <see cref="SmoothTransform"/>
/// extrapolates.
/// </summary>
public sealed class StrictCharacterProxy : StrictCharacter
{
    // Metres.
    private const float DeadZone = 0.2f;
    private const float Drop = -20;

    private SmoothTransform? SmoothTransform;

    public override void Recycle()
    {
        SmoothTransform?.Reset();
        base.Recycle();
    }

    /// <summary>A roll moves the fighter by itself, and one that aims or runs turns by itself.</summary>
    public void SetTransform(Vector3 Pos, Quaternion Rot, Vector3 Vel)
    {
        var fighter = Owner?.logicalData;
        var offset = Pos - Object.Position;
        if (fighter is not { IsRolling: true } && offset.Length() > DeadZone)
            character?.Move(Utils.NewY(offset, Drop));
        if (fighter is not ({ IsAiming: true } or { IsMoving: true }))
            Object.Rotation = Rot;
        Rotation = Rot;
        Velocity = Vel;
    }

    protected override void WhenStarted()
    {
        SmoothTransform = Get<SmoothTransform>();
        SmoothTransform?.SimulationType = SmoothTransform.EProxySimulationType.ForceExtrapolation;
    }

    // The zero position and the identity rotation both stand for "no state".
    protected override void EachFrame()
    {
        if (SmoothTransform is not { } smooth || !smooth.UpdateCustom())
            return;
        if (smooth.Position != Vector3.Zero && !smooth.Rotation.IsIdentity)
            SetTransform(smooth.Position, smooth.Rotation, smooth.Velocity);
    }
}
