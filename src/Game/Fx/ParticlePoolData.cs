// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Which particle effects to keep ready, and how many of each.</summary>
public class ParticlePoolData : Component
{
    public ParticlePoolInfo[] particles = [];
}

[Authored]
public class ParticlePoolInfo
{
    public string id = "";
    public int size;
}
