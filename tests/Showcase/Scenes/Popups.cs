namespace Showcase.Scenes;

public sealed class Popups : IShowcaseScene
{
    private const string Long = "The harbour master has looked at your report. "
        + "Two of the players whom you named have left three battles in a row and may not enter ranked battles until tomorrow. "
        + "Thank you for keeping the docks a good place. You get 30 honour points for it, which you find in your bag.";

    public string About => "Every window that asks or tells, one after the other, and the sign for waiting";

    public void Open()
    {
        Backdrop.Hall();
        AtOnce.LoadTables();
        _ = GameRoot.Instance;
        UiRoot.Create(layer: 5);
        Asset.Instantiate("UIs/VideoUI/ui_Video", LoadPanel.instance!.Object)?.SetLayer(LoadPanel.instance.Object.Layer);
        new SceneObject("Parade").Add<Parade>();
    }

    /// <summary>A new one every three seconds; the frame number picks one for a picture.</summary>
    private sealed class Parade : Component
    {
        private static readonly Action[] Windows =
        [
            () => PopupM.ShowBoolDialog("Leave the crew?", "Your place on the Lantern stays free for a day.", "Leave", "Stay", null, null),
            () => PopupM.ShowMessageDialog("The connection is back."),
            () => PopupM.ShowBoolDialog("Buy a chest?", "Captain's Chest: one hero skin or 3 fabric samples.", "Buy\n240\n2",
                "Buy\n18000\n1", null, null),
            () => PopupM.ShowOneButtonPopup(Long, null),
            () => PopupPriceMessageUI.ShowFrame("Changing the colours of your crew costs:", Prices(), "Pay", null),
            () => LoadingUI.Show(Language.GetValue("Popup_05"), 1, null),
            () => PopupM.ShowTwoButtonsPopup(Long + " " + Long, PopupLevel.Warning, null, null),
            () => WebViewUI.ShowFrame("https://harbour.example/news?day=7"),
        ];

        private int next;

        protected override void EachFrame()
        {
            if (Clock.GameTime < next * 3)
                return;
            PopupM.Instance!.Clear();
            LoadingUI.Close();
            WebViewUI.CloseFrame();
            Windows[next++ % Windows.Length]();
        }

        private static ScriptTable Prices()
        {
            var state = new ScriptState();
            state.Run("function prices() return {500, 30, 12} end", "prices");
            return state.FindFunction("prices")!.CallFor<ScriptTable>()!;
        }
    }
}
