using Vyr.Battle.Map;

namespace Vyr.Tutorial;

/// <summary>The camp's target marks, and which of them make up a wave. A mark is known by its index in the list.</summary>
public sealed class TrainingCampSceneEnities : Component
{
    /// <summary>The fixed id of the entity on which the hero spawns.</summary>
    public uint PlayerSpawnPoint = 10;

    private readonly List<uint> lastRoundTargetIdList = [];

    /// <summary>The wave's marks that the player has not hit; null before the first wave.</summary>
    private List<uint>? destroyTargetIdList;

    public List<MapEntity> TargetMarksList { get; } = [];

    /// <summary>Draws a wave from all marks but the last. It repeats marks of the wave before only when there are too few others.</summary>
    public List<uint> randomTargetList(uint targetCount)
    {
        var marks = Enumerable.Range(0, Math.Max(TargetMarksList.Count - 1, 0)).Select(index => (uint)index);
        List<uint> fresh = [.. marks.Except(lastRoundTargetIdList)];
        List<uint> repeated = [.. lastRoundTargetIdList];
        List<uint> newRoundTargetIdList = [];
        while (newRoundTargetIdList.Count < targetCount && fresh.Count + repeated.Count > 0)
        {
            var pool = fresh.Count > 0 ? fresh : repeated;
            var drawn = Rand.Range(0, pool.Count);
            newRoundTargetIdList.Add(pool[drawn]);
            pool.RemoveAt(drawn);
        }
        destroyTargetIdList = newRoundTargetIdList;
        lastRoundTargetIdList.Clear();
        lastRoundTargetIdList.AddRange(newRoundTargetIdList);
        return lastRoundTargetIdList;
    }

    public void ShowTarget(uint targetCount)
    {
        foreach (var index in randomTargetList(targetCount))
        {
            var mark = TargetMarksList[(int)index];
            // A mark without hit points counts as dead, and the aim assist would pass it by.
            mark.HP = MapEntityFactory.LocalHitPoints;
            mark.Reset();
            if (TrainingCampScene.Instance is { } scene)
                mark.renderCtrl?.onProjectileHitTrigger += scene.OnProjectileHitTriggerHandler;
        }
    }

    /// <summary>False after a wave that ran out of time.</summary>
    public bool IsTargetClear() => destroyTargetIdList is { Count: 0 };

    /// <returns>−1 for none.</returns>
    public int getIndexOfTargetByFixedId(int fixedId) => TargetMarksList.FindIndex(mark => mark.FixedId == fixedId);

    /// <param name="id">The mark's index.</param>
    public void DestroyTargetByFixId(uint id) => destroyTargetIdList?.Remove(id);

    /// <summary>Takes away what is left of the wave.</summary>
    public void DestroyTarget()
    {
        foreach (var index in destroyTargetIdList ?? [])
            TargetMarksList[(int)index].Destroy();
    }

    /// <summary>Without their effects, which would all go off as the loading screen lifts.</summary>
    public void CloseAllTargets()
    {
        foreach (var mark in TargetMarksList)
            mark.RecycleModel();
    }
}
