/*
 * Simulates particles on the CPU and decides when new ones appear. Each frame BeforeCulling calls
 * Advance, which ages and moves the live particles, then moves the clock and emits what falls due
 * in that slice of time, then refreshes the bounds. Simulate drives the same Advance in small
 * steps from a fresh start. Play, Stop and Pause only set flags and the clock, which the next
 * Advance reads. Live particles occupy the first count entries of one array, which the drawing
 * code reads too.
 */
namespace Engine;

/// <summary>A CPU particle emitter that draws billboards: smoke, sparks, splashes.</summary>
public sealed partial class ParticleSystem : Renderer
{
    /// <summary>
    /// Position, Velocity and Size are in world units if IsInWorld was set at emission, otherwise
    /// in the object's local space. Angle and Spin are in radians, though the settings are in
    /// degrees.
    /// </summary>
    private struct Particle
    {
        public Vector3 Position, Velocity;
        public float Age, Life, Size, Angle, Spin, Seed;
        public Color Color;
    }

    /// <summary>
    /// Entries from count onwards are leftovers that get overwritten; the array grows in Emit and
    /// is kept when particles die.
    /// </summary>
    private Particle[] particles = [];
    private int count;
    private double time;
    /// <summary>
    /// The fraction of a particle still owed, carried between steps so that low rates are not
    /// rounded away.
    /// </summary>
    private float pendingEmission;
    private Vector3 lastPosition;
    /// <summary>
    /// While stopping, isPlaying stays true until the last particle is gone, so both flags are
    /// needed to tell whether it plays.
    /// </summary>
    private bool isPlaying, isStopping, isPaused;
    private Bounds bounds;

    public ParticleSystem() => CastsShadow = false;

    /// <summary>Whether it emits while playing.</summary>
    [Authored] public bool Emits { get; set; } = true;

    /// <summary>
    /// True from <see cref="Play"/> until <see cref="Stop"/>, or until the duration is over and the last particle has died.
    /// </summary>
    public bool IsPlaying => isPlaying && !isStopping;
    public bool IsStopped => !IsPlaying;

    /// <summary>The number of live particles.</summary>
    public int Count => count;

    /// <summary>Seconds since the start, including the delay. Setting it simulates up to that time.</summary>
    public float Time
    {
        get => (float)time;
        set => Simulate(value);
    }

    /// <summary>Restarts a finished or stopped effect. One that is playing continues.</summary>
    public void Play(bool withChildren = true)
    {
        // An effect that is still stopping counts as not playing, so it restarts its clock here
        // while its old particles live on.
        if (!IsPlaying)
        {
            time = 0;
            pendingEmission = 0;
            isPlaying = true;
            isStopping = false;
            lastPosition = Object.Position;
        }
        isPaused = false;
        if (withChildren)
            ForChildren(static system => system.Play(withChildren: false));
    }

    /// <summary>Stops emitting; live particles finish their lifetime.</summary>
    public void Stop(bool withChildren = true)
    {
        isStopping = true;
        if (withChildren)
            ForChildren(static system => system.Stop(withChildren: false));
    }

    public void Pause() => isPaused = true;

    /// <summary>Removes all particles.</summary>
    public void Clear() => count = 0;

    /// <summary>
    /// Reaches all descendants but not this object. Callers pass withChildren: false, because the
    /// recursion here already covers deeper levels.
    /// </summary>
    private void ForChildren(Action<ParticleSystem> call)
    {
        Visit(Object, call);

        static void Visit(SceneObject o, Action<ParticleSystem> call)
        {
            for (var i = 0; i < o.ChildCount; i++)
            {
                if (o.Children[i].Get<ParticleSystem>() is { } system)
                    call(system);
                Visit(o.Children[i], call);
            }
        }
    }

    /// <summary>Restarts and fast-forwards to a time.</summary>
    public void Simulate(float seconds)
    {
        Clear();
        time = 0;
        pendingEmission = 0;
        isPlaying = true;
        isStopping = false;
        lastPosition = Object.Position;
        const float step = 1 / 30f;
        // Small steps keep motion and collisions close to what frames would give, and the cap of
        // 30 seconds bounds the cost. For 0.05 seconds it takes one step of 0.033 and one of
        // 0.017; zero or less leaves the effect reset at its start.
        for (var left = Math.Min(seconds, 30); left > 0; left -= step)
            Advance(Math.Min(step, left));
    }

