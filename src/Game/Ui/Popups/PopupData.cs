namespace Vyr.Ui;

/// <summary>A popup's window and buttons.</summary>
public enum PopupType { TwoButtonsWithClose, OneButtonWithClose, TwoButtons, OneButton, Other }

/// <summary>An error drops the queue and blocks further popups; Other closes the popups that are open.</summary>
public enum PopupLevel { Normal, Error, Warning, Other }

/// <summary>Whether the background behind the window takes clicks.</summary>
public enum PopupCollider { None, Normal, WithBg }

/// <summary>
/// One question or message to the player. A button's text may have three lines: the caption, a cost and the number of its currency.
/// </summary>
public sealed class PopupData
{
    public PopupType PopType { get; init; }
    public PopupLevel PopLevel { get; init; }
    public PopupCollider PopCollider { get; init; }

    /// <summary>Empty for the default title.</summary>
    public string? strTitle { get; init; }
    public string? strMsg { get; init; }
    public string? strTips { get; init; }
    public string? strBtn1 { get; init; }
    public string? strBtn2 { get; init; }

    /// <summary>When set, a price list opens under the lobby's root instead of the popup layer.</summary>
    public SceneObject? prantObj { get; init; }

    /// <summary>Amounts by currency.</summary>
    public ScriptTable? luatabel { get; init; }

    public Action<SceneObject>? showCallback { get; init; }
    public Action? confirmCallback { get; set; }
    public Action? cancelCallback { get; init; }

    /// <summary>Runs after either answer, and when the window is closed without one.</summary>
    public Action? defCloseCallback { get; init; }

    /// <summary>When false, confirming leaves the window open and the caller closes it.</summary>
    public bool IsComfirmClosePanel { get; init; } = true;
}
