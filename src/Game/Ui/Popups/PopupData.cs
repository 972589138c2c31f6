namespace Vyr.Ui;

/// <summary>Which window asks, and with which buttons.</summary>
public enum PopupType { TwoButtonsWithClose, OneButtonWithClose, TwoButtons, OneButton, Other }

/// <summary>Errors come before everything and alone; Other clears the screen of what is there.</summary>
public enum PopupLevel { Normal, Error, Warning, Other }

/// <summary>Whether a press beside the window means anything.</summary>
public enum PopupCollider { None, Normal, WithBg }

/// <summary>
/// One question or message to the player. A button's text may have three lines: the caption, a cost and the number of its currency.
/// </summary>
public sealed class PopupData
{
    public PopupType PopType { get; init; }
    public PopupLevel PopLevel { get; init; }
    public PopupCollider PopCollider { get; init; }

    /// <summary>Empty for the usual one.</summary>
    public string? strTitle { get; init; }
    public string? strMsg { get; init; }
    public string? strTips { get; init; }
    public string? strBtn1 { get; init; }
    public string? strBtn2 { get; init; }

    /// <summary>A price list with one of these lies in the lobby instead of above everything.</summary>
    public SceneObject? prantObj { get; init; }

    /// <summary>Amounts by currency.</summary>
    public ScriptTable? luatabel { get; init; }

    public Action<SceneObject>? showCallback { get; init; }
    public Action? confirmCallback { get; set; }
    public Action? cancelCallback { get; init; }

    /// <summary>Runs after either answer, and when the window is closed without one.</summary>
    public Action? defCloseCallback { get; init; }

    /// <summary>Otherwise the window stays, and whoever asked closes it.</summary>
    public bool IsComfirmClosePanel { get; init; } = true;
}
