using Newtonsoft.Json;

namespace Vyr.Content;

/// <summary>What the server says about the newest version; the client keeps it as the record of what it has installed.</summary>
public sealed class VersionInfo
{
    // A null from the server counts as an absent member.
    private static readonly JsonSerializerSettings WithoutNulls = new() { NullValueHandling = NullValueHandling.Ignore };

    public string version = "";
    public string bundle_id = "";
    public int id;

    /// <summary>A client of a lower build has to be replaced as a whole.</summary>
    public int build;
    public int platform;
    public int channel;

    /// <summary>The download page of a new client.</summary>
    public string url = "";

    /// <summary>Number of the newest patch.</summary>
    public string patch_version = "";

    /// <summary>A <see cref="PatchVersionInfo"/> as JSON text.</summary>
    public string patch_info = "";
    public string force_cdn_url = "";

    /// <summary>The base URL of the patch files.</summary>
    public string hotfix_cdn_url = "";

    internal static T? Read<T>(string text) => JsonConvert.DeserializeObject<T>(text, WithoutNulls);
}

/// <summary>The patches that lead to the newest version, by the patch number that a client has.</summary>
public sealed class PatchVersionInfo
{
    public Dictionary<string, ZipItemInfo> assets = [];

    public ZipItemInfo? GetZip(string patchVersion) => assets.GetValueOrDefault(patchVersion);

    public static PatchVersionInfo Read(string text) => (text == "" ? null : VersionInfo.Read<PatchVersionInfo>(text)) ?? new();
}

public sealed class ZipItemInfo
{
    public List<string> zipFileList = [];

    /// <summary>In bytes, all files together.</summary>
    public int zipSize;

    /// <summary>The checksum of each file in the list, in lower case.</summary>
    public string md5 = "";
}
