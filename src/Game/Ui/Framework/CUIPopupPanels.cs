// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Ui;

/// <summary>
/// The base of a battle's two dialog pages. The callbacks of the page's data take precedence over those passed to ShowMessage.
/// </summary>
public abstract class CUIPopupPage : CUIPage
{
    public SceneObject? parentPanel, confirmBtn, closeBtn;
    public Label? contentLabel;
    public PopupData? popupData;

    protected CUIPopupPage(string path) : base(UIType.PopUp, UIMode.NeedBack, UICollider.Normal) => uiPath = path;

    protected void FindParts(SceneObject go, string confirm)
    {
        parentPanel = go.Find("Panel");
        contentLabel = parentPanel?.Find("Content")?.Get<Label>();
        confirmBtn = parentPanel?.Find(confirm);
        closeBtn = parentPanel?.Find("CloseBtn");
        WhenPressed(confirmBtn, OnConfirmBtnClick);
    }

    protected static void WhenPressed(SceneObject? button, Action<SceneObject> act)
    {
        if (button != null)
            UiEvents.Of(button).Click.Add(act);
    }

    protected static void Write(SceneObject? button, string? text) => Write(button?.Find("Label")?.Get<Label>(), text);

    protected static void Write(Label? label, string? text)
    {
        if (label != null)
            label.Text = text ?? "";
    }

    public abstract void OnConfirmBtnClick(SceneObject ob);

    /// <summary>Only deactivates the object; the page stays on the back stack.</summary>
    public void OnCloseFrame(SceneObject ob) => gameObject.OrNull()?.SetActive(false);
}

/// <summary>A question with two answers, as a page.</summary>
public sealed class CUIPopupBoolPanel : CUIPopupPage
{
    private static CUIPopupBoolPanel? instance_;

    public Label? titleLabel;
    public SceneObject? cancelBtn;

    private Action? okCallBack, cancelCallBack;

    public CUIPopupBoolPanel() : base("UIs/Popup/ui_PopupBoolDialog")
    {
        popupData = new();
        instance_ = this;
    }

    public static CUIPopupBoolPanel Instance() => instance_ ?? new();

    public override void Awake(SceneObject go)
    {
        FindParts(go, "ConfirmBtn_2");
        titleLabel = parentPanel?.Find("Title")?.Get<Label>();
        cancelBtn = parentPanel?.Find("ConfirmBtn_1");
        WhenPressed(cancelBtn, OnCancelBtnClick);
        WhenPressed(closeBtn, OnCloseFrame);
    }

    public override void Refresh()
    {
        if (data is not PopupData request)
            return;
        popupData = request;
        Write(request.strTitle, request.strMsg, request.strBtn1, request.strBtn2);
    }

    public void ShowMessage(
        string _title, string _msg, string _strOkBtn, string _strCancelBtn, Action? _okCallback, Action? _cancelCallback)
    {
        gameObject.OrNull()?.SetActive(true);
        Write(_title, _msg, _strOkBtn, _strCancelBtn);
        okCallBack = _okCallback;
        cancelCallBack = _cancelCallback;
    }

    private void Write(string? title, string? text, string? ok, string? cancel)
    {
        Write(titleLabel, title);
        Write(contentLabel, text);
        Write(confirmBtn, ok);
        Write(cancelBtn, cancel);
    }

    public override void OnConfirmBtnClick(SceneObject ob)
    {
        (popupData?.confirmCallback ?? okCallBack)?.Invoke();
        OnCloseFrame(ob);
    }

    public void OnCancelBtnClick(SceneObject ob)
    {
        (popupData?.cancelCallback ?? cancelCallBack)?.Invoke();
        OnCloseFrame(ob);
    }
}

/// <summary>A message with one button, as a page.</summary>
public sealed class CUIPopupMessagePanel : CUIPopupPage
{
    private static CUIPopupMessagePanel? instance_;

    private Action? closeCallback;

    public CUIPopupMessagePanel() : base("UIs/Popup/ui_PopupMessage") => instance_ = this;

    public static CUIPopupMessagePanel Instance() => instance_ ?? new();

    public override void Awake(SceneObject go)
    {
        popupData = data as PopupData;
        FindParts(go, "ConfirmBtn");
        if (popupData?.PopType == PopupType.OneButton)
            closeBtn?.SetActive(false);
        WhenPressed(closeBtn, OnConfirmBtnClick);
    }

    public override void Refresh()
    {
        if (data is PopupData request)
            Write(request);
    }

    public void ShowMessage(PopupData _data)
    {
        gameObject.OrNull()?.SetActive(true);
        Write(_data);
    }

    private void Write(PopupData request)
    {
        popupData = request;
        Write(confirmBtn, request.strBtn1);
        Write(contentLabel, request.strMsg);
    }

    public void ShowMessage(string _msg, string _strOkBtn, Action? _closeCallback)
    {
        gameObject.OrNull()?.SetActive(true);
        Write(confirmBtn, _strOkBtn);
        Write(contentLabel, _msg);
        closeCallback = _closeCallback;
    }

    public override void OnConfirmBtnClick(SceneObject ob)
    {
        (popupData?.confirmCallback ?? closeCallback)?.Invoke();
        OnCloseFrame(ob);
    }
}
