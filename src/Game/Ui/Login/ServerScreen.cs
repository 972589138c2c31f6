using Vyr.Content;

namespace Vyr.Ui;

public delegate void CloseCallback();

/// <summary>
/// A screen on the way from login to lobby. There is one of each; it leaves as it came, and then tells whoever opened it.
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
        if (m_Instance != null) m_Instance.OnCloseCallback = callback;
    }

    public static void CloseFrame()
    {
        if (m_Instance.OrNull() is not { } screen) return;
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
        if (m_Instance == this) m_Instance = null;
    }
}
