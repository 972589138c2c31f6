using System.Globalization;
using System.Reflection;

namespace Vyr.Tables;

/// <summary>Pages of gun parts total their amounts attribute by attribute, so they read columns by name.</summary>
public partial class PartAttrVo
{
    private static readonly Dictionary<string, PropertyInfo> Columns =
        typeof(PartAttrVo).GetProperties()
            .Where(property => property.GetIndexParameters().Length == 0)
            .ToDictionary(property => property.Name);

    /// <summary>Null for an unknown name; writing one changes nothing.</summary>
    public object? this[string propertyName]
    {
        get => Columns.GetValueOrDefault(propertyName)?.GetValue(this);
        set
        {
            if (Columns.GetValueOrDefault(propertyName) is not { } column)
                return;
            // Scripts have one kind of number only.
            column.SetValue(this, value is double ? Convert.ChangeType(value, column.PropertyType, CultureInfo.InvariantCulture) : value);
        }
    }
}
