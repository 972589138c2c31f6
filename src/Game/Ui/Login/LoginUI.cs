using System.Collections;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Content;
using Vyr.DevTools;
using Vyr.Lobby;
using Vyr.Rendering;
using Vyr.Sdk;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>
/// The first screen: finds out who the player is, by name and password, as a guest, or by a platform's account, and leads on to the choice
/// of the server. Its widgets are named in the template.
/// </summary>
public sealed partial class LoginUI : UpdateScript
{
    private const int Music = 10001;

    public Label? versionLabel;
    public InputField userAccountInput = null!;
    public InputField userPasswordInput = null!;
    public SceneObject loginPanel = null!;
    public SceneObject registerPanel = null!;
    public Button backLoginBtn = null!;
    public Button enterGameBtn = null!;
    public Button enterRegisterPanelBtn = null!;
    public Label? labelRegisterAccount;
    public InputField registerAccountInput = null!;
    public Label? labelRegisterPassword;
    public InputField registerPasswordInput = null!;
    public InputField registerPasswordInput2 = null!;
    public Label? labelRegisterPassword2;
    public Button registerBtn = null!;
    public Button? serverSelectBtn;
    public Label? serverUrlBtnLabel;
    public Grid? serverSelectGrid;
    public TweenPosition? serverList;
    public Button? serverItemBtn;
    public Button againLoginBtn = null!;
    public Button selectLanguageBtn = null!;
    public Button TouristBtn = null!;
    public Button FbBtn = null!;
    public TextureWidget? logo;
    public SceneObject? netChangePanel;
    [NotAuthored] public bool bOpenSeverList;
    [NotAuthored] public string? selectedServerUrl;

    private readonly List<SceneObject> _serverItemList = [];
    private bool isLogining;

    public enum LoginMethod { Dravlen, Guest, FaceBook }

    public static LoginUI? instance { get; private set; }

    public static void ShowFrame() => Asset.Instantiate("UIs/Login/ui_Login", null);

    protected override void WhenCreated()
    {
        instance ??= this;
        if (LoginRecordStore.Read(nameof(LoginMethod.Dravlen)) is var (account, password))
        {
            userAccountInput.Value = account;
            userPasswordInput.Value = password;
        }
        netChangePanel?.SetActive(Platform.GetServerListSwitch());
    }

    protected override void WhenStarted() => StartRoutine(Begin());

    private IEnumerator Begin()
    {
        OnChangeLabelLanguage(0);
        ListenToWidgets();
        UIAudioManager.Instance?.PlayBgm(Music, 1, true);
        SystemSettings.instance.ChangeSystemLanguage.Add(OnChangeLabelLanguage);
        initAuthServerList();
        yield return null;
        if (Config.IsShowLoginUI) AutoLogin();
        else
        {
            ShowSDKLoginUI();
            CallJavaOrOCLogin();
        }
    }

    protected override void WhenDestroyed()
    {
        SystemSettings.instance.ChangeSystemLanguage.Remove(OnChangeLabelLanguage);
        if (instance == this) instance = null;
    }

    protected override void EachFrame()
    {
        if (Input.WentDown(Key.Escape) && registerPanel.ActiveSelf) OnBackLogin();
    }

    private void OnChangeLabelLanguage(int dwLangIndex)
    {
        foreach (var (button, key) in ((Button, string)[])
        [
            (enterGameBtn, "LoginUI_14"), (enterRegisterPanelBtn, "LoginUI_08"), (registerBtn, "LoginUI_08"), (againLoginBtn, "LoginUI_14"),
            (selectLanguageBtn, "LoginUI_18"), (TouristBtn, "LoginUI_15"), (FbBtn, "LoginUI_16"),
        ]) SetCaption(button.Object, "Label", key);
        SetCaption(userAccountInput.Object, "AccountLabel", "LoginUI_06");
        SetCaption(userPasswordInput.Object, "PasswordLabel", "LoginUI_07");
        SetCaption(registerAccountInput.Object, "AccountLabel", "LoginUI_06");
        SetCaption(registerPasswordInput.Object, "PasswordLabel", "LoginUI_07");
        SetCaption(registerPasswordInput2.Object, "Password2Label", "LoginUI_11");
        foreach (var field in Fields) Note(field, "");
    }

