// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using System.Xml.Serialization;
using Vyr.Lobby;

namespace Vyr.App;

/// <summary>Encrypted save files, and lookups that log what they fail to find.</summary>
public static class exGameUtility
{
    private static string SaveKey => EncryptByKey(AppConst.SAVE_MASTERKEY, AppConst.SAVE_KEYCODE)[..32];

    public static string EncryptBytes(string key, byte[] bytes)
    {
        using var aes = Cipher(key);
        return Convert.ToBase64String(aes.EncryptEcb(bytes, PaddingMode.PKCS7));
    }

    public static string EncryptByKey(string key, string text) => EncryptBytes(key, Encoding.UTF8.GetBytes(text));
    public static string DecryptBytes(string key, byte[] bytes) => Encoding.UTF8.GetString(Decipher(key, bytes));
    public static string DecryptByKey(string key, string text) => DecryptBytes(key, Convert.FromBase64String(text));
    public static string Encrypt(string text) => EncryptByKey(SaveKey, text);
    public static string Decrypt(string text) => DecryptByKey(SaveKey, text);

    private static byte[] Decipher(string key, byte[] bytes)
    {
        using var aes = Cipher(key);
        return aes.DecryptEcb(bytes, PaddingMode.PKCS7);
    }

    private static Aes Cipher(string key)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    }

    public static void Save<T>(string name, int version, T data)
    {
        using var plain = new MemoryStream();
        FileUtilEx.WriteInt(plain, version);
        new XmlSerializer(typeof(T)).Serialize(plain, data);
        File.WriteAllText(PathOf(name), EncryptBytes(SaveKey, plain.ToArray()), Encoding.ASCII);
    }

    /// <summary>A new object when nothing was saved. The version is only reported: old files are still read.</summary>
    public static T Load<T>(string name, int version) where T : new()
    {
        var path = PathOf(name);
        if (!File.Exists(path) || new FileInfo(path).Length == 0)
            return new T();
        var plain = Decipher(SaveKey, Convert.FromBase64String(File.ReadAllText(path, Encoding.ASCII)));
        EngineLog.Info($"Load file {name}, version = {BinaryPrimitives.ReadInt32LittleEndian(plain)}");
        using var xml = new MemoryStream(plain, sizeof(int), plain.Length - sizeof(int));
        return (T)new XmlSerializer(typeof(T)).Deserialize(xml)!;
    }

    private static string PathOf(string name) => Path.Combine(GamePath.DataPath, name + ".bin");

    public static T? SafeFind<T>(string path) where T : Component
    {
        if (Scene.Find(path) is not { } found)
        {
            EngineLog.Error("Can not find gameObject at " + path);
            return null;
        }
        var component = found.Get<T>();
        if (component == null)
            EngineLog.Error($"Can not find {typeof(T).Name}at {path}");
        return component;
    }

    public static SceneObject? FindDeepChild(SceneObject target, string childName) => EngineUtil.FindChildDeep(target, childName);
    public static T? FindDeepChild<T>(SceneObject target, string childName) where T : Component =>
        FindDeepChild(target, childName)?.Get<T>();

    /// <summary>Resizes an array to that many entries; false when it already has them.</summary>
    public static bool SafeBuildArray<T>(ref T[]? array, int count)
    {
        if (array?.Length == count)
            return false;
        Array.Resize(ref array, count);
        return true;
    }

    public static void InitFXPool<T>(exGameObjectAutoPool pool, Vector3 position) where T : Component
    {
        pool.Init();
        foreach (var copy in pool.Copies)
        {
            if (copy.Get<T>() is { } effect)
                effect.Enabled = false;
            copy.Position = position;
        }
    }
}

public static class exUtility
{
    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);
}
