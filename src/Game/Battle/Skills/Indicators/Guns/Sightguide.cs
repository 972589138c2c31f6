// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Actors;

namespace Vyr.Battle.Skills;

/// <summary>An indicator with a weak lock of its own: a light aim assist that picks an enemy near the aim.</summary>
public class Sightguide : Indicator
{
    protected Agent? target;

    /// <summary>Metres to the locked enemy, or to what blocks the aim.</summary>
    protected float lockedDistance;

    public Agent? WeakLockEnemy => target;

    /// <summary>From the muzzle to the locked enemy, level and of length 1.</summary>
    public Vector3 WeakLockDirection { get; protected set; }

    /// <summary>Degrees from the aim to the locked enemy; negative to the left.</summary>
    public float WeakLockAngle { get; protected set; }

    /// <summary>Setting it moves the highlight.</summary>
    public Agent? Target
    {
        get => target;
        set
        {
            if (target == value)
                return;
            target.OrNull()?.Highlight(false);
            value.OrNull()?.Highlight(true);
            target = value;
        }
    }

    public override void Show(bool show)
    {
        base.Show(show);
        Target = null;
    }
}
