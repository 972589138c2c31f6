using Newtonsoft.Json.Linq;

namespace Vyr.Sdk;

/// <summary>
/// Software of other makers that a build may bring along. Whoever plays the device says what there is; the client does without the rest.
/// </summary>
public static class OutsideKits
{
    public static IVoiceEngine? Voice { get; set; }
    public static IShareKit? Sharing { get; set; }
    public static IAdKit? Ads { get; set; }
    public static IAttributionKit? Attribution { get; set; }
    public static ICrashReporter? Crashes { get; set; }

    /// <summary>The address of a service that translates what others write, up to its path.</summary>
    public static string Translator { get; set; } = "";
}

public enum JoinResult { Joined = 1, TimedOut, ServerError, Failed, NetworkError }

/// <summary>Lets the players of a room talk. Its events come out of <see cref="Poll"/>.</summary>
public interface IVoiceEngine
{
    const int QuitComplete = 6, InvalidParameter = 4103;

    /// <summary>A result, the room and the member's number.</summary>
    event Action<int, string, int>? JoinRoomComplete, QuitRoomComplete;
    event Action<int[], int>? MemberVoice;

    void SetAppInfo(string id, string key, string player);
    void SetServer(string url);
    void Init();

    /// <summary>0 is talking as it happens.</summary>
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

/// <summary>Something to show others.</summary>
public sealed record ShareContent(string Text, string Title, string? ImageUrl = null, string? Site = null, string? Comment = null, int Type = 0, string[]? Recipients = null);

public delegate void ShareHandler(int request, ShareState state, SharePlatform platform, JObject? result);

/// <summary>Signs players in with their accounts elsewhere, and shows their friends there what they choose.</summary>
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

/// <summary>Shows films that players are paid for in the game.</summary>
public interface IAdKit
{
    bool IsSoundOn { set; }

    void Init(string androidId);
    void Play(bool isIncentivized, string userTag);
}

/// <summary>Knows through whom a player came to the game.</summary>
public interface IAttributionKit
{
    /// <param name="answers">Where it may put a component that hears its answers.</param>
    void Start(string key, bool isDebugging, SceneObject answers);
    void LoadConversionData();
}

/// <summary>Keeps what is known of a run that ended badly.</summary>
public interface ICrashReporter
{
    void Start(string applicationId, string channel, string version, string user, int delay);
}
