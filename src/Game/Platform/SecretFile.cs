using System.Security.Cryptography;
using System.Text.Json;

namespace Vyr.Sdk;

/// <summary>Private storage for passwords.</summary>
public interface ISecretStore
{
    /// <summary>Null when there is none.</summary>
    string? Read(string name);

    void Write(string name, string text);
}

/// <summary>
/// For systems without a keyring: an encrypted file beside its key, both readable by their owner only. The cipher keeps the passwords out
/// of backups, searches and a mistaken upload of either file.
/// </summary>
public sealed class SecretFile(Func<string> folder) : ISecretStore
{
    private const int KeySize = 32;

    private string DataFile => Path.Combine(folder(), "secrets.bin");
    private string KeyFile => Path.Combine(folder(), "secrets.key");

    public string? Read(string name) => ReadAll()?.GetValueOrDefault(name);

    public void Write(string name, string text)
    {
        if (ReadAll() is not { } all)
            return;
        all[name] = text;
        WriteAll(all);
    }

    public void Forget(string name)
    {
        if (ReadAll() is { } all && all.Remove(name))
            WriteAll(all);
    }

    private void WriteAll(Dictionary<string, string> all)
    {
        try
        {
            var plain = JsonSerializer.SerializeToUtf8Bytes(all);
            var bytes = new byte[AesGcm.NonceByteSizes.MaxSize + AesGcm.TagByteSizes.MaxSize + plain.Length];
            var (nonce, tag, cipher) = Split(bytes);
            RandomNumberGenerator.Fill(nonce.Span);
            using var aes = new AesGcm(Key(), AesGcm.TagByteSizes.MaxSize);
            aes.Encrypt(nonce.Span, plain, cipher.Span, tag.Span);
            Save(DataFile, bytes);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or CryptographicException)
        {
            EngineLog.Error("The login can't be remembered: " + error.Message);
        }
    }

    /// <summary>Null while another program holds the file: nothing may be written over what it says.</summary>
    private Dictionary<string, string>? ReadAll()
    {
        try
        {
            if (!File.Exists(DataFile))
                return [];
            var (nonce, tag, cipher) = Split(File.ReadAllBytes(DataFile));
            var plain = new byte[cipher.Length];
            using var aes = new AesGcm(Key(), AesGcm.TagByteSizes.MaxSize);
            aes.Decrypt(nonce.Span, cipher.Span, tag.Span, plain);
            return JsonSerializer.Deserialize<Dictionary<string, string>>(plain) ?? [];
        }
        catch (Exception error) when (FileErrors.IsInUse(error))
        {
            EngineLog.Warn("The remembered logins can't be read at the moment: " + error.Message);
            return null;
        }
        catch (Exception error)
            when (error is IOException or UnauthorizedAccessException or CryptographicException or JsonException or ArgumentException)
        {
            EngineLog.Warn("The remembered logins can't be read and are forgotten: " + error.Message);
            return [];
        }
    }

    private static (Memory<byte> Nonce, Memory<byte> Tag, Memory<byte> Cipher) Split(Memory<byte> bytes)
    {
        int nonce = AesGcm.NonceByteSizes.MaxSize, tag = AesGcm.TagByteSizes.MaxSize;
        return (bytes[..nonce], bytes.Slice(nonce, tag), bytes[(nonce + tag)..]);
    }

    private byte[] Key()
    {
        if (File.Exists(KeyFile) && File.ReadAllBytes(KeyFile) is { Length: KeySize } known)
            return known;
        var key = RandomNumberGenerator.GetBytes(KeySize);
        Save(KeyFile, key);
        return key;
    }

    /// <summary>The file never exists with wider rights, nor half written.</summary>
    public static void Save(string file, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        File.Delete(file + ".new");
        using (var stream = new FileStream(file + ".new", options))
            stream.Write(bytes);
        File.Move(file + ".new", file, overwrite: true);
    }
}
