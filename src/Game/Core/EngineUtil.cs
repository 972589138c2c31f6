using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Vyr;

public static partial class EngineUtil
{
    private static int sSeqNum = 100000;

    public static string GetUniqueName(string prefix) => $"{prefix}_{sSeqNum++}";

    /// <summary>Formats whole values with thousands separators; a fraction stays as it is.</summary>
    public static string CovertMoneyFormat(float f) =>
        f == MathF.Floor(f) ? Grouped((long)f) : CovertMoneyFormat(f.ToString("0.######", CultureInfo.InvariantCulture));

    [NotForScripts]
    public static string CovertMoneyFormat(int f) => f.ToString("N", CultureInfo.InvariantCulture);

    /// <summary>A text that is no number stays as it is.</summary>
    public static string CovertMoneyFormat(string money)
    {
        var parts = money.Split('.');
        if (!int.TryParse(parts[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out var whole))
            return money;
        return parts.Length == 2 ? $"{Grouped(whole)}.{parts[1]}" : Grouped(whole);
    }

    private static string Grouped(long number) => number.ToString("#,##0", CultureInfo.InvariantCulture);

    /// <summary>Empty fields parse as 0.</summary>
    public static int[] ParseStringToInt(string source, char split) =>
        [.. source.Split(split).Select(piece => piece.Length == 0 ? 0 : int.Parse(piece, CultureInfo.InvariantCulture))];

    /// <summary>Date-like strings are not converted.</summary>
    public static JObject AsJson(string _data)
    {
        using var reader = new JsonTextReader(new StringReader(_data)) { DateParseHandling = DateParseHandling.None };
        return JObject.Load(reader);
    }

    public static bool IsSamePoint(Vector3 p1, Vector3 p2) => Vector3.Distance(p1, p2) < 0.01f;

    /// <summary>Wraps an angle into −180 to 180.</summary>
    public static float ConvertEulerAngles(float a)
    {
        a %= 360;
        return a > 180 ? a - 360 : a < -180 ? a + 360 : a;
    }

    /// <summary>Truncates to three decimals.</summary>
    public static float FixedPrecision(float f) => (int)(f * 1000) * 0.001f;

    public static Vector3 FixedPrecision(Vector3 v) => new(FixedPrecision(v.X), FixedPrecision(v.Y), FixedPrecision(v.Z));
}
