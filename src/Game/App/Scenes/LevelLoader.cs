using System.Collections;
using Vyr.Content;

namespace Vyr.App;

/// <summary>
/// Builds a map from its description, for battles, tutorials and the training camp. A scene runs <see cref="Build"/> in its load
/// coroutine; each yield is one frame.
/// </summary>
public sealed class LevelLoader
{
    private const int ObjectsPerFrame = 10, RenderersPerFrame = 100;

    private readonly SerializeSceneObject description;
    private readonly string sceneName;
    private readonly LoadWatch watch;

    private LevelLoader(SerializeSceneObject description, string sceneName, LoadWatch watch)
    {
        this.description = description;
        this.sceneName = sceneName;
        this.watch = watch;
    }

    /// <summary>Where the scenes differ in how they build a map.</summary>
    [Flags]
    public enum Options
    {
        /// <summary>Ten objects a frame, instead of all at once.</summary>
        SpreadObjects = 1,

        StaticBatching = 2,
        RealtimeLightmaps = 4,
        LogTimes = 8,

        Default = SpreadObjects | StaticBatching | RealtimeLightmaps,
        Battle = StaticBatching | RealtimeLightmaps | LogTimes,
        Boss = SpreadObjects,
    }

    public static string DescriptionPath(string sceneName) => $"Scene/{sceneName}/{sceneName}";

    /// <summary>Null, with a line in the log, when there is no such map.</summary>
    public static LevelLoader? Open(string sceneName)
    {
        var watch = new LoadWatch();
        if (Asset.Load<TextAsset>(DescriptionPath(sceneName)) is { } file)
            return SerializeSceneObject.Read(file) is { } description ? new(description, sceneName, watch) : null;
        EngineLog.Error($"There is no description of the scene '{sceneName}'");
        return null;
    }

    /// <summary>The battle's preloading runs between the objects and their lightmaps, while the bar is moving anyway.</summary>
    public IEnumerator Build(IEnumerator? preload = null, Options options = Options.Default)
    {
        if (options.HasFlag(Options.LogTimes))
            Log.Write("记载场景配置文件耗时：{0}", watch.Lap());
        // The empty scene's camera would stay the main one, and draw the whole map a second time.
        if (description.Cameras.Count > 0)
            SceneObject.DestroyNow(Scene.Find("/Blank Camera"));
        Place(description.Cameras);
        Place(description.Lights);
        Report("记载场景相机及灯光耗时：");
        var firstLightmap = AddLightmaps();
        Report("加载Lightmaps耗时：");
        Place(description.StaticEffects);
        Place(description.Colliders);
        for (var i = 0; i < description.SceneGos.Count; i++)
        {
            LoadOneSceneObject(description.SceneGos[i], sceneName);
            if (options.HasFlag(Options.SpreadObjects) && i % ObjectsPerFrame == 0)
                yield return null;
        }
        Report("加载场景物件耗时：");
        if (!options.HasFlag(Options.SpreadObjects))
            yield return null;
        while (preload?.MoveNext() == true)
            yield return preload.Current;
        Report("加载场景缓存耗时：");

        var known = new RendererIndex();
        for (var i = 0; i < description.MeshRenders.Count; i++)
        {
            if (!Light(description.MeshRenders[i], firstLightmap, known, options))
                continue;
            if (i % RenderersPerFrame == 0)
                yield return null;
        }
        Report("设置lightmap耗时：");
        if (options.HasFlag(Options.StaticBatching) && Scene.Find("World") is { } world)
            BatchRenderer.Combine(world);
        Report("StaticBatching耗时：");
        Place(description.Shadows);
        SetProbes();
        Report("加载阴影资源耗时：");

        void Report(string step)
        {
            if (options.HasFlag(Options.LogTimes))
                EngineLog.Info(step + Log.ObjectToString(watch.Lap()));
        }
    }

    private void Place(List<SceneGoInfo> objects)
    {
        foreach (var info in objects)
            LoadOneSceneObject(info, sceneName);
    }

    /// <summary>Instantiates one listed object under the parent it names, else under "World", else at the scene's root.</summary>
    public static void LoadOneSceneObject(SceneGoInfo info, string scene)
    {
        var file = (info.Path ?? "").Split('/')[^1].Split('.')[0];
        var template = Asset.Load<Template>($"Scene/{scene}/{file}");
        if (template == null)
        {
            EngineLog.Error($"Scene/{scene} 's {file} is null!");
            return;
        }
        var parent = string.IsNullOrEmpty(info.Parent) ? null : Scene.Find(info.Parent);
        var made = template.Instantiate(parent ?? Scene.Find("World"));
        made.Name = info.Name ?? "";
        made.SetPose(info.Pos, Mathx.Euler(info.Rotation));
        made.LocalScale = info.Scale;
    }

    /// <summary>Returns the index of the first added lightmap.</summary>
    private int AddLightmaps()
    {
        Lightmap.Mode = description.LightMapModeInfo == 0 ? LightmapMode.Plain : LightmapMode.Directional;
        if (description.LightMapInfos.Count == 0)
            return 0;
        var old = Lightmap.All;
        var added = description.LightMapInfos.Select(map =>
            new Lightmap(Picture(map.FarName), string.IsNullOrEmpty(map.NearName) ? null : Picture(map.NearName)));
        Lightmap.All = [.. old, .. added];
        return old.Count;

        Texture? Picture(string? name) => Asset.Load<Texture>($"Scene/{sceneName}/{name}");
    }

    private static bool Light(MeshRendererInfo info, int firstLightmap, RendererIndex known, Options options)
    {
        if (known.Find(info.prefabName ?? "", info.GoName ?? "") is not { } renderer)
        {
            EngineLog.Error($"找不到場景物件:{info.GoName}<MeshRenderer>組件");
            return false;
        }
        var light = info.LightMapData;
        renderer.LightmapIndex = light.Index < 0 ? -1 : light.Index + firstLightmap;
        renderer.LightmapPlace = light.ScaleOffset;
        if (!options.HasFlag(Options.RealtimeLightmaps))
            return true;
        renderer.LiveLightIndex = light.RTIndex;
        renderer.LiveLightPlace = light.RTScaleOffset;
        return true;
    }

    private void SetProbes()
    {
        if (description.BakedProbes.Count == 0)
            return;
        LightProbes.Set([.. description.BakedProbes.Select(probe => probe.Pos)], [.. description.BakedProbes.Select(Coefficients)]);

        static float[] Coefficients(SHInfo probe)
        {
            var values = new float[27];
            foreach (var entry in probe.ccList ?? [])
                if (entry is { Channel: >= 0 and < 3, Index: >= 0 and < 9 })
                    values[entry.Channel * 9 + entry.Index] = entry.ColorValue;
            return values;
        }
    }

    /// <summary>The first active mesh renderer of that name on an object or its descendants.</summary>
    public static MeshRenderer? GetMeshRendererByName(string objectName, string rendererName) =>
        new RendererIndex().Find(objectName, rendererName);

    /// <summary>A map names thousands of meshes below a few objects, so each object is searched once.</summary>
    private sealed class RendererIndex
    {
        private readonly Dictionary<string, Dictionary<string, MeshRenderer>> byObject = [];

        public MeshRenderer? Find(string objectName, string rendererName)
        {
            if (!byObject.TryGetValue(objectName, out var below))
            {
                byObject[objectName] = below = [];
                foreach (var renderer in Scene.Find(objectName)?.GetAllInChildren<MeshRenderer>() ?? [])
                    below.TryAdd(renderer.Object.Name, renderer);
            }
            return below.GetValueOrDefault(rendererName);
        }
    }
}
