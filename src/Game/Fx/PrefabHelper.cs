using Vyr.Tables;

namespace Vyr.Rendering;

/// <summary>
/// A performance is a table row that names the effect, sound and animation of an event. This class resolves their ids.
/// </summary>
public sealed partial class PrefabHelper : CSingleton<PrefabHelper>
{
    internal const string NoEffect = "The Performance data with id : {0} does not fill in effct_id!";

    /// <summary>The template of an effect, below "Effects/".</summary>
    public static string? GetPrefaNamebByPrefabEffectId(int effectId) => Effect(effectId)?.PrefabName;

    public static string? GetPrefabNameByPerformanceId(int performanceId) => EffectOf(performanceId, LogLevel.DEBUG)?.PrefabName;

    public static PrefabEffectVo? GetPrefabEffectByPerformanceId(int performanceId) => EffectOf(performanceId, LogLevel.WARN);

    private static PrefabEffectVo? EffectOf(int performanceId, LogLevel level)
    {
        if (Performance(performanceId) is not { } performance)
            return null;
        if (performance.EffectId > 0)
            return Effect(performance.EffectId);
        Log.Write(level, NoEffect, performanceId);
        return null;
    }

    /// <summary>The template of a model; its folder depends on the kind of model.</summary>
    public static string GetPrefabNameByPrefabShapeId(int shapeId)
    {
        if (shapeId <= 0)
            return "";
        if (PrefabShapeCfgMgr.instance.GetConfig(shapeId) is { } shape)
            return shape.PrefabName;
        Log.Write(LogLevel.ERROR, "Can not find Prefab Shape data with id : {0}!", shapeId);
        return "";
    }

    public static string? GetSoundNameByPerformanceId(int performanceId)
    {
        if (Performance(performanceId) is not { } performance)
            return null;
        if (performance.SoundId > 0)
            return GetPrefabNameByPrefabSoundId(performance.SoundId);
        Log.Write(LogLevel.WARN, "The Performance data with id : {0} does not fill in sound_id!", performanceId);
        return null;
    }

    public static string? GetPrefabNameByPrefabSoundId(int soundId)
    {
        if (soundId > 0 && PrefabSoundCfgMgr.instance.GetConfig(soundId) is { } sound)
            return sound.PrefabName;
        Log.Write(LogLevel.ERROR, "PrefabSound: Cannot find soundId id :{0}!", soundId);
        return null;
    }

    public static PrefabActionVo? GetPrefabActionByPerformanceId(int performanceId)
    {
        if (performanceId <= 0 || Performance(performanceId) is not { ActionId: > 0 } performance)
            return null;
        return PrefabActionCfgMgr.instance.GetConfig(performance.ActionId);
    }

    internal static PerformanceVo? Performance(int id)
    {
        if (PerformanceCfgMgr.instance.GetConfig(id) is { } performance)
            return performance;
        Log.Write(LogLevel.ERROR, "Can not find Performance data with id : {0}!", id);
        return null;
    }

    internal static PrefabEffectVo? Effect(int id)
    {
        if (PrefabEffectCfgMgr.instance.GetConfig(id) is { } effect)
            return effect;
        Log.Write(LogLevel.ERROR, "PrefabEffect: unknown effect id :{0}!", id);
        return null;
    }

    /// <summary>Parents an object with an identity local transform, and moves it to the parent's layer.</summary>
    public static void AddChild(SceneObject? parent, SceneObject? go)
    {
        if (!parent.IsAlive() || !go.IsAlive())
            return;
        go.SetParent(parent, keepWorld: false);
        go.SetLocalPose(Vector3.Zero, Quaternion.Identity, Vector3.One);
        go.Layer = parent.Layer;
    }
}
