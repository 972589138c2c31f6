/*
 * Holds effect casts until a number of milliseconds has passed since their start stamp on the
 * network clock. AddDelayCallPerformance fills a pooled record and queues it; CastDuePerformances,
 * which EachStep calls after the projectiles, casts what is due and returns the record.
 * WhenCreated must have set up the pool before the first request.
 */
using Vyr.Battle.Net;
using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>Skill performances that land after a delay on the room clock.</summary>
public sealed partial class ProjectileManager
{
    private const int DelayCallPoolSize = 10;

    private readonly List<DelayPerformanceCall> m_DelayCallQueue = [];
    private readonly exPool<DelayPerformanceCall> m_DelayCallPool = new() { isAutoIncrease = true };

    /// <summary>Times are milliseconds.</summary>
    public void AddDelayCallPerformance(Vector3 destPos, uint startTime, int delayTime, int performanceId, bool isSelf, bool isHostile = false)
    {
        var call = m_DelayCallPool.Request()!;
        // Set every field here: Reset leaves the position and both flags of the last use in a
        // pooled record.
        call.DestPos = destPos;
        call.StartTime = startTime;
        call.DelayTime = delayTime;
        call.PerformanceId = performanceId;
        call.IsSelf = isSelf;
        call.IsHostile = isHostile;
        m_DelayCallQueue.Add(call);
    }

    private void CastDuePerformances()
    {
        for (var i = m_DelayCallQueue.Count - 1; i >= 0; i--)
        {
            var call = m_DelayCallQueue[i];
            // Unsigned subtraction survives a wrap of the clock: from 4294967290 to 10 is 16
            // milliseconds.
            if (unchecked(RakNetManager.currentTime - call.StartTime) < call.DelayTime)
                continue;
            m_DelayCallQueue.RemoveAt(i);
            PrefabHelper.instance.CastPerformanceEffect(call.PerformanceId, call.DestPos, call.IsSelf, call.IsHostile);
            call.Reset();
            m_DelayCallPool.Return(call);
        }
    }

    private sealed class DelayPerformanceCall
    {
        public bool IsSelf;
        public bool IsHostile;
        public int DelayTime;
        public uint StartTime;
        public Vector3 DestPos;
        public int PerformanceId;

        public void Reset()
        {
            DelayTime = 0;
            StartTime = 0;
            PerformanceId = 0;
        }
    }
}
