/*
 * Loads, reads and writes an archive made of a magic number, a total length, an index and the
 * assets' bytes. Load copies the archive, indexes it and registers it with Assets, which then
 * searches it by name. Get picks an entry whose kind fits the requested type, and Read
 * deserializes it and keeps the result in the entry. Unload drops the index and the bytes
 * together, after which Get returns null. Pack writes the layout that Index reads, so a change to
 * one needs the same change in the other.
 */
using System.Text;

namespace Engine;

/// <summary>
/// An archive of named assets, each deserialized on first use. The header holds the length, so trailing padding is ignored.
/// </summary>
public sealed class Bundle : EngineObject
{
    private const uint Magic = 0x31424E45; // "ENB1"

    private sealed class Entry
    {
        public required AssetKind Kind;
        /// <summary>
        /// Offset counts from the start of the archive, header included.
        /// </summary>
        public required int Offset, Length;
        public EngineObject? Loaded;
    }

    /// <summary>
    /// One name can stand for several assets of different kinds, hence the list.
    /// </summary>
    private readonly Dictionary<string, List<Entry>> entries = new(StringComparer.OrdinalIgnoreCase);
    private byte[] bytes;

    private Bundle(string name, byte[] bytes)
    {
        Name = name;
        this.bytes = bytes;
    }

    public IEnumerable<string> AssetNames => entries.Keys;

    /// <summary>Copies the bytes. Logs an error and returns null when they are not a valid bundle.</summary>
    public static Bundle? Load(string name, ReadOnlySpan<byte> bytes)
    {
        try
        {
            // Twelve bytes hold the magic number, the length and the index's count, which is all
            // that an empty bundle has.
            if (bytes.Length < 12 || BitConverter.ToUInt32(bytes) != Magic)
                throw new InvalidDataException("this is no bundle");
            var length = BitConverter.ToInt32(bytes[4..]);
            if (length < 12 || length > bytes.Length)
                throw new InvalidDataException($"{length} bytes were expected, {bytes.Length} are there");
            var bundle = new Bundle(name, bytes[..length].ToArray());
            // Indexing comes before registration, so that a bundle with a bad index throws here
            // and is never searched.
            bundle.ReadIndex();
            Assets.Register(bundle);
            return bundle;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ArgumentException or FormatException)
        {
            EngineLog.Error($"Bundle '{name}' is damaged: {error.Message}");
            return null;
        }
    }

    private void ReadIndex()
    {
        foreach (var (kind, name, offset, length) in Index(bytes))
        {
            // An unknown kind costs only its own entry; the bundle's other assets stay usable.
            if (AssetKind.Find(kind) is not { } known)
            {
                EngineLog.Warn($"Bundle '{Name}': there is no reader for assets of kind '{kind}'");
                continue;
            }
            if (!this.entries.TryGetValue(name, out var entries))
                this.entries[name] = entries = [];
            entries.Add(new() { Kind = known, Offset = offset, Length = length });
        }
    }

