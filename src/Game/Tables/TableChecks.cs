// The game itself never runs this: the packer does.
using System.Globalization;
using System.Reflection;
using System.Text.Json;

namespace Vyr.Tables;

/// <summary>A cell that names something which isn't there, or a fault in the file itself.</summary>
public sealed record TableFinding(string Table, int Line, string Fault)
{
    public override string ToString() => Line == 0 ? $"{Table}.csv {Fault}" : $"{Table}.csv, line {Line}: {Fault}";
}

/// <summary>
/// Proves over the real data that whatever a cell names exists: rows of other tables, texts in every language, content.
/// A broken reference costs a player an invisible gun in the middle of a battle; here it costs a designer one line.
/// </summary>
public sealed class TableChecks
{
    private readonly Func<string, TextAsset?> texts;
    private readonly Func<string, bool>? hasContent;
    private readonly Dictionary<Type, ITableRows> tables = [];
    private readonly Dictionary<Type, TableFormat> formats = [];
    private readonly Dictionary<(Type Row, string? Column), HashSet<int>> keys = [];
    private readonly Dictionary<Type, HashSet<(int, int)>> levels = [];
    private readonly List<(string Language, HashSet<string> Keys)> languages = [];
    private readonly List<TableFinding> findings = [];

    private TableChecks(Func<string, TextAsset?> texts, Func<string, bool>? hasContent)
    {
        this.texts = texts;
        this.hasContent = hasContent;
    }

    /// <param name="texts">Table and language files by logical path, such as "Database/hero".</param>
    /// <param name="hasContent">Whether content exists at a logical path; without it, paths are not checked.</param>
    public static List<TableFinding> Run(Func<string, TextAsset?> texts, Func<string, bool>? hasContent = null)
    {
        var checks = new TableChecks(texts, hasContent);
        checks.LoadTables();
        checks.LoadLanguages();
        foreach (var table in checks.tables.Values)
            checks.CheckTable(table);
        return checks.findings;
    }

    /// <summary>Into tables of its own, so that a running game keeps its rows.</summary>
    private void LoadTables()
    {
        foreach (var type in typeof(IConfigManager).Assembly.GetTypes().Append(typeof(GlobalVarCfgMgr)))
        {
            if (type.IsAbstract || !typeof(ITableRows).IsAssignableFrom(type))
                continue;
            var table = (ITableRows)Activator.CreateInstance(type)!;
            var name = NameOf(table.RowType);
            tables.Add(table.RowType, table);

            if (texts("Database/" + name) is not { } file)
            {
                if (ConfigDataManager.instance.configTypeDic.ContainsKey(name))
                    findings.Add(new(name, 0, "is missing"));
                continue;
            }
            var format = new TableFormat(table.RowType, file.Text);
            formats.Add(table.RowType, format);
            findings.AddRange(format.Faults.Select(fault => new TableFinding(name, fault.Line, fault.Fault)));
            findings.AddRange(format.MissingColumns.Select(column => new TableFinding(name, 1, $"has no column \"{column}\"")));
            ((IConfigManager)table).Init(file);
        }
    }

    private void LoadLanguages()
    {
        for (var id = 0; id < (int)Language.E_LanguageId.MAX_COUNT; id++)
        {
            if (texts("language/language_" + id) is not { } asset)
                continue;
            var keys = new HashSet<string>();
            for (var file = new TabFile(asset.Name, asset.Text); file.Next();)
                keys.Add(file.Get<string>("id") ?? "");
            languages.Add((((Language.E_LanguageId)id).ToString(), keys));
        }
    }

    private void CheckTable(ITableRows table)
    {
        foreach (var property in table.RowType.GetProperties())
        {
            var references = property.GetCustomAttributes<RefersToAttribute>().ToList();
            var paths = property.GetCustomAttributes<AssetPathAttribute>().ToList();
            var numbers = property.GetCustomAttribute<NumbersAttribute>();
            var isLanguageKey = property.IsDefined(typeof(LanguageKeyAttribute));
            if (references.Count == 0 && paths.Count == 0 && numbers == null && !isLanguageKey)
                continue;

            var read = isLanguageKey ? KeyReader(property) : property.GetValue;
            foreach (var row in table.Rows)
            {
                var value = Convert.ToString(read(row), CultureInfo.InvariantCulture) ?? "";
                var fault = isLanguageKey ? TextFault(value)
                    : ReferenceFault(row, value, references) ?? PathFault(value, paths) ?? NumbersFault(value, numbers);
                if (fault == null)
                    continue;
                var (name, key) = (NameOf(table.RowType), KeyOf(row));
                findings.Add(new(name, formats[table.RowType].LineOf(key), $"{name} {key}: {ColumnOf(property)} \"{value}\" {fault}"));
            }
        }
    }

    private string? TextFault(string key)
    {
        if (languages.Count == 0)
            return null;
        if (key == "")
            return "is empty, and players would read that";
        var missing = languages.Where(language => !language.Keys.Contains(key)).Select(language => language.Language).ToList();
        return missing.Count == 0 ? null : "has no text in " + string.Join(", ", missing);
    }

