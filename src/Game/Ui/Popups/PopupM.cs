using Vyr.App;

namespace Vyr.Ui;

/// <summary>
/// The queue of everything that the client asks or tells the player in a window. Requests wait while a scene changes; each kind of
/// window shows one at a time.
/// </summary>
public sealed partial class PopupM : Component
{
    /// <summary>Each request that has a window, until that window is destroyed. Some windows still wait for their turn to show.</summary>
    private readonly List<(PopupData Request, SceneObject Window)> m_CurrentPops = [];

    /// <summary>Requests that may not have a window yet.</summary>
    private readonly Queue<PopupData> m_WaitingPops = [];

    public static PopupM? Instance => GameRoot.Instance?.popupManager;

    /// <summary>While an error shows, new requests are dropped: they would concern a state that no longer exists.</summary>
    internal void AddList(PopupData data)
    {
        if (HasPopupByLevel(PopupLevel.Error))
            return;
        if (data.PopLevel == PopupLevel.Error)
            m_WaitingPops.Clear();
        m_WaitingPops.Enqueue(data);
        Show();
    }

    /// <summary>Shows the oldest request that waits, if any may be shown now.</summary>
    internal void Show()
    {
        while (m_WaitingPops.Count > 0 && SceneDirector.Instance is not { isHanding: true }
            && !HasPopupByLevel(PopupLevel.Error) && !HasPopupByLevel(PopupLevel.Other))
        {
            var data = m_WaitingPops.Dequeue();
            if (data.PopType == PopupType.Other && SceneDirector.Instance?.curScene is StartScene)
                continue;
            if (Open(data) is not { } window)
            {
                // A popup that cannot be shown must not block the queue.
                EngineLog.Error($"There is no window for the message '{data.strMsg}'");
                continue;
            }
            if (data.PopLevel == PopupLevel.Other)
                CloseWindows();
            m_CurrentPops.Add((data, window));
            return;
        }
    }

    private static SceneObject? Open(PopupData data) => data.PopType switch
    {
        PopupType.TwoButtonsWithClose or PopupType.TwoButtons => PopupPanelUI.ShowFrame(data),
        PopupType.OneButtonWithClose or PopupType.OneButton => PopupMessageUI.ShowFrame(data),
        PopupType.Other => PopupPriceMessageUI.ShowFrame(data.strMsg, data.luatabel, data.strBtn1, data.confirmCallback, data.prantObj),
        _ => null,
    };

    public bool HasPopupByLevel(PopupLevel level)
    {
        foreach (var (request, _) in m_CurrentPops)
            if (request.PopLevel == level)
                return true;
        return false;
    }

    /// <summary>Shows the next request, after a scene has become ready.</summary>
    public static void UpdatePopUp() => Instance?.Show();

    /// <summary>A window is gone, and the next request may show.</summary>
    internal static void Forget(SceneObject window)
    {
        Instance?.m_CurrentPops.RemoveAll(popup => popup.Window == window);
        UpdatePopUp();
    }

    /// <summary>What all requests were about is over. The next may follow at once, while the old windows are still closing.</summary>
    public void Clear()
    {
        m_WaitingPops.Clear();
        foreach (var (_, window) in m_CurrentPops)
            if (!window.ActiveSelf)
                SceneObject.Destroy(window);
        m_CurrentPops.Clear();
        CloseWindows();
    }

    private static void CloseWindows()
    {
        CloseBoolDialog();
        CloseMessageDialog();
        ClosePriceDialog();
    }

    public static void CloseBoolDialog() => PopupPanelUI.CloseFrame();
    public static void CloseMessageDialog() => PopupMessageUI.CloseFrame();
    public static void ClosePriceDialog() => PopupPriceMessageUI.CloseFrame();

    public static bool IsBoolDialogShowing() => PopupPanelUI.IsShowing();
    public static bool IsMessageDialogShowing() => PopupMessageUI.IsShowing();

    /// <summary>True while a price list exists, animating or not.</summary>
    public static bool IsPriceDialogPlayAnimation() => PopupPriceMessageUI.IsShowing();

    /// <summary>The sprite of a currency.</summary>
    public static string GetPriceImage(int priceType) => priceType switch
    {
        1 => "UI_goldicon",
        2 => "UI_diamondicon",
        3 => "UI_shop_icon_pkpoint1",
        4 => "UI_shop_icon_cha1",
        _ => "",
    };
}