    protected internal override void WhenEnabled()
    {
        base.WhenEnabled();
        if (!StartsAlone)
            return;
        // Clearing the flag makes Play take its restart branch even if the effect was already set
        // playing.
        isPlaying = false;
        Play(withChildren: false);
    }

    protected internal override void WhenDisabled()
    {
        base.WhenDisabled();
        Clear();
        isPlaying = false;
    }

    protected internal override void BeforeCulling()
    {
        // Particles from a direct Emit must move and die even when the effect is not playing,
        // hence the test of count.
        if ((isPlaying || count > 0) && !isPaused)
            Advance(Clock.FrameTime);
    }

    private void Advance(float seconds)
    {
        if (seconds <= 0)
            return;
        // A pooled effect is enabled first and positioned afterwards; that jump must not count as distance travelled.
        if (time == 0)
            lastPosition = Object.Position;
        // Ageing comes before emission, so that new particles start this step at age zero and at
        // their spawn position.
        Age(seconds);
        if (isPlaying)
        {
            var before = (float)time - Delay;
            time += seconds;
            if (!isStopping && Emits)
                EmitBetween(before, (float)time - Delay);
            // Tested after emission, so a last burst in this step still keeps the effect alive
            // until its particles die.
            if (count == 0 && (isStopping || !IsLooping && time >= Delay + Duration))
                isPlaying = false;
        }
        lastPosition = Object.Position;
        UpdateBounds();
    }

    // Advances all particles and compacts the live ones in order.
    private void Age(float seconds)
    {
        var kept = 0;
        // Clamped at zero, since a large Drag or a long step would otherwise reverse the velocity.
        // Drag 2 over 0.1 seconds keeps 0.8 of it.
        var slow = Math.Max(0, 1 - Drag * seconds);
        var fall = Physics.Gravity * (Gravity * seconds);
        for (var i = 0; i < count; i++)
        {
            ref var p = ref particles[i];
            p.Age += seconds;
            if (p.Age >= p.Life)
                continue;
            p.Velocity = p.Velocity * slow + fall;
            if (Turbulence > 0)
                p.Velocity += Noise(p.Position, p.Seed, p.Age) * (Turbulence * seconds);
            // On a hit, Collide only changes the velocity; the particle stays in place for this
            // step and slides from the next.
            if (CollisionMask == 0 || !IsInWorld || !Collide(ref p, seconds))
                p.Position += p.Velocity * seconds;
            p.Angle += p.Spin * seconds;
            if (kept != i)
                particles[kept] = p;
            kept++;
        }
        count = kept;
    }

    // A particle keeps a clearance proportional to its size, and slides along the surface at reduced speed.
    private bool Collide(ref Particle p, float seconds)
    {
        const float clearance = 0.15f, slide = 0.3f;
        var reach = p.Velocity.Length() * seconds + p.Size * clearance;
        if (!Physics.RayCast(p.Position, p.Velocity, out var hit, reach, CollisionMask, Triggers.Ignore))
            return false;
        // Removes the part of the velocity along the normal, then slows the rest: (2, -3, 0) on a
        // floor with normal (0, 1, 0) becomes (0.6, 0, 0).
        p.Velocity = (p.Velocity - hit.Normal * Vector3.Dot(p.Velocity, hit.Normal)) * slide;
        return true;
    }

    /// <summary>
    /// Each component is a sine of another axis, between -1 and 1. The seed shifts the phase, so
    /// neighbouring particles drift apart.
    /// </summary>
    private static Vector3 Noise(Vector3 at, float seed, float age)
    {
        var phase = seed * 17 + age * 1.7f;
        return new(MathF.Sin(at.Y * 2.1f + phase), MathF.Sin(at.Z * 1.7f + phase * 1.3f), MathF.Sin(at.X * 2.3f - phase));
    }

