namespace Engine;

public enum ParticleShape
{
    /// <summary>All from one point along the object's forward axis.</summary>
    Point,
    /// <summary>Forward from a disc, spread by an angle.</summary>
    Cone,
    Sphere,
    /// <summary>The forward half of a sphere.</summary>
    Dome,
    /// <summary>Forward from anywhere in a box.</summary>
    Box,
    /// <summary>Outwards from a ring that lies across the forward axis.</summary>
    Ring,
}

public enum ParticleFacing
{
    Camera,
    /// <summary>Drawn out along their way.</summary>
    Stretched,
    /// <summary>Flat on the ground.</summary>
    Ground,
    /// <summary>Upright, turned to the camera.</summary>
    Upright,
    /// <summary>Across the object's forward axis, as its right and up lie: sectors and strips on the ground, rings around a shot.</summary>
    Across,
}

// What designers write. Two numbers are the ends of a range in which each particle gets its own.
public sealed partial class ParticleSystem
{
    /// <summary>Seconds during which it emits; a looping one begins again.</summary>
    [Authored] public float Duration { get; set; } = 1;
    [Authored] public bool IsLooping { get; set; }

    /// <summary>Begins whenever it is switched on.</summary>
    [Authored] public bool StartsAlone { get; set; } = true;
    [Authored] public float Delay { get; set; }

    /// <summary>Particles a second, and for each unit of way.</summary>
    [Authored] public float Rate { get; set; } = 10;
    [Authored] public float RatePerUnit { get; set; }

    /// <summary>Time and number, for example "0 20, 0.1 8".</summary>
    [Authored] public Vector2[] Bursts { get; set; } = [];
    [Authored] public int Most { get; set; } = 200;

    [Authored] public ParticleShape Shape { get; set; } = ParticleShape.Cone;

    /// <summary>Radius of the disc, sphere or ring.</summary>
    [Authored] public float Radius { get; set; } = 0.1f;

    /// <summary>How far the cone opens, in degrees from its axis.</summary>
    [Authored] public float Angle { get; set; } = 15;
    [Authored] public Vector3 Box { get; set; } = Vector3.One;

    [Authored] public Vector2 LifeTime { get; set; } = Vector2.One;
    [Authored] public Vector2 Speed { get; set; } = Vector2.One;
    [Authored] public Vector2 Size { get; set; } = new(0.2f);
    [Authored] public Vector2 Turn { get; set; }

    /// <summary>Degrees a second.</summary>
    [Authored] public Vector2 Spin { get; set; }
    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>Each particle gets a colour between the two.</summary>
    [Authored] public Color? OtherColor { get; set; }

    [Authored] public Curve? SizeOverLife { get; set; }
    [Authored] public Gradient? ColorOverLife { get; set; }

    /// <summary>Share of the world's gravity; negative rises.</summary>
    [Authored] public float Gravity { get; set; }

    /// <summary>Share of the speed that is lost each second.</summary>
    [Authored] public float Drag { get; set; }

    /// <summary>Strength of a slow, irregular push, as smoke and embers have it.</summary>
    [Authored] public float Turbulence { get; set; }

    /// <summary>
    /// The layers whose solid colliders particles slide along instead of passing through. Only for particles in the world.
    /// </summary>
    [Authored] public int CollisionMask { get; set; }

    /// <summary>Particles stay in the world when the object moves on.</summary>
    [Authored] public bool IsInWorld { get; set; } = true;

    [Authored] public ParticleFacing Facing { get; set; }

    /// <summary>
    /// A depth bias: billboards are drawn nearer to the camera by this share of their size, without looking larger, so that the floor
    /// or wall they touch does not cut them along a line.
    /// </summary>
    [Authored] public float CameraOffset { get; set; }

    /// <summary>Seconds of way that a stretched particle covers, besides its size.</summary>
    [Authored] public float Stretch { get; set; } = 0.05f;

    /// <summary>The width as a share of the height, which is the size.</summary>
    [Authored] public float Width { get; set; } = 1;

    /// <summary>Columns and rows of pictures in the texture, from the upper left.</summary>
    [Authored] public Vector2 Sheet { get; set; } = Vector2.One;

    /// <summary>How often the pictures run through in a life; 0 shows one of them, chosen by chance.</summary>
    [Authored] public float SheetCycles { get; set; } = 1;
}
