namespace Vyr;

/// <summary>Music and the sounds of the interface.</summary>
public sealed class UIAudioManager : Component
{
    public static UIAudioManager? Instance => GameRoot.Instance?.uiAudioManager;

    public void SetUIAudioListenerEnabled(bool enabled) { }
    public void PlayBgm(int id, float volume, bool isLoop) { }
    public void StopBgm() { }
    public void StopSound() { }
}
