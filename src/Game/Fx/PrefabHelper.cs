namespace Vyr;

/// <summary>Looks up what a performance consists of.</summary>
public static class PrefabHelper
{
    /// <summary>The template of a performance's effect, or null.</summary>
    public static string? GetPrefabNameByPerformanceId(int id)
    {
        if (PerformanceCfgMgr.instance.GetConfig(id) is not { } performance)
        {
            Log.Write(LogLevel.ERROR, "Can not find Performance data with id : {0}!", id);
            return null;
        }
        if (performance.EffectId > 0) return PrefabEffectCfgMgr.instance.GetConfig(performance.EffectId)?.PrefabName;
        Log.Write("The Performance data with id : {0} does not fill in effct_id!", id);
        return null;
    }
}
