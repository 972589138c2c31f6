using System.Globalization;

namespace Vyr.Tables;

/// <summary>How figures are written.</summary>
public static partial class Language
{
    /// <summary>With so many decimals at most, and the marks of the current language: 12,480 and 1.25, or 12.480 and 1,25.</summary>
    public static string Number(double value, int decimals = 0)
    {
        var format = decimals > 0 ? "#,0." + new string('#', decimals) : "#,0";
        // Adding 0 turns a rounded −0 into 0.
        return WithMarks((Math.Round(value, decimals, MidpointRounding.AwayFromZero) + 0.0).ToString(format, CultureInfo.InvariantCulture));
    }

    /// <summary>With just so many decimals, zeros included: 12,480.00 and 1.25.</summary>
    internal static string FixedNumber(double value, int decimals) =>
        WithMarks(value.ToString($"N{decimals}", CultureInfo.InvariantCulture));

    private static string WithMarks(string text) =>
        GetValue("Number_Marks") == ",." ? text.Replace('.', ' ').Replace(',', '.').Replace(' ', ',') : text;
}
