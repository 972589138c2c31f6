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
/// The login screen: by name and password, as a guest, or with a platform's account. It leads on to the server selection.
/// </summary>
public sealed partial class LoginUI : UpdateScript
{
    private const int Music = 10001;

    /// <summary>The request code of the accounts permission, and two of its results.</summary>
    private const int AccountsRequest = 1007, PermissionGranted = 1, PermissionDeniedForGood = 3;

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

    public enum LoginMethod { Dravlen, Guest, FaceBook }

    public static LoginUI? instance { get; private set; }

    public static void ShowFrame() => Asset.Instantiate("UIs/Login/ui_Login", null);

    protected override void WhenCreated()
    {
        instance ??= this;
        if (LoginRecordStore.Read(nameof(LoginMethod.Dravlen)) is var (account, password))
        {
            userAccountInput.Value = account;
            userPasswordInput.Value = password == "" ? "" : Remembered;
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
        if (Config.IsShowLoginUI)
            AutoLogin();
        else
        {
            ShowSDKLoginUI();
            CallJavaOrOCLogin();
        }
    }

    protected override void WhenDestroyed()
    {
        SystemSettings.instance.ChangeSystemLanguage.Remove(OnChangeLabelLanguage);
        if (instance == this)
            instance = null;
    }

    protected override void EachFrame()
    {
        if (Input.WentDown(Key.Escape) && registerPanel.ActiveSelf)
            OnBackLogin();
        else if (IsEnterFree && NextStep.Object.ActiveInTree)
            NextStep.Object.Send("OnClick");
    }

    /// <summary>Enter is down, and means neither a field or button nor a window above the screen.</summary>
    internal static bool IsEnterFree => (Input.WentDown(Key.Enter) || Input.WentDown(Key.KeypadEnter)) && InputField.Selected == null
        && !PopupM.IsMessageDialogShowing() && !PopupM.IsBoolDialogShowing() && !LoadingUI.IsShowing && !WebViewUI.instance.IsAlive();

    private void OnChangeLabelLanguage(int dwLangIndex)
    {
        foreach (var (button, key) in ((Button, string)[])
        [
            (enterGameBtn, "LoginUI_14"), (enterRegisterPanelBtn, "LoginUI_08"), (registerBtn, "LoginUI_08"),
            (againLoginBtn, "LoginUI_14"), (selectLanguageBtn, "LoginUI_18"), (TouristBtn, "LoginUI_15"), (FbBtn, "LoginUI_16"),
        ])
            SetCaption(button.Object, "Label", key);
        SetCaption(userAccountInput.Object, "AccountLabel", "LoginUI_06");
        SetCaption(userPasswordInput.Object, "PasswordLabel", "LoginUI_07");
        SetCaption(registerAccountInput.Object, "AccountLabel", "LoginUI_06");
        SetCaption(registerPasswordInput.Object, "PasswordLabel", "LoginUI_07");
        SetCaption(registerPasswordInput2.Object, "Password2Label", "LoginUI_11");
    }

    internal static void SetCaption(SceneObject owner, string child, string key)
    {
        if (owner.Find(child)?.Get<Label>() is { } label)
            label.Text = Language.GetValue(key);
    }

    // The choice of the account server

    private void initAuthServerList()
    {
        if (serverSelectGrid != null && serverItemBtn != null)
        {
            foreach (var url in Platform.GetServerURLList())
                GridTools.GetNewItemObj(_serverItemList, serverSelectGrid.Object, serverItemBtn.Object)?.Get<ServerItem>()?.SetInfo(url);
            serverSelectGrid.Enabled = true;
        }
        var last = Preferences.GetText("serverSelectUrl");
        ChangeServerBtnLabel(IsOurs(last) ? last : Platform.GetServerURL());
    }

    /// <summary>The password goes to this address, and scripts can both write the preferences and call what is public here.</summary>
    private static bool IsOurs(string url) => url == Platform.GetServerURL() || Platform.GetServerURLList().Contains(url);

    public void ChangeServerBtnLabel(string? _selectLabel)
    {
        if (_selectLabel == null || _selectLabel == selectedServerUrl || !IsOurs(_selectLabel))
            return;
        if (serverUrlBtnLabel != null)
            serverUrlBtnLabel.Text = _selectLabel;
        Config.ChangeAuthUrl(_selectLabel);
        selectedServerUrl = _selectLabel;
        Preferences.Set("serverSelectUrl", _selectLabel);
    }

    private void OnShowServerList()
    {
        if (bOpenSeverList)
            serverList?.PlayReverse();
        else
            serverList?.PlayForward();
        bOpenSeverList = !bOpenSeverList;
    }

    // Layouts

    /// <summary>The layout for builds in which the publisher's SDK handles the login.</summary>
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
        Component[] parts = [enterGameBtn, enterRegisterPanelBtn, userAccountInput, userPasswordInput];
        foreach (var part in parts)
            part.Object.SetActive(isShown);
    }

    private void ShowOthers(bool guest, bool platform)
    {
        TouristBtn.Object.SetActive(guest);
        FbBtn.Object.SetActive(platform);
    }

    /// <summary>Handles the device's answer to the request for the accounts permission.</summary>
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
        if (answer["permissionCode"] is not { Type: JTokenType.Integer } code || (int)code != AccountsRequest)
            return;
        if (answer["result"] is not { Type: JTokenType.Integer } result)
            return;
        switch ((int)result)
        {
            case PermissionGranted:
                CallJavaOrOCLogin();
                break;
            case PermissionDeniedForGood:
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
                Ask("AndroidPermission_Accounts_NormalError", true, RequestAgain);
                break;
        }

        void RequestAgain() => SDKManager.CallJavaOrOCBridge("PopupReqPermission", jsonData, handlePermissionResult);

        static void Ask(string text, bool confirmCloses, Action confirm)
        {
            var title = Language.GetValue("AndroidPermission_ExplanationTitle");
            PopupM.ShowTwoButtonsPopup(title, Language.GetValue(text), PopupLevel.Error, confirm, Host.Quit, confirmCloses);
        }
    }
}
