using System.Text.RegularExpressions;
using Vyr.Battle.Flow;
using Vyr.Content;
using Vyr.Lobby;
using Vyr.Ui;

namespace Vyr.App;

/// <summary>Miscellaneous services for scripts.</summary>
public static partial class LuaHelper
{
    public static PanelManager? GetPanelManager() => GameRoot.Instance?.panelMgr;

    public static void LoadMainScene() => NScene.Load<MainScene>();
    public static void LoadStartScene() => NetController.Instance?.ReturnToLoginScene();
    public static void LoadBattleScene() => NScene.Load<BattleScene>();

    public static bool IsSceneLoading() => NScene.IsHanding();
    public static bool IsMainScene() => NScene.IsLoaded<MainScene>();
    public static bool IsStartScene() => NScene.IsLoaded<StartScene>();
    public static bool IsBattleScene() => NScene.IsLoaded<BattleScene>();

    public static int GetMainSceneDelayTime() => NetController.Instance?.DelayTime ?? 0;

    public static ServerData? GetCurrSeverInfo() => Model.selectedServer;

    public static UiCamera? GetUICamera() => UiCamera.Current;

    public static bool IsOpenCreateRoom() => Config.IsOpenCreateRoom;

    public static void OpenUrl(string url) => Device.OpenPage(url);

    /// <summary>Does nothing: this platform has no mail composer.</summary>
    public static void OnSendEmailEvent(string recipients, string title, string info) { }

    /// <summary>Does nothing: this platform has no vibration.</summary>
    public static void Vibrate() { }

    /// <summary>A table or other text of the content, for managers that scripts fill.</summary>
    public static TextAsset? LoadText(string path) => Asset.Load<TextAsset>(path);

    public static int EnumToInt(Enum _enum) => Convert.ToInt32(_enum);

    public static string[] GetPlatform() => ["PLATFORM_ANDROID", ""];

    /// <summary>Removes surrogate pairs, which covers most emoji.</summary>
    public static string MaskSystemEmoji(string text) => Surrogates().Replace(text, "");

    [GeneratedRegex(@"\p{Cs}")]
    private static partial Regex Surrogates();
}
