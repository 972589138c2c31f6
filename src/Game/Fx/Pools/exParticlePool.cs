// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Content;

namespace Vyr.Rendering;

/// <summary>Ring buffers of particle effects by name. All names share one ring index.</summary>
public class exParticlePool
{
    private const string path = "Data/particlePoolData";
    private const string All = "All";

    private readonly Dictionary<string, exGameObjectAutoPool> dic = [];
    private int idx;

    public void Init()
    {
        if (Asset.Instantiate<ParticlePoolData>(path) is not { } data)
        {
            EngineLog.Error($"Load Particle Data is null! path:{path}");
            return;
        }
        foreach (var effect in data.particles)
            Add(effect.id, effect.size);
    }

    public void Add(string id, int size)
    {
        var template = Asset.Load<Template>(AssetLoader.particleFXPath + id);
        if (template == null)
            EngineLog.Error($"Load ParticleFx ID {id} is Null!");
        (dic[id] = new()).Init(template, size);
        idx = 0;
    }

    public SceneObject? Request(string id) => Next(id).Request();
    public SceneObject? Request(string id, Vector3 position) => Next(id).Request(position);
    public SceneObject? Request(string id, Vector3 position, Quaternion rotation) => Next(id).Request(position, rotation);

    public T? Request<T>(string id) where T : Component => Next(id).Request<T>();
    public T? Request<T>(string id, Vector3 position) where T : Component => Next(id).Request<T>(position);
    public T? Request<T>(string id, Vector3 position, Quaternion rotation) where T : Component => Next(id).Request<T>(position, rotation);

    private exGameObjectAutoPool Next(string id)
    {
        var ring = dic[id];
        ring.idx = idx < ring.size ? idx : 0;
        idx = ring.idx + 1;
        return ring;
    }

    public void Reset(string id)
    {
        foreach (var ring in Named(id))
            ring.Reset();
        idx = 0;
    }

    public void Reset<T>(string id) where T : Component
    {
        foreach (var ring in Named(id))
            ring.Reset<T>();
        idx = 0;
    }

    public void AllReset() => Reset(All);

    /// <summary>Leaves the ring index as it is.</summary>
    public void AllReset<T>() where T : Component
    {
        foreach (var ring in dic.Values)
            ring.Reset<T>();
    }

    private IEnumerable<exGameObjectAutoPool> Named(string id) => id == All ? dic.Values : [dic[id]];
}
