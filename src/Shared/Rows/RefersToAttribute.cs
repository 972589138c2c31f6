namespace Vyr.Tables;

/// <summary>
/// The column names rows of another table by their key; 0, less or an empty cell names none. Of several attributes on one
/// column, one that applies must hold. The tests of the tables prove it over the data.
/// </summary>
[AttributeUsage(AttributeTargets.Property, AllowMultiple = true)]
public abstract class RefersToAttribute(Type row, string? when, object[] isOneOf) : Attribute
{
    public Type Row { get; } = row;

    /// <summary>It refers to that table only while another column has one of these values.</summary>
    public string? When { get; } = when;
    public object[] IsOneOf { get; } = isOneOf;

    /// <summary>The other table's column, where it isn't its key.</summary>
    public string? Column { get; init; }

    /// <summary>The level at which the other table must have a row, or the column that gives it; at level 0 the cell names none.</summary>
    public int Level { get; init; }
    public string? LevelColumn { get; init; }

    /// <summary>The cell holds several, as 3,5 or as 3:amount,5:amount.</summary>
    public bool List { get; init; }

    /// <summary>Where the template that the other row names must lie for this use.</summary>
    public string? Asset { get; init; }
}

public sealed class RefersToAttribute<TRow> : RefersToAttribute where TRow : IConfigItem
{
    public RefersToAttribute() : base(typeof(TRow), null, []) { }

    public RefersToAttribute(string when, params object[] isOneOf) : base(typeof(TRow), when, isOneOf) { }
}

/// <summary>The column is part of the logical path of content. With several paths, one must exist.</summary>
[AttributeUsage(AttributeTargets.Property, AllowMultiple = true)]
public sealed class AssetPathAttribute(params string[] paths) : Attribute
{
    public string[] Paths { get; } = paths;
}

/// <summary>The text column is a list of numbers, whatever stands between them. It may be empty.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class NumbersAttribute(int count) : Attribute
{
    public int Count { get; } = count;
    public bool OrMore { get; init; }
}
