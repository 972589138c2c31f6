namespace Engine;

public enum ParticleShape
{
    /// <summary>From one point, along the forward axis.</summary>
    Point,
    /// <summary>Forward from a disc, spread by an angle.</summary>
    Cone,
    Sphere,
    /// <summary>The forward hemisphere.</summary>
    Dome,
    /// <summary>Forward from anywhere in a box.</summary>
    Box,
    /// <summary>Outwards from a ring that lies across the forward axis.</summary>
    Ring,
}

public enum ParticleFacing
{
    Camera,
    /// <summary>Stretched along their velocity.</summary>
    Stretched,
    /// <summary>Flat on the ground.</summary>
    Ground,
    /// <summary>Upright, and rotated about the vertical axis to face the camera.</summary>
    Upright,
    /// <summary>In the plane of the object's right and up axes: for sectors and strips on the ground, and rings around a shot.</summary>
    Across,
}

// The authored settings. A Vector2 is a range from which each particle draws a random value.
public sealed partial class ParticleSystem
{
    /// <summary>The length of one emission cycle, in seconds.</summary>
    [Authored] public float Duration { get; set; } = 1;
    [Authored] public bool IsLooping { get; set; }

    /// <summary>Plays whenever it is enabled.</summary>
    [Authored] public bool StartsAlone { get; set; } = true;
    [Authored] public float Delay { get; set; }

    /// <summary>Particles per second; <see cref="RatePerUnit"/> adds particles per world unit travelled.</summary>
    [Authored] public float Rate { get; set; } = 10;
    [Authored] public float RatePerUnit { get; set; }

    /// <summary>Pairs of time and count, for example "0 20, 0.1 8".</summary>
    [Authored] public Vector2[] Bursts { get; set; } = [];
    [Authored] public int Most { get; set; } = 200;

    [Authored] public ParticleShape Shape { get; set; } = ParticleShape.Cone;

    /// <summary>Radius of the disc, sphere or ring.</summary>
    [Authored] public float Radius { get; set; } = 0.1f;

    /// <summary>The cone's half angle, in degrees.</summary>
    [Authored] public float Angle { get; set; } = 15;
    [Authored] public Vector3 Box { get; set; } = Vector3.One;

    [Authored] public Vector2 LifeTime { get; set; } = Vector2.One;
    [Authored] public Vector2 Speed { get; set; } = Vector2.One;
    [Authored] public Vector2 Size { get; set; } = new(0.2f);
    [Authored] public Vector2 Turn { get; set; }

    /// <summary>Degrees per second.</summary>
    [Authored] public Vector2 Spin { get; set; }
    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>If set, each particle gets a random colour between this and <see cref="Color"/>.</summary>
    [Authored] public Color? OtherColor { get; set; }

    [Authored] public Curve? SizeOverLife { get; set; }
    [Authored] public Gradient? ColorOverLife { get; set; }

    /// <summary>A multiplier of the world's gravity; negative values make particles rise.</summary>
    [Authored] public float Gravity { get; set; }

    /// <summary>The fraction of the velocity lost per second.</summary>
    [Authored] public float Drag { get; set; }

    /// <summary>The strength of a low-frequency noise force, for smoke and embers.</summary>
    [Authored] public float Turbulence { get; set; }

    /// <summary>The layers that particles collide with and slide along. Applies to world-space particles only.</summary>
    [Authored] public int CollisionMask { get; set; }

    /// <summary>Simulates in world space, so that particles stay behind when the object moves.</summary>
    [Authored] public bool IsInWorld { get; set; } = true;

    [Authored] public ParticleFacing Facing { get; set; }

    /// <summary>
    /// A depth bias: billboards move towards the camera by this fraction of their size, and shrink to compensate, so that nearby floors and
    /// walls do not clip them.
    /// </summary>
    [Authored] public float CameraOffset { get; set; }

    /// <summary>Turns translucent in front of <see cref="Clearings"/>, as smoke and fire should.</summary>
    [Authored] public bool Yields { get; set; }

    /// <summary>A stretched particle is lengthened by the distance that it travels in this many seconds.</summary>
    [Authored] public float Stretch { get; set; } = 0.05f;

    /// <summary>A particle's aspect ratio: width / height.</summary>
    [Authored] public float Width { get; set; } = 1;

    /// <summary>Columns and rows of the flipbook texture; frames run from the upper left.</summary>
    [Authored] public Vector2 Sheet { get; set; } = Vector2.One;

    /// <summary>Flipbook cycles per lifetime; 0 shows one random frame.</summary>
    [Authored] public float SheetCycles { get; set; } = 1;
}
