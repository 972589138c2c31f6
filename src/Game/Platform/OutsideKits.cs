using Newtonsoft.Json.Linq;

namespace Vyr.Sdk;

/// <summary>The third-party SDKs that a build may ship. The host program sets those it has; the client does without the rest.</summary>
public static class OutsideKits
{
    public static IVoiceEngine? Voice { get; set; }
    public static IShareKit? Sharing { get; set; }
    public static IAdKit? Ads { get; set; }
    public static IAttributionKit? Attribution { get; set; }
    public static ICrashReporter? Crashes { get; set; }
}

internal enum JoinResult { Joined = 1, TimedOut, ServerError, Failed, NetworkError }

/// <summary>Voice chat in rooms. Its events are raised from <see cref="Poll"/>.</summary>
public interface IVoiceEngine
{
    const int QuitComplete = 6, InvalidParameter = 4103;

    /// <summary>A result, the room and the member's number.</summary>
    event Action<int, string, int>? JoinRoomComplete, QuitRoomComplete;
    event Action<int[], int>? MemberVoice;

    void SetAppInfo(string id, string key, string player);
    void SetServer(string url);
    void Init();

    /// <summary>0 is real-time talk.</summary>
    void SetMode(int mode);
    void JoinTeamRoom(string room, int milliseconds);
    int QuitRoom(string room, int milliseconds);
    void OpenSpeaker();
    void CloseSpeaker();
    void OpenMic();
    void CloseMic();

    /// <summary>0 to 100.</summary>
    void SetSpeakerVolume(int volume);
    void Poll();
    void Pause();
    void Resume();
}

public enum ShareState { Begin, Success, Fail, Cancel }
public enum SharePlatform { Facebook = 10, Email = 18 }

/// <summary>A post for a social network.</summary>
public sealed record ShareContent(
    string Text, string Title, string? ImageUrl = null, string? Site = null, string? Comment = null, int Type = 0,
    string[]? Recipients = null);

public delegate void ShareHandler(int request, ShareState state, SharePlatform platform, JObject? result);

/// <summary>Social sign-in and sharing.</summary>
public interface IShareKit
{
    ShareHandler? Authorized { set; }
    ShareHandler? Shared { set; }
    ShareHandler? UserRead { set; }
    ShareHandler? FriendsRead { set; }
    ShareHandler? Followed { set; }

    void Authorize(SharePlatform platform);
    void ReadUser(SharePlatform platform);
    void Share(SharePlatform platform, ShareContent content);
    void ShowPlatforms(ShareContent content, int x, int y);
}

/// <summary>Plays rewarded video ads.</summary>
public interface IAdKit
{
    bool IsSoundOn { set; }

    void Init(string androidId);
    void Play(bool isIncentivized, string userTag);
}

/// <summary>Install attribution: which campaign brought a player.</summary>
public interface IAttributionKit
{
    /// <param name="answers">The object on which the SDK may put its callback component.</param>
    void Start(string key, bool isDebugging, SceneObject answers);
    void LoadConversionData();
}

/// <summary>Records crashes.</summary>
public interface ICrashReporter
{
    void Start(string applicationId, string channel, string version, string user, int delay);
}
