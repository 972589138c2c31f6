namespace Vyr;

/// <summary>Calls back every frame, or at an interval of game time. A removed timer ends with the next frame.</summary>
public class ActionTimer : Component
{
    private static ActionTimer? shared;

    private readonly List<Timer> timers = [];
    private readonly List<int> removalPending = [];
    private int idCounter;

    public static ActionTimer timer
    {
        get
        {
            if (!shared.IsAlive())
                new SceneObject(nameof(ActionTimer)) { SurvivesSceneLoads = true }.Add<ActionTimer>();
            return shared!;
        }
    }

    protected override void WhenCreated() => shared = this;

    public int AddTimer(float rate, Action callBack) => AddTimer(rate, 0, callBack);

    /// <summary>With 0 ticks the timer runs until it is removed.</summary>
    public int AddTimer(float rate, int ticks, Action callBack)
    {
        timers.Add(new Timer(++idCounter, Math.Max(rate, 0), Math.Max(ticks, 0), callBack));
        return idCounter;
    }

    public void RemoveTimer(int id) => removalPending.Add(id);

    protected override void EachFrame()
    {
        foreach (var id in removalPending)
        {
            var index = timers.FindIndex(one => one.id == id);
            if (index >= 0)
                timers.RemoveAt(index);
        }
        removalPending.Clear();
        for (var i = 0; i < timers.Count; i++)
            if (timers[i].Tick())
                RemoveTimer(timers[i].id);
    }

    private sealed class Timer(int id, float rate, int ticks, Action callBack)
    {
        public readonly int id = id;
        private int ticksElapsed;
        private float last;
        private bool isActive = true;

        /// <summary>True once it has made its last call.</summary>
        public bool Tick()
        {
            last += Clock.FrameTime;
            if (!isActive || last < rate)
                return false;
            last = 0;
            ticksElapsed++;
            try
            {
                callBack();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, nameof(ActionTimer));
            }
            isActive = ticks == 0 || ticksElapsed < ticks;
            return !isActive;
        }
    }
}
