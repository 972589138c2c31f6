using Vyr.Tables;

namespace Vyr.Ui;

// The dialogs that code and scripts can request. The player's answer arrives through the callbacks.
public sealed partial class PopupM
{
    private static string Ok => Language.GetValue("Popup_01");

    private static void Enqueue(PopupData data) => Instance?.AddList(data);

    // Two answers, with a cross in the corner

    public static void ShowBoolDialog(string? title, string? msg) => ShowBoolDialog(title, msg, null, null);

    public static void ShowBoolDialog(string? title, string? msg, Action? okCallback, Action? cancelCallback) =>
        ShowBoolDialog(title, msg, Ok, Language.GetValue("Popup_03"), okCallback, cancelCallback);

    public static void ShowBoolDialog(
        string? title, string? msg, string? strOkBtn, string? strCancelBtn, Action? okCallback, Action? cancelCallback) => Enqueue(new()
        {
            PopCollider = PopupCollider.WithBg,
            strTitle = title,
            strMsg = msg,
            strTips = "",
            strBtn1 = strOkBtn,
            strBtn2 = strCancelBtn,
            confirmCallback = okCallback,
            cancelCallback = cancelCallback,
        });

    public static void ShowDialog(
        string? title, string? msg, string? strOkBtn, string? strCancelBtn, Action? okCallback, Action? cancelCallback) =>
        ShowBoolDialog(title, msg, strOkBtn, strCancelBtn, okCallback, cancelCallback);

    /// <summary>From a script's list: title, message, two captions, two callbacks, a note.</summary>
    public static void ShowBoolDialog(ScriptTable table) => Enqueue(Read(table, PopupLevel.Normal, null, null));
    public static void ShowBoolDialog(ScriptTable table, Action<SceneObject>? showCallback) =>
        Enqueue(Read(table, PopupLevel.Normal, null, showCallback));
    public static void ShowBoolDialog(ScriptTable table, Action? defCallBack) => Enqueue(Read(table, PopupLevel.Other, defCallBack, null));
    public static void ShowBoolDialog(ScriptTable table, Action? defCallBack, Action<SceneObject>? showCallback) =>
        Enqueue(Read(table, PopupLevel.Other, defCallBack, showCallback));

    private static PopupData Read(ScriptTable table, PopupLevel level, Action? whenClosed, Action<SceneObject>? whenShown)
    {
        return new()
        {
            PopLevel = level,
            PopCollider = PopupCollider.WithBg,
            strTitle = Text(1),
            strMsg = Text(2),
            strBtn1 = Text(3),
            strBtn2 = Text(4),
            strTips = level == PopupLevel.Normal ? Text(7) : "",
            confirmCallback = Answer(5),
            cancelCallback = Answer(6),
            defCloseCallback = whenClosed,
            showCallback = whenShown,
        };

        // Scripts may also pass a plain Lua function.
        Action? Answer(int index) => table[index] switch
        {
            Action callback => callback,
            ScriptFunction function => function.Call,
            _ => null,
        };

        string? Text(int index) => table[index] switch
        {
            null => null,
            string text => text,
            var other => throw new InvalidCastException($"The dialog's item {index} is a {other.GetType().Name}, not a text"),
        };
    }

    // Two answers

    public static void ShowTwoButtonsPopup(string? msg, Action? confirmCallback, Action? cancelCallback) =>
        ShowTwoButtonsPopup("", msg, PopupLevel.Normal, confirmCallback, cancelCallback);

    public static void ShowTwoButtonsPopup(string? msg, PopupLevel level, Action? confirmCallback, Action? cancelCallback) =>
        ShowTwoButtonsPopup("", msg, level, confirmCallback, cancelCallback);

    public static void ShowTwoButtonsPopup(
        string? title, string? msg, PopupLevel level, Action? confirmCallback, Action? cancelCallback,
        bool isConfirmClosePanel = true) => Enqueue(new()
        {
            PopType = PopupType.TwoButtons,
            PopLevel = level,
            PopCollider = PopupCollider.WithBg,
            strTitle = title,
            strMsg = msg,
            strTips = "",
            strBtn1 = Ok,
            strBtn2 = Language.GetValue("Popup_02"),
            confirmCallback = confirmCallback,
            cancelCallback = cancelCallback,
            IsComfirmClosePanel = isConfirmClosePanel,
        });

    // One answer

    public static void ShowOneButtonPopup(string? msg, Action? confirmCallback) =>
        ShowOneButtonPopup(msg, PopupLevel.Normal, confirmCallback);
    public static void ShowOneButtonPopup(string? msg, PopupLevel level, Action? confirmCallback) =>
        ShowMessage(PopupType.OneButton, level, PopupCollider.WithBg, msg, Ok, confirmCallback);

    public static void ShowMessageDialog(string? msg) =>
        ShowMessage(PopupType.OneButtonWithClose, PopupLevel.Normal, PopupCollider.WithBg, msg, Ok, null);
    public static void ShowMessageDialog(string? msg, Action? closeCallback) => ShowMessageDialog(msg, Ok, closeCallback);
    public static void ShowMessageDialog(string? msg, string? strOkBtn, Action? closeCallback) =>
        ShowMessage(PopupType.OneButton, PopupLevel.Normal, PopupCollider.WithBg, msg, strOkBtn, closeCallback);
    public static void ShowMessageDialogWithoutClickBG(string? msg, string? strOkBtn, Action? closeCallback) =>
        ShowMessage(PopupType.OneButton, PopupLevel.Normal, PopupCollider.None, msg, strOkBtn, closeCallback);

    private static void ShowMessage(
        PopupType type, PopupLevel level, PopupCollider collider, string? msg, string? button, Action? confirm) => Enqueue(new()
        {
            PopType = type,
            PopLevel = level,
            PopCollider = collider,
            strMsg = msg,
            strBtn1 = button,
            confirmCallback = confirm,
        });

    // A list of prices

    public static void ShowPriceDialog(string? msg, ScriptTable? tabel, string? strOkBtn, Action? okCallback) =>
        ShowPriceDialog(msg, tabel, strOkBtn, okCallback, null);
    public static void ShowPriceDialog(string? msg, ScriptTable? tabel, string? strOkBtn, Action? okCallback, SceneObject? prantObj) =>
        Enqueue(new()
        {
            PopType = PopupType.Other,
            strMsg = msg,
            luatabel = tabel,
            strBtn1 = strOkBtn,
            confirmCallback = okCallback,
            prantObj = prantObj,
        });
}