    /// <summary>
    /// Runs lazily, so a bad entry throws while the caller enumerates, after the entries before it
    /// were already handed out.
    /// </summary>
    private static IEnumerable<(string Kind, string Name, int Offset, int Length)> Index(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes, 8, bytes.Length - 8), Encoding.UTF8);
        for (var left = reader.ReadInt32(); left > 0; left--)
        {
            var kind = reader.ReadString();
            var name = reader.ReadString();
            int offset = reader.ReadInt32(), length = reader.ReadInt32();
            // The subtraction avoids the overflow that offset + length could cause. With 100
            // bytes, offset 90 and length 20, 90 > 80 rejects the entry.
            if (offset < 0 || length < 0 || offset > bytes.Length - length)
                throw new InvalidDataException($"'{name}' lies outside the file");
            yield return (kind, name, offset, length);
        }
    }

    /// <summary>The inverse of <see cref="Pack"/>. Thread-safe and independent of the host, for servers and tools.</summary>
    public static IEnumerable<(string Kind, string Name, byte[] Bytes)> Unpack(byte[] bytes) =>
        Index(bytes).Select(asset => (asset.Kind, asset.Name, bytes.AsSpan(asset.Offset, asset.Length).ToArray()));

    public T? Get<T>(string name) where T : EngineObject => (T?)Get(typeof(T), name);

    /// <summary>Null if there is no such asset. A corrupt one is logged and replaced by its kind's placeholder.</summary>
    public EngineObject? Get(Type type, string name)
    {
        if (IsDestroyed || !this.entries.TryGetValue(name, out var entries))
            return null;
        foreach (var entry in entries)
        {
            // The first fitting entry in index order wins, which matters when a base type is asked
            // for.
            if (type.IsAssignableFrom(entry.Kind.Type))
                return Read(name, entry);
        }
        return null;
    }

    public List<T> GetAll<T>() where T : EngineObject
    {
        List<T> found = [];
        foreach (var (name, entries) in entries)
        {
            foreach (var entry in entries)
            {
                // Each entry is read before its type is tested, so this call deserializes the
                // whole bundle.
                if (Read(name, entry) is T match)
                    found.Add(match);
            }
        }
        return found;
    }

    private EngineObject? Read(string name, Entry entry)
    {
        if (entry.Loaded.IsAlive())
            return entry.Loaded;
        try
        {
            entry.Loaded = entry.Kind.Read(name, bytes.AsSpan(entry.Offset, entry.Length).ToArray());
        }
        catch (Exception error)
        {
            EngineLog.Error($"Asset '{name}' in bundle '{Name}' is damaged: {error.Message}");
            // The placeholder is kept like a real asset, so the damage is not logged again while
            // it is alive.
            entry.Loaded = entry.Kind.Placeholder?.Invoke(name);
        }
        return entry.Loaded;
    }

    /// <summary>Frees the archive's bytes, and optionally destroys the assets that were loaded from it.</summary>
    public void Unload(bool destroyLoaded)
    {
        if (IsDestroyed)
            return;
        if (destroyLoaded)
        {
            // This must precede the clearing of the entries, through which the loaded assets are
            // found.
            foreach (var entry in entries.Values.SelectMany(entries => entries))
                entry.Loaded.OrNull()?.Release();
        }
        Assets.Unregister(this);
        entries.Clear();
        bytes = [];
        IsDestroyed = true;
    }

    public override void Release() => Unload(destroyLoaded: true);

    /// <summary>Serializes assets into a bundle.</summary>
    public static byte[] Pack(IReadOnlyList<(string Kind, string Name, byte[] Bytes)> assets)
    {
        using var index = new MemoryStream();
        using var writer = new BinaryWriter(index, Encoding.UTF8);
        // The index is written twice: its length decides where the data begins.
        WriteIndex(0);
        // The 8 bytes are the magic number and the length. One asset of kind "a", name "b" and 5
        // bytes has an index of 4 + 2 + 2 + 4 + 4 = 16 bytes, so its data begins at 24 and the
        // total is 29.
        var offset = 8 + (int)index.Length;
        // Emptying the stream also moves its position back to the start. The second pass has the
        // same length, because offsets take four bytes whatever their value.
        index.SetLength(0);
        WriteIndex(offset);
        var total = offset + assets.Sum(asset => asset.Bytes.Length);

        var bytes = new MemoryStream(total);
        bytes.Write(BitConverter.GetBytes(Magic));
        bytes.Write(BitConverter.GetBytes(total));
        index.WriteTo(bytes);
        foreach (var asset in assets)
            bytes.Write(asset.Bytes);
        return bytes.ToArray();

        void WriteIndex(int at)
        {
            writer.Write(assets.Count);
            foreach (var (kind, name, data) in assets)
            {
                writer.Write(kind);
                writer.Write(name);
                writer.Write(at);
                writer.Write(data.Length);
                at += data.Length;
            }
            writer.Flush();
        }
    }
}
