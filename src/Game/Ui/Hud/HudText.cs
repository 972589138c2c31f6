using System.Globalization;
using Vyr.Battle.Flow;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The formats that all HUD pages share, and the one place where a player's name is made safe to show.</summary>
internal static class HudText
{
    public const string Enemy = "[FF5A5A]", Ally = "[57BEFF]", Gray = "[D2C5A8]", End = "[-]";

    public static string CampTag(bool isEnemy) => isEnemy ? Enemy : Ally;

    /// <summary>A name for a label that reads colour tags: one line, with its brackets as plain text.</summary>
    public static string Name(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return "";
        return RichText.Escape(name.Any(char.IsControl) ? string.Concat(name.Select(c => char.IsControl(c) ? ' ' : c)) : name);
    }

    /// <summary>"mm:ss" within the hour; a negative time reads "00:00".</summary>
    public static string Clock(float milliseconds)
    {
        var seconds = (int)(Math.Max(milliseconds, 0) / 1000);
        return $"{seconds / 60 % 60:D2}:{seconds % 60:D2}";
    }

    /// <summary>The localised text of a key, with a value in place of its "{0}".</summary>
    public static string Format<T>(string key, T value) => string.Format(CultureInfo.InvariantCulture, Language.GetValue(key), value);

    /// <summary>The sprite name of a score-board entry's hero; null when the tables don't know the hero.</summary>
    public static string? HeroIcon(StatsCharacterBase entry)
    {
        var icon = entry.isNpc
            ? NpcHeroCfgMgr.instance.GetConfig(entry.heroId, entry.NpcDifficulty)?.Icon
            : HeroCfgMgr.instance.GetConfig(entry.heroId)?.Icon;
        return string.IsNullOrEmpty(icon) ? null : icon;
    }
}
