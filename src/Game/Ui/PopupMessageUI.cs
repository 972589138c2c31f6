namespace Vyr;

/// <summary>A message with one button.</summary>
public sealed class PopupMessageUI : Component
{
    private Action? pending;

    public static PopupMessageUI? instance { get; private set; }

    /// <summary>From the program's own template, so that it works before any content is there.</summary>
    public static void ShowBuildinFrame(string msg, string strOkBtn, Action? closeCallback)
    {
        if (instance.IsAlive() || LoadPanel.instance?.PopUpLayer is not { } layer || Assets.Find<Template>("TipMessagePanel") is not { } template) return;
        var window = template.Instantiate(layer);
        window.SetLayer(layer.Layer);
        var ui = instance = window.Add<PopupMessageUI>();
        ui.pending = closeCallback;
        var body = window.Find("Panel")!;
        body.Find("Content")!.Get<Label>()!.Text = msg;
        var button = body.Find("ConfirmBtn")!;
        button.Find("Label")!.Get<Label>()!.Text = strOkBtn;
        button.Get<Button>()!.Clicked.Add(CloseFrame);
    }

    public static void CloseFrame()
    {
        if (!instance.IsAlive()) return;
        var then = instance.pending;
        SceneObject.DestroyNow(instance.Object);
        then?.Invoke();
    }
}
