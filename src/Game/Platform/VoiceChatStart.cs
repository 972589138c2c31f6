using System.Globalization;
using Vyr.App;
using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Lobby;

namespace Vyr.Sdk;

/// <summary>
/// Team voice chat. Opening the speaker joins the team's room first; leaving the battle leaves it. Without a voice engine it is silent.
/// </summary>
public sealed class VoiceChatStart : Component, ISdkInterface
{
    private const int PatienceMs = 15000, QuitTries = 5;

    private Action<bool>? m_CallBack;
    private IVoiceEngine? m_voiceengine;
    private string? m_roomName;
    private bool b_IsJoinRoom, b_isOpenSpeaker;

    public void Activate()
    {
        if ((m_voiceengine = OutsideKits.Voice) is not { } engine)
            return;
        engine.JoinRoomComplete += onJoinRoomComplete;
        engine.QuitRoomComplete += onQuitRoomComplete;
    }

    public void Destroy()
    {
        if (m_voiceengine is { } engine)
        {
            engine.JoinRoomComplete -= onJoinRoomComplete;
            engine.QuitRoomComplete -= onQuitRoomComplete;
        }
        m_voiceengine = null;
        b_IsJoinRoom = false;
    }

    protected override void EachFrame() => m_voiceengine?.Poll();

    protected override void WhenPaused(bool paused)
    {
        if (paused)
            m_voiceengine?.Pause();
        else
            m_voiceengine?.Resume();
    }

    /// <summary>The callback receives whether the speaker is open; closing it doesn't call back.</summary>
    public void OnOpenSpeaker(bool isOpenSpeaker, int voiceRoomId, Action<bool>? callBack)
    {
        if (!isOpenSpeaker)
        {
            b_isOpenSpeaker = false;
            m_voiceengine?.CloseSpeaker();
            return;
        }
        m_CallBack = callBack;
        if (m_voiceengine == null)
            callBack?.Invoke(false);
        else if (b_IsJoinRoom)
            OpenSpeaker();
        else
            OnJoinVoiceRoom(voiceRoomId);
    }

    private void OpenSpeaker()
    {
        m_voiceengine?.OpenSpeaker();
        b_isOpenSpeaker = true;
        m_CallBack?.Invoke(true);
    }

    /// <summary>Ignored outside a room.</summary>
    public void OnOpenMic(bool isOpenMic)
    {
        if (!b_IsJoinRoom)
            return;
        if (isOpenMic)
            m_voiceengine?.OpenMic();
        else
            m_voiceengine?.CloseMic();
    }

    /// <param name="vol">0 to 1. Counts only while the speaker is open.</param>
    public void SetSpeakerVolume(float vol)
    {
        if (b_isOpenSpeaker)
            m_voiceengine?.SetSpeakerVolume((int)MathF.Floor(vol * 100));
    }

    public void OnJoinVoiceRoom(int voiceRoomId)
    {
        if (voiceRoomId < 1 || m_voiceengine is not { } engine)
            return;
        var settings = Platform.GetKitSettings();
        engine.SetAppInfo(settings.voiceAppId, settings.voiceAppKey, Model.instance().player?.fightId ?? "");
        engine.SetServer(settings.voiceServer);
        engine.Init();
        engine.SetMode(0);
        OnJoinRoom(voiceRoomId.ToString(CultureInfo.InvariantCulture));
    }

    public void OnJoinRoom(string roomName)
    {
        if (m_voiceengine == null)
            return;
        m_roomName = roomName;
        m_voiceengine.JoinTeamRoom(roomName, PatienceMs);
    }

    /// <summary>Retries a bounded number of times while the engine is busy.</summary>
    public void OnQuitRoom()
    {
        if (m_voiceengine == null || m_roomName == null)
            return;
        for (var i = 0; i < QuitTries && m_voiceengine.QuitRoom(m_roomName, PatienceMs) == IVoiceEngine.InvalidParameter; i++)
        {
        }
    }

    private void onJoinRoomComplete(int code, string roomName, int memberID)
    {
        EngineLog.Info("加入房间code: " + code);
        if ((JoinResult)code == JoinResult.Joined)
        {
            b_IsJoinRoom = true;
            OpenSpeaker();
        }
        else if (Enum.IsDefined((JoinResult)code))
        {
            m_CallBack?.Invoke(false);
        }
    }

    private void onQuitRoomComplete(int code, string roomName, int memberID)
    {
        if (code == IVoiceEngine.QuitComplete)
            b_IsJoinRoom = false;
    }

    /// <summary>Tutorials and free-for-alls have no team room to leave.</summary>
    public void HandleSceneExit(NScene? scene)
    {
        var hasNoTeamRoom = BattleDataMgr.battleRoomData
            is { MapMode: BattleMode.IOMode or BattleMode.NewbieMode } or { FightType: (uint)FightMode.NewcomerGuide };
        if (scene is BattleScene && !hasNoTeamRoom)
            OnQuitRoom();
    }

    public void HandleSceneReady(NScene? scene) { }
    public void HandleSceneEnter(NScene? scene) { }
}