    internal static void SetCaption(SceneObject owner, string child, string key)
    {
        if (owner.Find(child)?.Get<Label>() is { } label) label.Text = Language.GetValue(key);
    }

    // Which account server is asked

    private void initAuthServerList()
    {
        if (serverSelectGrid != null && serverItemBtn != null)
        {
            foreach (var url in Platform.GetServerURLList())
                GridTools.GetNewItemObj(_serverItemList, serverSelectGrid.Object, serverItemBtn.Object)?.Get<ServerItem>()?.SetInfo(url);
            serverSelectGrid.Enabled = true;
        }
        ChangeServerBtnLabel(Preferences.Has("serverSelectUrl") ? Preferences.GetText("serverSelectUrl") : Platform.GetServerURL());
    }

    public void ChangeServerBtnLabel(string? _selectLabel)
    {
        if (_selectLabel == null || _selectLabel == selectedServerUrl) return;
        if (serverUrlBtnLabel != null) serverUrlBtnLabel.Text = _selectLabel;
        Config.ChangeAuthUrl(_selectLabel);
        selectedServerUrl = _selectLabel;
        Preferences.Set("serverSelectUrl", _selectLabel);
    }

    private void OnShowServerList()
    {
        if (bOpenSeverList) serverList?.PlayReverse();
        else serverList?.PlayForward();
        bOpenSeverList = !bOpenSeverList;
    }

    // Layouts

    /// <summary>The publisher's own login does everything.</summary>
    public void ShowSDKLoginUI()
    {
        ShowAccountLogin(false);
        ShowOthers(guest: false, platform: false);
        againLoginBtn.Object.SetActive(true);
    }

    public void ShowReleaseUI()
    {
        ShowAccountLogin(false);
        ShowOthers(guest: true, platform: true);
    }

    public void SetDebugLoginUI()
    {
        ShowAccountLogin(DeveloperTools.AreOn);
        TouristBtn.Object.SetActive(!DeveloperTools.AreOn);
    }

    private void ShowAccountLogin(bool isShown)
    {
        foreach (var part in (SceneObject[])[enterGameBtn.Object, enterRegisterPanelBtn.Object, userAccountInput.Object, userPasswordInput.Object]) part.SetActive(isShown);
    }

    private void ShowOthers(bool guest, bool platform)
    {
        TouristBtn.Object.SetActive(guest);
        FbBtn.Object.SetActive(platform);
    }

    /// <summary>An answer of the device about the permission to see its accounts.</summary>
    public void handlePermissionResult(string jsonData)
    {
        JObject answer;
        try
        {
            answer = LobbyJson.Parse(jsonData);
        }
        catch (Newtonsoft.Json.JsonException)
        {
            return;
        }
        if (answer["permissionCode"] is not { Type: JTokenType.Integer } code || (int)code != AccountsRequest || answer["result"] is not { Type: JTokenType.Integer } result) return;
        switch ((int)result)
        {
            case 1:
                CallJavaOrOCLogin();
                break;
            case 3:
                Ask("AndroidPermission_Accounts_ForbiddenError", false, () =>
                {
                    if (!UAndroid.CheckSelfPermission("android.permission.GET_ACCOUNTS"))
                    {
                        UAndroid.StartAppSettings();
                        return;
                    }
                    PopupPanelUI.CloseFrameWithoutCallBack();
                    CallJavaOrOCLogin();
                });
                break;
            default:
                Ask("AndroidPermission_Accounts_NormalError", true, () => SDKManager.CallJavaOrOCBridge("PopupReqPermission", jsonData, handlePermissionResult));
                break;
        }

        static void Ask(string text, bool confirmCloses, Action confirm) => PopupM.ShowTwoButtonsPopup(
            Language.GetValue("AndroidPermission_ExplanationTitle"), Language.GetValue(text), PopupLevel.Error, confirm, Host.Quit, confirmCloses);
    }

    private const int AccountsRequest = 1007;
}
