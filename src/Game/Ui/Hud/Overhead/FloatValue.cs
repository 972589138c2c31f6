namespace Vyr.Ui;

/// <summary>A request for a floating number.</summary>
/// <param name="pos">The start, relative to the target.</param>
/// <param name="dir">The hit's direction in the world; zero for none.</param>
public readonly record struct FloatValue(
    Vector3 pos, bool isFacingRight, int amount, FloatEntryType floatType, Vector3 dir, SceneObject target_, bool isShow_)
{
    private static readonly string[] PlainDigits = Digits(""), CriticalDigits = Digits("_"), HealDigits = Digits("__");

    /// <summary>The sprite names of its glyphs, least significant digit first.</summary>
    public void GetGlyphs(List<string> value)
    {
        value.Clear();
        if (floatType is < 0 or > FloatEntryType.be_Normal_Treat)
            return;
        var isHeal = floatType == FloatEntryType.be_Normal_Treat;
        var isCritical = floatType > FloatEntryType.be_Normal_Boss_Attacked && (int)floatType % 2 == 1;
        var digits = isHeal ? HealDigits : isCritical ? CriticalDigits : PlainDigits;
        for (var rest = amount; rest > 0; rest /= 10)
            value.Add(digits[rest % 10]);
        if (isHeal)
            value.Add("+");
    }

    private static string[] Digits(string prefix) => [.. "0123456789".Select(digit => prefix + digit)];
}
