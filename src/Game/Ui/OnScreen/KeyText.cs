using System.Text.RegularExpressions;
using Vyr.Controls;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>
/// Keeps a label's text naming the keys of the device that was used last. "{Reload}" becomes R or X; any <see cref="BattleCommand"/>
/// can stand there, and also "{Aim}" and "{Confirm}".
/// </summary>
internal sealed partial class KeyText : Component
{
    private string pattern = "";
    private (bool, string) namesKeysOf;

    private static bool UsesController => UiCamera.Scheme == ControlScheme.Controller;

    private static (bool, string) KeysInUse => (UsesController, Input.Layout);

    public static void Set(Label label, string text)
    {
        var keeper = label.Object.GetOrAdd<KeyText>();
        keeper.pattern = text;
        keeper.namesKeysOf = KeysInUse;
        label.Text = Fill(text);
    }

    /// <summary>For a text that shows too briefly to follow the device.</summary>
    public static string Fill(string text) =>
        Placeholder().Replace(text, static match => NameOf(match.Groups[1].Value) is { } name ? $"[FFB826]{name}[-]" : match.Value);

    protected override void AfterFrame()
    {
        if (namesKeysOf != KeysInUse && Placeholder().IsMatch(pattern))
            Set(Get<Label>()!, pattern);
    }

    private static string? NameOf(string placeholder)
    {
        var cap = placeholder switch
        {
            "Aim" => UsesController ? "RS" : "Mouse",
            "Confirm" => CapOf(BattleCommand.Roll),
            "Move" when !UsesController => string.Join(' ', KeyBindings.WalkingKeys.AsEnumerable()),
            _ => Enum.TryParse<BattleCommand>(placeholder, out var command) ? CapOf(command) : null,
        };
        // What a key cap abbreviates, a sentence spells out.
        return cap is "LMB" or "RMB" or "Mouse" or "LS" or "RS" ? Language.GetValue("Key_" + cap) : cap;
    }

    private static string CapOf(BattleCommand command) =>
        UsesController ? KeyBindings.Of(command).ButtonCap : KeyBindings.Of(command).KeyCap;

    [GeneratedRegex(@"\{([A-Z]\w+)\}")]
    private static partial Regex Placeholder();
}
