namespace Vyr;

public enum PopupLevel { Normal, Error, Warning, Other }

/// <summary>Everything that the client asks or tells the player in a dialog.</summary>
public sealed class PopupM : Component
{
    public static PopupM? Instance => GameRoot.Instance?.popupManager;

    public static void ShowBoolDialog(string title, string msg, string strOkBtn, string strCancelBtn, Action? okCallback, Action? cancelCallback) =>
        PopupPanelUI.ShowBuildinFrame(title, msg, PopupLevel.Normal, okCallback, cancelCallback, true);

    public static void ShowMessageDialog(string msg) => PopupMessageUI.ShowBuildinFrame(msg, Language.GetValue("Popup_01"), null);

    public static void ShowOneButtonPopup(string msg, PopupLevel level, Action? confirmCallback) =>
        PopupMessageUI.ShowBuildinFrame(msg, Language.GetValue("Popup_01"), confirmCallback);

    public static void ShowTwoButtonsPopup(string msg, PopupLevel level, Action? confirmCallback, Action? cancelCallback) =>
        PopupPanelUI.ShowBuildinFrame("", msg, level, confirmCallback, cancelCallback, true);

    public static void ShowTwoButtonsPopup(string title, string msg, PopupLevel level, Action? confirmCallback, Action? cancelCallback, bool isConfirmClosePanel = true) =>
        PopupPanelUI.ShowBuildinFrame(title, msg, level, confirmCallback, cancelCallback, isConfirmClosePanel);

    public bool HasPopupByLevel(PopupLevel level) => PopupPanelUI.instance.OrNull()?.level == level;

    public void Clear()
    {
        CloseBoolDialog();
        CloseMessageDialog();
    }

    public static void UpdatePopUp() { }

    public static bool IsBoolDialogShowing() => PopupPanelUI.instance.IsAlive();
    public static bool IsMessageDialogShowing() => PopupMessageUI.instance.IsAlive();
    public static bool IsPriceDialogPlayAnimation() => false;
    public static void CloseBoolDialog() => PopupPanelUI.CloseFrame();
    public static void CloseMessageDialog() => PopupMessageUI.CloseFrame();
    public static void ClosePriceDialog() { }
}
