using Newtonsoft.Json.Linq;

namespace Vyr.Tables;

/// <summary>Reads a table's cell from the downloaded document. A missing or ill-typed cell fails by its column's name.</summary>
public static class JsonRow
{
    public static T? Get<T>(JToken row, string column)
    {
        var cell = row[column] ?? throw new InvalidDataException($"column {column} is missing");
        try
        {
            return cell.ToObject<T>();
        }
        catch (Exception fault)
        {
            throw new InvalidDataException($"column {column}: {fault.Message}", fault);
        }
    }
}
