/*
 * Shows a message that the player answers with one button. The request is handed over as data when
 * the window's turn comes, and WhenStarted then fills the texts and wires the buttons from it. A
 * press on the button only stores the callback; OnEnd runs it after the closing tween and destroys
 * the window, which lets the next one show.
 */
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>A message with one button.</summary>
public sealed class PopupMessageUI : PopupWindow<PopupMessageUI>
{
    private Action? m_PendingCallBack;

    [NotAuthored] public PopupData data = new();

    public static SceneObject? ShowFrame(PopupData data) => Open("UIs/Popup/ui_PopupMessage", keeps: false, window => window.data = data);

    public static void ShowBuildinFrame(string? msg, string? strOkBtn, Action? closeCallback)
    {
        var data = new PopupData { strMsg = msg, strBtn1 = strOkBtn, confirmCallback = closeCallback };
        OpenBuiltIn("TipMessagePanel", window => window.data = data);
    }

    protected override void WhenStarted()
    {
        parentPanel = Object.Find("Panel");
        confirmBtn = parentPanel?.Find("ConfirmBtn");
        closeBtn = parentPanel?.Find("CloseBtn");
        contentLabel = parentPanel?.Find("Content")?.Get<Label>();
        SetText(confirmBtn?.Find("Label"), data.strBtn1 ?? Language.GetValue("Popup_01"));

        var background = Object.Find("BtnBg");
        background?.SetActive(data.PopCollider == PopupCollider.WithBg);
        // A press on the background closes without an answer, so it stays unwired for an error.
        if (data.PopLevel != PopupLevel.Error)
            WhenPressed(background, CloseFrame);
        if (data.PopType == PopupType.OneButton)
            closeBtn?.SetActive(false);
        if (data.PopType == PopupType.OneButtonWithClose)
            WhenPressed(closeBtn, CloseFrame);
        WhenPressed(confirmBtn, () =>
        {
            // Stored only on this path, so closing by the background or the close button runs no
            // callback.
            m_PendingCallBack = data.confirmCallback;
            CloseFrame();
        });
        GiveKeyboard(confirmBtn);
        ShowContent(data.strMsg);
    }

    public void ShowContent(string? msg)
    {
        Object.SetActive(true);
        if (!string.IsNullOrEmpty(msg))
            SetText(contentLabel?.Object, msg);
    }

    public void ShowContent(string? msg, Action? closeCallback)
    {
        ShowContent(msg);
        // The confirm button reads the callback when it is pressed, so a replacement made while
        // the window is open still counts.
        if (IsShowing())
            instance!.data.confirmCallback = closeCallback;
    }

    public static void CloseFrame()
    {
        if (instance is { parentPanel: not null } window && window.IsAlive())
            window.Close(window.OnEnd);
    }

    private void OnEnd()
    {
        try
        {
            m_PendingCallBack?.Invoke();
        }
        finally
        {
            SceneObject.Destroy(Object);
        }
    }
}