    private void EmitBetween(float from, float to)
    {
        if (to < 0 || !IsLooping && from >= Duration)
            return;
        var density = Quality.Particles;
        // Time before the delay has passed is cut off by the clamp to zero. At Rate 10 and full
        // density, a step of 0.05 seconds adds 0.5, so a particle comes out every second step.
        pendingEmission += (Rate * (to - Math.Max(from, 0)) + RatePerUnit * Vector3.Distance(Object.Position, lastPosition)) * density;
        foreach (var burst in Bursts)
        {
            var at = burst.X;
            // Moves the burst to its first repetition at or after from. With Duration 2, a burst
            // at 0.5 and from 4.4, the ceiling of 1.95 is 2, which gives 4.5.
            if (IsLooping && Duration > 0)
                at += MathF.Ceiling((from - at) / Duration) * Duration;
            // The window includes its start but not its end, so a burst on the border of two steps
            // fires once. Low density still leaves at least one particle of a burst.
            if (at >= from && at < to)
                pendingEmission += MathF.Max(MathF.Round(burst.Y * density), burst.Y > 0 ? 1 : 0);
        }
        var count = (int)pendingEmission;
        pendingEmission -= count;
        Emit(count);
    }

    /// <summary>Emits particles immediately, whether or not the effect is playing.</summary>
    public void Emit(int count)
    {
        // The parameter hides the field of the same name. Requests beyond Most are dropped, not
        // postponed.
        count = Math.Min(count, Most - this.count);
        if (count <= 0)
            return;
        // Doubling from at least 16 keeps reallocations rare, and Most caps the length. It must
        // precede the ref taken below, which would otherwise point into the old array.
        if (particles.Length < this.count + count)
            Array.Resize(ref particles, Math.Min(Most, Math.Max(this.count + count, Math.Max(16, particles.Length * 2))));
        var toWorld = Object.LocalToWorld;
        var rotation = Object.Rotation;
        var scale = new Vector3(toWorld.M11, toWorld.M12, toWorld.M13).Length();
        for (; count > 0; count--)
        {
            var (position, direction) = Start();
            ref var p = ref particles[this.count++];
            p = new()
            {
                Position = position,
                Velocity = direction * RandomIn(Speed),
                Life = Math.Max(RandomIn(LifeTime), 0.01f),
                Size = RandomIn(Size),
                Angle = RandomIn(Turn) * Mathx.Deg2Rad,
                Spin = RandomIn(Spin) * Mathx.Deg2Rad,
                Seed = Rand.Cosmetic.Value,
                Color = OtherColor is { } other ? Color.Lerp(Color, other, Rand.Cosmetic.Value) : Color,
            };
            // Local particles are stored untransformed and follow the object when drawn; world
            // ones take its position, rotation and scale once, here.
            if (!IsInWorld)
                continue;
            p.Position = Vector3.Transform(position, toWorld);
            p.Velocity = rotation.Rotate(p.Velocity) * scale;
            p.Size *= scale;
        }
        UpdateBounds();
    }

    private static float RandomIn(Vector2 range) => range.X == range.Y ? range.X : Rand.Cosmetic.Range(range.X, range.Y);

    /// <summary>
    /// Gives a start point and unit direction in local space, where positive Z is forward.
    /// </summary>
    private (Vector3 Position, Vector3 Way) Start()
    {
        switch (Shape)
        {
            case ParticleShape.Cone:
                var around = Rand.Cosmetic.Range(0f, MathF.Tau);
                // The square root spreads points evenly over the disc; without it they would crowd
                // at the centre. The tilt grows with the same value: at half the radius, an Angle
                // of 15 gives 7.5 degrees.
                var radial = MathF.Sqrt(Rand.Cosmetic.Value);
                var side = new Vector3(MathF.Cos(around), MathF.Sin(around), 0);
                var (sin, cos) = MathF.SinCos(Angle * Mathx.Deg2Rad * radial);
                return (side * (radial * Radius), side * sin + Vector3.UnitZ * cos);
            case ParticleShape.Sphere:
                var direction = Rand.Cosmetic.OnUnitSphere;
                return (direction * Radius, direction);
            case ParticleShape.Dome:
                direction = Rand.Cosmetic.OnUnitSphere;
                // Folds the rear half of the sphere onto the front, so no draw is wasted.
                direction.Z = Math.Abs(direction.Z);
                return (direction * Radius, direction);
            case ParticleShape.Box:
                var inUnitCube = new Vector3(Rand.Cosmetic.Value, Rand.Cosmetic.Value, Rand.Cosmetic.Value) - new Vector3(0.5f);
                return (inUnitCube * Box, Vector3.UnitZ);
            case ParticleShape.Ring:
                around = Rand.Cosmetic.Range(0f, MathF.Tau);
                direction = new(MathF.Cos(around), MathF.Sin(around), 0);
                return (direction * Radius, direction);
            default:
                return (Vector3.Zero, Vector3.UnitZ);
        }
    }
}
