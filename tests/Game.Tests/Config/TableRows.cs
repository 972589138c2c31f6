namespace Vyr.Tests;

/// <summary>Table files that name only the columns that a test is about; the others are 0 and empty.</summary>
internal static class TableRows
{
    public static T With<T>(this T table, string columns, params string[] rows) where T : IConfigManager
    {
        table.Init(File(TableChecks.NameOf(((ITableRows)table).RowType), columns, rows));
        return table;
    }

    /// <param name="columns">Separated by commas, the cells of a row by bars.</param>
    public static TextAsset File(string table, string columns, params string[] rows)
    {
        var named = columns.Split(',');
        var rest = RowOf(table).GetProperties()
            .Where(property => property.GetIndexParameters().Length == 0)
            .Select(property => (Name: TableChecks.ColumnOf(property), Empty: property.PropertyType == typeof(string) ? "" : "0"))
            .ToList();
        Assert.All(named, name => Assert.Contains(name, rest.Select(column => column.Name)));
        rest.RemoveAll(column => named.Contains(column.Name));

        var lines = rows.Select(row => row.Split('|').Select(cell => $"\"{cell}\"").Concat(rest.Select(column => column.Empty)))
            .Prepend(named.Concat(rest.Select(column => column.Name)));
        return new(table, string.Join("\r\n", lines.Select(line => string.Join(',', line))));
    }

    private static Type RowOf(string table) => typeof(IConfigManager).Assembly.GetTypes()
        .Single(type => type.IsDefined(typeof(TableAttribute), false) && TableChecks.NameOf(type) == table);
}
