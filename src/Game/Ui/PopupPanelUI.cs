namespace Vyr;

/// <summary>A question with two answers.</summary>
public sealed class PopupPanelUI : Component
{
    [NotAuthored] public PopupLevel level;

    public static PopupPanelUI? instance { get; private set; }

    /// <summary>From the program's own template, so that it works before any content is there.</summary>
    public static void ShowBuildinFrame(string title, string msg, PopupLevel level, Action? confirmCallback, Action? closeCallback, bool isConfirmClosePanel)
    {
        if (instance.IsAlive() || LoadPanel.instance?.PopUpLayer is not { } layer || Assets.Find<Template>("ui_PopupBoolDialog") is not { } template) return;
        var window = template.Instantiate(layer);
        window.SetLayer(layer.Layer);
        var ui = instance = window.Add<PopupPanelUI>();
        ui.level = level;
        var body = window.Find("Panel")!;
        body.Find("Title")!.Get<Label>()!.Text = title == "" ? Language.GetValue("PopupPanelUI_27") : title;
        body.Find("Content")!.Get<Label>()!.Text = msg;
        body.Find("Tips")!.Get<Label>()!.Text = "";
        Answer("ConfirmBtn_2", "Popup_01", () =>
        {
            if (!isConfirmClosePanel) confirmCallback?.Invoke();
            else ui.Close(confirmCallback);
        });
        Answer("ConfirmBtn_1", "Popup_02", () => ui.Close(closeCallback));

        void Answer(string name, string text, Action act)
        {
            var button = body.Find(name)!;
            button.Find("Label")!.Get<Label>()!.Text = Language.GetValue(text);
            button.Get<Button>()!.Clicked.Add(act);
        }
    }

    public static void CloseFrame() => instance.OrNull()?.Close(null);

    public static void CloseFrameWithoutCallBack() => CloseFrame();

    private void Close(Action? then)
    {
        SceneObject.DestroyNow(Object);
        then?.Invoke();
    }
}
