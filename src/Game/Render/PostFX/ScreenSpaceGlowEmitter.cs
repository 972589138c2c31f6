namespace Vyr.Rendering;

/// <summary>Marks an object as a source of glow, for image filters that ask.</summary>
public class ScreenSpaceGlowEmitter : Component
{
    public GlowType glowType;
    public Color color = Color.White;
    public float intensity = 1;
    public float dirIntensityFallof = 2;
    public float coneAngle = 30;
    public float maxVisDist = 30;
    public int collisionMask = -1;

    public enum GlowType { Point, Spot }

    public static HashSet<ScreenSpaceGlowEmitter> Instances { get; } = [];

    /// <summary>How many there ever were; ids are not used again.</summary>
    public static int InstanceCount { get; private set; }

    public int InstanceID { get; private set; } = -1;

    protected override void WhenCreated()
    {
        InstanceID = InstanceCount++;
        Instances.Add(this);
    }

    protected override void WhenDestroyed() => Instances.Remove(this);
}
