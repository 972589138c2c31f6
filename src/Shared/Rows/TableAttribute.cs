namespace Vyr.Tables;

/// <summary>
/// Makes a class the row of a table, one property per column. The compiler writes the rest: how a row is read from the
/// table file and from JSON, and the manager XCfgMgr of the row XVo. To add a table, write its row and list the manager
/// in the client's ConfigDataManager; a hand-written part of the manager class may add look-ups.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TableAttribute(string file) : Attribute
{
    public string File { get; } = file;

    /// <summary>Scripts fill this table while they run, so they get a new view of it at every read.</summary>
    public bool FilledByScripts { get; init; }

    /// <summary>Client and servers read the same rows in ways of their own, so each side declares its manager.</summary>
    public bool HasManagers { get; init; }
}

/// <summary>The column by which rows are found; a second one makes the table answer to both together.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class KeyAttribute : Attribute;

/// <summary>The column's name in the header, where it isn't the property's name in snake_case.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ColumnAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>The column holds the key of a text. The property, which must be partial, gives the text in the player's language.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class LanguageKeyAttribute : Attribute;
