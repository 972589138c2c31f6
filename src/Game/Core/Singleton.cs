namespace Vyr;

/// <summary>
/// A component that is created on first use and lives as long as the game. Once destroyed, as on quitting, it is not created again, so
/// that nothing resurrects it during teardown.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>, new()
{
    private static readonly Lock gate = new();
    private static T? instance_;
    private static int endedWorld = -1;

    public static T? Instance
    {
        get
        {
            lock (gate)
            {
                if (instance_.IsAlive())
                    return instance_;
                if (endedWorld == Host.Generation)
                    return null;
                instance_ = Scene.First<T>() ?? new SceneObject(typeof(T).Name).Add<T>();
                instance_.Object.Root.SurvivesSceneLoads = true;
                return instance_;
            }
        }
    }

    protected override void WhenDestroyed()
    {
        if (ReferenceEquals(this, instance_))
            endedWorld = Host.Generation;
    }
}

/// <summary>A component that exists once per scene: the scene's own, or one that is made at the first use.</summary>
public abstract class SceneSingleton<T> : Component where T : SceneSingleton<T>, new()
{
    private static T? instance_;

    public static T Instance
    {
        get
        {
            if (!instance_.IsAlive())
                instance_ = Scene.First<T>() ?? new SceneObject(typeof(T).FullName!).Add<T>();
            return instance_;
        }
    }

    /// <summary>For an instance that comes with a template; it replaces one that was created on demand before.</summary>
    protected void BecomeInstance() => instance_ = (T)this;
}
