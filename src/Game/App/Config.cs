namespace Vyr.App;

/// <summary>Build and connection switches: what the client knows before it has talked to any server.</summary>
public static class Config
{
    /// <summary>The lobby's HTTP endpoint.</summary>
    public static string? authUrl;

    /// <summary>Where one JSON document with all tables and texts comes from while designers change them often.</summary>
    public static string configUrl = "http://127.0.0.1:9111/base_data";
    public static bool isUseNetConfig;

    public static bool IsEncryptWebMessage = true;

    /// <summary>Scales the battle cameras' speeds and distances.</summary>
    public static float lengthUnit = 0.05f;

    public static bool isUsingNet = true;
    public static bool isUseSdk = true;
    public static bool IsShowLoginUI = true;
    public static bool IsOpenCreateRoom = true;

    /// <summary>Starts without asking a server for the current version.</summary>
    public static bool buildTest;
    public static bool bBuildNetwork = true;

    /// <summary>The content server that players use, or the one of a developer's network.</summary>
    public static string GetDownloadUrl() => bBuildNetwork ? "http://127.0.0.1:2020/" : "http://127.0.0.1:2019/";

    public static void ChangeAuthUrl(string? strAuthUrl) => authUrl = strAuthUrl ?? authUrl;
}
