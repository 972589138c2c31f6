using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>Reads texts straight from the packer's output, without the client's asset layer.</summary>
internal static class PackFiles
{
    /// <param name="path">A logical path, such as "Database/hero".</param>
    public static string ReadText(string folder, string path)
    {
        var file = Path.Combine(folder, "Android", path.ToLowerInvariant());
        var bundle = XXTEA.DecryptAsset(File.ReadAllBytes(file), AppConst.ENCRYPTKEY, useBuffer: false)
            ?? throw new InvalidDataException($"'{file}' is damaged. Delete the folder '{folder}', and ./play makes it anew.");
        return new TextAsset(path, Bundle.Unpack(bundle).First().Bytes).Text;
    }
}
