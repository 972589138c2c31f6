using Vyr.Content;

namespace Vyr.Ui;

public delegate void CloseCallback();

/// <summary>
/// A singleton screen between login and lobby. It closes by reversing its opening tween, and then runs its close callback.
/// </summary>
public abstract class ServerScreen<T> : Component where T : ServerScreen<T>
{
    protected static T? m_Instance;

    public SceneObject? parentPanel;
    public TweenScale tween = null!;

    [NotAuthored] public CloseCallback? OnCloseCallback;

    protected static void Open(string path, CloseCallback? callback)
    {
        m_Instance = Asset.Instantiate(path, null)?.Get<T>();
        if (m_Instance != null)
            m_Instance.OnCloseCallback = callback;
    }

    public static void CloseFrame()
    {
        if (m_Instance.OrNull() is not { } screen)
            return;
        if (!screen.Object.ActiveInTree)
        {
            screen.OnEnd();
            return;
        }
        screen.tween.Finished.Set(screen.OnEnd);
        screen.tween.PlayReverse();
    }

    public void OnCloseFrame(SceneObject ob) => CloseFrame();

    public void OnEnd()
    {
        OnCloseCallback?.Invoke();
        SceneObject.Destroy(Object);
    }

    protected override void WhenDestroyed()
    {
        if (m_Instance == this)
            m_Instance = null;
    }
}
