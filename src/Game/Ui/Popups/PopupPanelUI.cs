/*
 * Asks a question with a confirm and a cancel button, either of which can show a price.
 * WhenStarted builds the window from data, so the request must be handed over before it runs. An
 * answer leaves its callback in m_PendingCallBack and closes the window; after the closing tween,
 * OnEnd runs that callback, then defCloseCallback, and destroys the window. A confirm can instead
 * run its callback at once and leave the window open.
 */
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>A question with two answers, each of which may cost something.</summary>
public sealed class PopupPanelUI : PopupWindow<PopupPanelUI>
{
    [NotAuthored] public Label? titleLable, tipsLab;
    [NotAuthored] public SceneObject? cancelBtn, priceBtn1, priceBtn2;
    [NotAuthored] public PopupData data = new();

    private Action? m_PendingCallBack;

    public static SceneObject? ShowFrame(PopupData data) =>
        Open("UIs/Popup/ui_PopupBoolDialog", keeps: false, window => window.data = data);

    /// <summary>
    /// This window takes its turn without entering PopupM's list, so the level given here only
    /// decides whether a press on the background may close it.
    /// </summary>
    public static void ShowBuildinFrame(
        string? title, string? msg, PopupLevel level, Action? confirmCallback, Action? closeCallback, bool isConfirmClosePanel)
    {
        var data = new PopupData
        {
            PopType = PopupType.TwoButtons,
            PopLevel = level,
            PopCollider = PopupCollider.WithBg,
            strTitle = title,
            strMsg = msg,
            strBtn1 = Language.GetValue("Popup_01"),
            strBtn2 = Language.GetValue("Popup_02"),
            confirmCallback = confirmCallback,
            cancelCallback = closeCallback,
            IsComfirmClosePanel = isConfirmClosePanel,
        };
        OpenBuiltIn("ui_PopupBoolDialog", window => window.data = data);
    }

    protected override void WhenStarted()
    {
        data.showCallback?.Invoke(Object);
        parentPanel = Object.Find("Panel");
        // The numbers run crosswise: ConfirmBtn_2 confirms and takes strBtn1, while ConfirmBtn_1
        // cancels and takes strBtn2.
        confirmBtn = parentPanel?.Find("ConfirmBtn_2");
        cancelBtn = parentPanel?.Find("ConfirmBtn_1");
        closeBtn = parentPanel?.Find("CloseBtn");
        priceBtn2 = confirmBtn?.Find("price");
        priceBtn1 = cancelBtn?.Find("price");
        // A caption may hold three lines: "Buy\n100\n2" puts "Buy" on the label, 100 on the price
        // badge and the icon UI_diamondicon beside it.
        ShowCaption(confirmBtn, data.strBtn1 ?? Language.GetValue("Popup_01"));
        ShowCaption(cancelBtn, data.strBtn2 ?? Language.GetValue("Popup_02"));

        var hasClose = data.PopType == PopupType.TwoButtonsWithClose;
        closeBtn?.SetActive(hasClose);
        var background = Object.Find("BtnBg");
        background?.SetActive(data.PopCollider == PopupCollider.WithBg);
        if (data.PopLevel is not (PopupLevel.Error or PopupLevel.Other))
            WhenPressed(background, CloseFrame);
        if (hasClose)
            WhenPressed(closeBtn, CloseFrame);
        WhenPressed(confirmBtn, Confirm);
        WhenPressed(cancelBtn, Cancel);
        GiveKeyboard(confirmBtn);

        titleLable = parentPanel?.Find("Title")?.Get<Label>();
        contentLabel = parentPanel?.Find("Content")?.Get<Label>();
        tipsLab = parentPanel?.Find("Tips")?.Get<Label>();
        // Without a message the title and tips also keep the template's text; the buttons already
        // work by now.
        if (string.IsNullOrEmpty(data.strMsg))
            return;
        SetText(titleLable?.Object, string.IsNullOrEmpty(data.strTitle) ? Language.GetValue("PopupPanelUI_27") : data.strTitle);
        SetText(contentLabel?.Object, data.strMsg);
        SetText(tipsLab?.Object, data.strTips);
    }

    private void Confirm()
    {
        m_PendingCallBack = data.confirmCallback;
        if (data.IsComfirmClosePanel)
            CloseFrame();
        else
            m_PendingCallBack?.Invoke();
    }

    private void Cancel()
    {
        m_PendingCallBack = data.cancelCallback;
        CloseFrame();
    }

    public void OnCloseFrame(SceneObject ob) => CloseFrame();

    public static void CloseFrame()
    {
        // parentPanel stays null until WhenStarted has run, so a window that has not started yet
        // is left alone.
        if (instance is { parentPanel: not null } window && window.IsAlive())
            window.Close(window.OnEnd);
    }

    /// <summary>
    /// Skips defCloseCallback as well as the answer's callback.
    /// </summary>
    public static void CloseFrameWithoutCallBack()
    {
        if (instance is { parentPanel: not null } window && window.IsAlive())
            window.Close(window.OnEndNotCallBack);
    }

    private void OnEnd()
    {
        // The window is destroyed even when a callback throws.
        try
        {
            // The window is still alive here, so another of its kind opened by a callback waits
            // until this one is destroyed.
            m_PendingCallBack?.Invoke();
            data.defCloseCallback?.Invoke();
        }
        finally
        {
            OnEndNotCallBack();
        }
    }

    public void OnEndNotCallBack() => SceneObject.Destroy(Object);
}
