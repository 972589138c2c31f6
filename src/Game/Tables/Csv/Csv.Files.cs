// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.App;

namespace Vyr.Tables;

/// <summary>The tables in memory by name, and their binary form.</summary>
public sealed partial class Csv
{
    public const string BIN_CSV = "/BinCsv";
    public const string BIN_CSV_EXT = ".bytes";

    private const int IntKeys = (int)LPCValue.ValueType.INT;
    private const int BufferSize = 1 << 20;

    /// <summary>Room for one encoded row; held only while a table is written.</summary>
    public static byte[]? mSerBuffer;

    public static int Version { get; set; } = 2;
    public static string csvPath { get; set; } = GamePath.ASSETBUNDLES_PATH + "/";
    public static Dictionary<string, Csv?> mCsvs { get; set; } = [];

    public static Csv? Get(string name) => mCsvs.GetValueOrDefault(name);

    /// <summary>Loads a table that is built into the program and registers it under its name.</summary>
    public static Csv? AddCsv(string name)
    {
        try
        {
            var asset = Assets.TryFind<TextAsset>("BinCsv/" + name) ?? throw new FileNotFoundException("No such binary table.", name);
            using var stream = new MemoryStream(asset.Bytes);
            return mCsvs[name] = Deserialize(stream);
        }
        catch (Exception error)
        {
            EngineLog.Error(error.ToString());
            return null;
        }
    }

    public static void Unload(string name)
    {
        if (!mCsvs.Remove(name, out var csv) || csv == null)
            return;
        foreach (var row in csv.rows)
            row.Unload();
        csv.columns.Clear();
        csv.rowTypes.Clear();
        csv.rows.Clear();
        csv.mIntRowIndexs.Clear();
        csv.mStrRowIndexs.Clear();
        csv.mIntSecRowIndex.Clear();
        csv.mStrSecRowIndex.Clear();
    }

    // Tables no longer come from the bundle folder or go back to it, but scripts may still ask.
    public static void Load(string name) { }
    public static void Save(string path, bool check) { }
    public static void SaveAll() { }
    public static void UpdateAll() { }
    public static void Update(string name) { }
    public static bool NeedUpdate(string name) => false;

    public static void LoadAll(ICollection<string> exclude)
    {
        var folder = csvPath + BIN_CSV;
        if (Directory.Exists(folder))
        {
            foreach (var file in Directory.EnumerateFiles(folder, "*.assetbundle", SearchOption.AllDirectories))
            {
                var name = Path.GetFileNameWithoutExtension(file);
                if (!exclude.Any(name.Contains))
                    Load(name.Split('.')[0]);
            }
        }
        EngineLog.Info("完成加载所有csv");
    }

    public static void Serialize(Stream stream, Csv csv)
    {
        try
        {
            FileUtilEx.WriteInt(stream, Version);
            FileUtilEx.WriteString(stream, csv.name);
            FileUtilEx.WriteString(stream, csv.primaryKey);
            FileUtilEx.WriteString(stream, csv.secondKey);
            var keyType = csv.count > 0 ? (int)csv.rows[0].QueryLPC(csv.primaryKey)!.type : IntKeys;
            FileUtilEx.WriteInt(stream, keyType);
            FileUtilEx.WriteInt(stream, csv.rowTypes.Count);
            foreach (var (column, type) in csv.rowTypes)
            {
                FileUtilEx.WriteString(stream, column);
                FileUtilEx.WriteString(stream, type);
            }
            FileUtilEx.WriteInt(stream, csv.columns.Count);
            foreach (var (column, index) in csv.columns)
            {
                FileUtilEx.WriteString(stream, column);
                FileUtilEx.WriteInt(stream, index);
            }
            FileUtilEx.WriteInt(stream, csv.count);
            foreach (var row in csv.rows)
            {
                if (keyType == IntKeys)
                    FileUtilEx.WriteInt(stream, row.QueryInt(csv.primaryKey));
                else
                    FileUtilEx.WriteString(stream, row.QueryString(csv.primaryKey));
            }
            mSerBuffer ??= new byte[BufferSize];
            foreach (var row in csv.rows)
            {
                var length = 0;
                foreach (var value in row.properties)
                    length += LPCValue.SaveToBuffer(mSerBuffer, length, value!);
                FileUtilEx.WriteInt(stream, length);
                stream.Write(mSerBuffer, 0, length);
            }
        }
        finally
        {
            mSerBuffer = null;
        }
    }

    /// <summary>Null when the file is of another version.</summary>
    public static Csv? Deserialize(Stream stream)
    {
        var version = FileUtilEx.ReadInt(stream);
        if (version != Version)
        {
            EngineLog.Error($"Csv版本 {version} 错误, 最新版本 {Version}");
            return null;
        }
        var csv = new Csv(FileUtilEx.ReadString(stream)) { primaryKey = FileUtilEx.ReadString(stream) };
        var secondKey = FileUtilEx.ReadString(stream);
        var keyType = FileUtilEx.ReadInt(stream);
        for (var i = ReadCount(stream); i > 0; i--)
            csv.rowTypes.Add(FileUtilEx.ReadString(stream), FileUtilEx.ReadString(stream));
        for (var i = ReadCount(stream); i > 0; i--)
            csv.columns.Add(FileUtilEx.ReadString(stream), FileUtilEx.ReadInt(stream));
        var count = ReadCount(stream);
        var keyColumn = csv.columns[csv.primaryKey];
        for (var i = 0; i < count; i++)
        {
            var row = new CsvRow(csv);
            row.Add(keyColumn, LPCValue.Create(keyType == IntKeys ? FileUtilEx.ReadInt(stream) : FileUtilEx.ReadString(stream)));
            csv.AddRow(row);
        }

        // The cells come after all keys, so the rows can take their place under the second key only now.
        csv.secondKey = secondKey;
        foreach (var row in csv.rows)
        {
            row.rowData = new byte[ReadCount(stream)];
            stream.ReadExactly(row.rowData);
            csv.AddSecondKey(row);
        }
        return csv;
    }

    /// <summary>Each item takes at least a byte, so a damaged file can't make the reader allocate more than its own size.</summary>
    private static int ReadCount(Stream stream)
    {
        var count = FileUtilEx.ReadInt(stream);
        var bytesLeft = stream.Length - stream.Position;
        return count >= 0 && count <= bytesLeft ? count : throw new EndOfStreamException($"No room for {count} items");
    }

    public static int WriteLpcValue(Stream stream, LPCValue value)
    {
        var buffer = mSerBuffer ?? new byte[BufferSize];
        var length = LPCValue.SaveToBuffer(buffer, 0, value);
        stream.Write(buffer, 0, length);
        return length;
    }

    public static LPCValue ReadLpcValue(MemoryStream stream)
    {
        stream.Position += LPCValue.RestoreFromBuffer(stream.ToArray(), (int)stream.Position, out var value);
        return value;
    }
}
