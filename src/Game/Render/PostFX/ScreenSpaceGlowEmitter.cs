// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Registers an object as a glow source. No filter evaluates the sources.</summary>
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

    /// <summary>The number ever created, so that ids are never reused.</summary>
    public static int InstanceCount { get; private set; }

    public int InstanceID { get; private set; } = -1;

    protected override void WhenCreated()
    {
        InstanceID = InstanceCount++;
        Instances.Add(this);
    }

    protected override void WhenDestroyed() => Instances.Remove(this);
}
