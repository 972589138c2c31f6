namespace Vyr;

/// <summary>Voice chat of a team. There is no voice engine on this device, so nobody hears anybody.</summary>
public sealed class VoiceChatStart : Component, ISdkInterface
{
    public void Activate() { }
    public void Destroy() { }
    public void HandleSceneExit(NScene? scene) { }
    public void HandleSceneReady(NScene? scene) { }
    public void HandleSceneEnter(NScene? scene) { }

    public void OnOpenMic(bool isOpenMic) { }
    public void OnOpenSpeaker(bool isOpenSpeaker, int voiceRoomId, Action<bool>? callBack) => callBack?.Invoke(false);
    public void SetSpeakerVolume(float vol) { }
}
