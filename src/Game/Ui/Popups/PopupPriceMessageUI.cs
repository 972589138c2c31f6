/*
 * Lists the price of something, one row for each currency, above a single confirm button. Take
 * hands over the request when the window's turn comes, and WhenStarted starts the opening
 * animation and fills the rows. _isPlayAnimation holds back the buttons until OnShow clears it,
 * and CloseFrame sets it again for the closing animation, after which OnEnd destroys the window.
 * Unlike the other popups, the confirm callback runs before the window closes.
 */
using System.Globalization;
using Vyr.Content;

namespace Vyr.Ui;

/// <summary>What something costs in several currencies, with one button.</summary>
public sealed class PopupPriceMessageUI : PopupWindow<PopupPriceMessageUI>
{
    private const string Window = "UIs/Popup/ui_PopupPriceMessage";

    private readonly List<SceneObject> priceList = [];
    private SceneObject? priceItem, grid;
    /// <summary>
    /// True from the start until OnShow, and again once closing begins; Dismiss and Confirm do
    /// nothing meanwhile.
    /// </summary>
    private bool _isPlayAnimation;
    private Action? closeCallback;
    private string? strInfo, strOkBtn;
    private ScriptTable? tabel;

    /// <summary>With any parent given, the window opens under the lobby's root and is destroyed with it.</summary>
    public static SceneObject? ShowFrame(
        string? msg, ScriptTable? tabel, string? strOkBtn, Action? okCallback, SceneObject? prantObj = null)
    {
        return prantObj == null
            ? Open(Window, keeps: true, Take)
            : Scene.Find("UI Root") is { } root && Asset.Instantiate(Window, root) is { } window ? ShowInTurn(window, Take) : null;

        void Take(PopupPriceMessageUI ui)
        {
            ui.strInfo = msg;
            ui.tabel = tabel;
            ui.strOkBtn = strOkBtn;
            ui.closeCallback = okCallback;
        }
    }

    protected override void WhenStarted()
    {
        parentPanel = Object.Find("Panel");
        confirmBtn = parentPanel?.Find("ConfirmBtn");
        closeBtn = parentPanel?.Find("CloseBtn");
        contentLabel = parentPanel?.Find("Content")?.Get<Label>();
        grid = parentPanel?.Find("Grid");
        priceItem = parentPanel?.Find("PriceItem");
        SetText(confirmBtn?.Find("Label"), strOkBtn);
        WhenPressed(Object.Find("BtnBg"), Dismiss);
        WhenPressed(closeBtn, Dismiss);
        WhenPressed(confirmBtn, Confirm);
        GiveKeyboard(confirmBtn);

        _isPlayAnimation = true;
        // Without a panel there is nothing to animate, so OnShow is called directly; otherwise the
        // buttons would stay blocked.
        if (parentPanel != null)
            GliskUtils.PopupFrame(Object, parentPanel, null, nameof(OnShow), null, null);
        else
            OnShow();
        ShowPrices();
        if (!string.IsNullOrEmpty(strInfo))
            SetText(contentLabel?.Object, strInfo);
    }

    private void ShowPrices()
    {
        if (grid == null || priceItem == null || tabel?.ToPairs() is not { Length: > 0 } prices)
            return;
        // The key is the currency and the value the amount: a pair of 1 and 500 gives a row with
        // "500" and UI_goldicon. A key that is no whole number gets an empty sprite name.
        foreach (var (currency, amount) in prices)
        {
            var row = GridTools.GetNewItemObj(priceList, grid, priceItem)!;
            ShowPrice(row.Find("price"), row.Find("priceType"), Text(amount), Text(currency));
        }
        if (grid.Get<Grid>() is not { } layout)
            return;
        layout.Enabled = true;
        layout.Reposition();

        // The invariant culture keeps a decimal point the same under every system language.
        static string? Text(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture);
    }

    private void Dismiss()
    {
        if (!_isPlayAnimation)
            CloseFrame();
    }

    private void Confirm()
    {
        if (_isPlayAnimation)
            return;
        closeCallback?.Invoke();
        // The callback may have closed the window itself, which sets the flag again. If it throws,
        // the window stays open.
        if (!_isPlayAnimation)
            CloseFrame();
    }

    public static void CloseFrame()
    {
        // The isClosing check keeps a second call from starting the closing animation again.
        if (instance.OrNull() is not { parentPanel: { } body, isClosing: false } window)
            return;
        window.isClosing = window._isPlayAnimation = true;
        // A window hidden in the tree is destroyed at once, without the closing animation.
        if (window.Object.ActiveInTree)
            GliskUtils.PopupFrameEnd(window.Object, body, null, nameof(OnEnd), null, null);
        else
            window.OnEnd();
    }

    internal void OnShow()
    {
        _isPlayAnimation = false;
        if (confirmBtn.IsAlive())
            UiCamera.Selected = confirmBtn;
    }

    internal void OnEnd() => SceneObject.Destroy(Object);

    /// <summary>A window that is hidden along with its page would block the next one.</summary>
    protected override void WhenDisabled()
    {
        if (!Object.IsDestroyed)
            SceneObject.Destroy(Object);
    }
}
