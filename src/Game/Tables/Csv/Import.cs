// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Globalization;

namespace Vyr.Tables;

/// <summary>Turns annotated table texts into dynamic values.</summary>
public static class Import
{
    public static LPCValue ImportToArray(string path, bool checkMark) => Read(path, checkMark);

    /// <summary>Lines that are no file are not read.</summary>
    public static LPCValue ImportToArray(string[] lines, bool checkMark)
    {
        var parser = new CsvParser();
        parser.Load(lines, checkMark);
        return Read(parser);
    }

    public static LPCValue Read(string path, bool checkMark)
    {
        var parser = new CsvParser();
        parser.Load(path, checkMark);
        return Read(parser);
    }

    /// <summary>One mapping per row.</summary>
    public static LPCValue Read(CsvParser parser)
    {
        var rows = new LPCArray();
        foreach (var record in parser.Records)
        {
            var row = new LPCMapping();
            foreach (var field in parser.Fields)
                row.Add(field.name, Parse(field.type, record[field.name], field.name));
            rows.Add(LPCValue.Create(row));
        }
        return LPCValue.Create(rows);
    }

    /// <summary>The rows by the value of one field; rows without an integer or a text there are left out.</summary>
    public static LPCValue ImportToIndexMapping(string path, string key, bool checkMark) => Index(path, key, checkMark, row => row);

    public static LPCValue ImportToSingleMapping(string path, string key, string value, bool checkMark) =>
        Index(path, key, checkMark, row => row!.AsMapping![value]);

    private static LPCValue Index(string path, string key, bool checkMark, Func<LPCValue?, LPCValue?> pick)
    {
        var index = new LPCMapping();
        foreach (var row in Read(path, checkMark).AsArray!.Values)
            index.TryAdd(row!.AsMapping![key], pick(row));
        return LPCValue.Create(index);
    }

    public static LPCValue ImportToSingleColumn(string path, string field, bool checkMark)
    {
        var column = new LPCArray();
        foreach (var row in Read(path, checkMark).AsArray!.Values)
            column.Add(row!.AsMapping![field]);
        return LPCValue.Create(column);
    }

    public static LPCValue? Parse(string? type, string text, string field)
    {
        try
        {
            return type switch
            {
                "auto" => ParseAutoType(text),
                "string" => ParseStringType(text),
                "int" => ParseIntType(text, field),
                "float" => ParseFloatType(text),
                "mapping" => ParseMappingType(text),
                "array" => ParseArrayType(text),
                _ => throw new FormatException("bad type to parse"),
            };
        }
        catch (Exception)
        {
            EngineLog.Error("读取csv错误\n" + text);
            throw;
        }
    }

    public static LPCValue? ParseAutoType(string text) => text switch
    {
        ['"' or ':' or '-' or '.' or (>= '0' and <= '9'), ..] or ['(', '{' or '[', ..] => LPCRestoreString.RestoreFromString(text),
        _ => ParseStringType(text),
    };

    public static LPCValue ParseStringType(string text) => LPCValue.Create(text);

    public static LPCValue ParseIntType(string text, string field)
    {
        if (!int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
            EngineLog.Error($"{field}列   无法将 {text} 转换为int， 将自动写入0");
        return LPCValue.Create(number);
    }

    public static LPCValue ParseFloatType(string text)
    {
        if (!float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number))
            EngineLog.Error($"无法将 {text} 转换为float");
        return LPCValue.Create(number);
    }

    /// <summary>0 stands for an empty mapping.</summary>
    public static LPCValue? ParseMappingType(string text) =>
        text == "0" ? LPCValue.CreateMapping() : LPCRestoreString.RestoreFromString(text);

    /// <summary>0 stands for an empty array.</summary>
    public static LPCValue? ParseArrayType(string text) => text == "0" ? LPCValue.CreateArray() : LPCRestoreString.RestoreFromString(text);
}
