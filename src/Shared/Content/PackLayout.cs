namespace Vyr.Content;

/// <summary>The layout of the packer's output folder.</summary>
public static class PackLayout
{
    /// <summary>The bundle of everything that the program must have before any content is installed.</summary>
    public const string BuiltIn = "builtin";

    /// <summary>The expansion file: a zip of everything that is installed at the first start.</summary>
    public const string Expansion = "main.1.com.vyr.client.obb";

    /// <summary>The folder of the patches, and the <see cref="VersionInfo"/> that tells a client which one it needs.</summary>
    public const string Patches = "patches", Release = "release.json";
}
