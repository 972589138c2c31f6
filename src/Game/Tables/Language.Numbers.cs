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
        var text = (Math.Round(value, decimals, MidpointRounding.AwayFromZero) + 0.0).ToString(format, CultureInfo.InvariantCulture);
        return GetValue("Number_Marks") == ",." ? text.Replace('.', ' ').Replace(',', '.').Replace(' ', ',') : text;
    }

    /// <summary>An error's text, with the number to ask about below it.</summary>
    public static string WithCode(string text, int code) =>
        $"{text}\n{string.Format(CultureInfo.InvariantCulture, GetValue("Popup_Code"), code)}";
}