    private string? ReferenceFault(object row, string value, List<RefersToAttribute> references)
    {
        var faults = references.Where(reference => Applies(reference, row)).Select(reference => Fault(reference, row, value)).ToList();
        return faults.Count == 0 || faults.Contains(null) ? null : string.Join(" and ", faults);
    }

    private static bool Applies(RefersToAttribute reference, object row) =>
        reference.When == null || reference.IsOneOf.Contains(row.GetType().GetProperty(reference.When)!.GetValue(row));

    private string? Fault(RefersToAttribute reference, object row, string cell)
    {
        foreach (var item in reference.List ? cell.Split(',') : [cell])
        {
            var text = reference.List ? item.Split(':')[0] : item;
            if (text == "")
                continue;
            if (!IsNumber(text, out var number))
                return $"holds \"{text}\", which is no id";
            if (number > 0 && Missing(reference, row, (int)number) is { } fault)
                return fault;
        }
        return null;
    }

    private string? Missing(RefersToAttribute reference, object row, int id)
    {
        var table = NameOf(reference.Row);
        var level = reference.LevelColumn == null ? reference.Level : (int)row.GetType().GetProperty(reference.LevelColumn)!.GetValue(row)!;
        if (reference.LevelColumn != null && level <= 0)
            return null;
        if (!KeysOf(reference.Row, reference.Column).Contains(id))
            return $"names no row {id} of {table}"
                + (reference.Column == null ? "" : $" by {ColumnOf(reference.Row.GetProperty(reference.Column)!)}");

        if (level > 0 && !LevelsOf(reference.Row).Contains((id, level)))
            return $"names row {id} of {table}, which has no level {level}";

        if (reference.Asset == null || reference.Column != null)
            return null;
        var other = tables[reference.Row].Rows.First(candidate => KeysOf(candidate).First == id);
        return PathFault((string)reference.Row.GetProperty("PrefabName")!.GetValue(other)!, [new AssetPathAttribute(reference.Asset)]);
    }

    private string? PathFault(string value, List<AssetPathAttribute> paths)
    {
        if (hasContent == null || value is "" or "0")
            return null;
        foreach (var path in paths)
        {
            var places = path.Paths.Select(place => string.Format(place, value)).ToList();
            if (!places.Exists(place => hasContent(place)))
                return "has no content at " + string.Join(" or ", places);
        }
        return null;
    }

    private static string? NumbersFault(string value, NumbersAttribute? wanted)
    {
        if (wanted == null || value == "")
            return null;
        var parts = value.Split([',', ':', '(', ')', '[', ']'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (parts.FirstOrDefault(part => !IsNumber(part, out _)) is { } wrong)
            return $"holds \"{wrong}\", which is no number";
        var enough = wanted.OrMore ? parts.Length >= wanted.Count : parts.Length == wanted.Count;
        return enough ? null : $"holds {parts.Length} numbers instead of {wanted.Count}{(wanted.OrMore ? " or more" : "")}";
    }

    private static bool IsNumber(string text, out double number) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);

    private HashSet<int> KeysOf(Type row, string? column)
    {
        if (this.keys.TryGetValue((row, column), out var keys))
            return keys;
        var property = column == null ? null : row.GetProperty(column)!;
        var values = tables[row].Rows.Select(other => property == null ? KeysOf(other).First : (int)property.GetValue(other)!);
        return this.keys[(row, column)] = [.. values];
    }

    private HashSet<(int, int)> LevelsOf(Type row) =>
        this.levels.TryGetValue(row, out var levels) ? levels : this.levels[row] = [.. tables[row].Rows.Select(KeysOf)];

    private static (int First, int Second) KeysOf(IConfigItem row) => row switch
    {
        IconfigWithPrimaryKey1<int> one => (one.GetPrimaryKey1(), 0),
        IconfigWithPrimaryKey2<int, int> two => (two.GetPrimaryKey1(), two.GetPrimaryKey2()),
        IconfigWith1Key<int> own => (own.GetKey1(), 0),
        _ => default,
    };

    private static string KeyOf(IConfigItem row) => row switch
    {
        IconfigWithPrimaryKey1<string> named => named.GetPrimaryKey1(),
        IconfigWithPrimaryKey2<int, int> two => $"{two.GetPrimaryKey1()}/{two.GetPrimaryKey2()}",
        _ => KeysOf(row).First.ToString(),
    };

    /// <summary>The property itself gives the text in the current language.</summary>
    private static Func<object?, object?> KeyReader(PropertyInfo property) =>
        property.DeclaringType!.GetField("m_" + property.Name, BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue;

    internal static string NameOf(Type row) => row.GetCustomAttribute<TableAttribute>()!.File;

    internal static string ColumnOf(PropertyInfo property) =>
        property.GetCustomAttribute<ColumnAttribute>()?.Name ?? JsonNamingPolicy.SnakeCaseLower.ConvertName(property.Name);
}
