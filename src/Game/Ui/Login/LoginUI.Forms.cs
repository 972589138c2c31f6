using Vyr.App;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The login and registration forms.</summary>
public sealed partial class LoginUI
{
    private const int ShortestName = 4, LongestName = LobbyLimits.LongestAccountName, ShortestPassword = 6, LongestPassword = 12;

    /// <summary>Stands in the field for a password that is remembered. The interface never holds it, because scripts can read all fields.</summary>
    private const string Remembered = "••••••••";

    private string Password =>
        userPasswordInput.Value == Remembered && LoginRecordStore.Read(nameof(LoginMethod.Dravlen)) is var (_, password)
            ? password
            : userPasswordInput.Value;

    private void ListenToWidgets()
    {
        backLoginBtn.Clicked.Add(OnBackLogin);
        enterRegisterPanelBtn.Clicked.Add(OnGoRegister);
        enterGameBtn.Clicked.Add(OnRequestLogin);
        registerBtn.Clicked.Add(OnClickRegisterBtn);
        againLoginBtn.Clicked.Add(CallJavaOrOCLogin);
        selectLanguageBtn.Clicked.Add(OnClickSelectLanguageBtn);
        TouristBtn.Clicked.Add(OnTouristLoginClick);
        FbBtn.Clicked.Add(OnFacebookLoginClick);
        serverSelectBtn?.Clicked.Add(OnShowServerList);
        // Without an account of the platform its button would do nothing.
        FbBtn.Object.SetActive(Preferences.Has(PlatformKey));

        Chain(userAccountInput, userPasswordInput);
        userPasswordInput.Submitted.Add(_ => OnRequestLogin());
        Chain(registerAccountInput, registerPasswordInput);
        Chain(registerPasswordInput, registerPasswordInput2);
        registerPasswordInput2.Submitted.Add(_ => OnClickRegisterBtn());
        userAccountInput.Changed.Add(_ => ShowNextStep());
        // It belongs to one account, and can only be replaced as a whole.
        userAccountInput.Changed.Add(_ =>
        {
            if (userPasswordInput.Value == Remembered)
                userPasswordInput.Value = "";
        });
        userPasswordInput.Changed.Add(text =>
        {
            if (text != Remembered)
                userPasswordInput.Value = text.Replace(Remembered[..1], "");
        });
        ShowNextStep();

        static void Chain(InputField field, InputField next)
        {
            field.Next = next.Object;
            field.Submitted.Add(_ => next.IsSelected = true);
        }
    }

    /// <summary>What most players want next: to sign in once there is a name, and otherwise just to play.</summary>
    private Button NextStep => registerPanel.ActiveSelf ? registerBtn : userAccountInput.Value != "" ? enterGameBtn : TouristBtn;

    private void ShowNextStep()
    {
        Accent(enterGameBtn, NextStep == enterGameBtn);
        Accent(TouristBtn, NextStep == TouristBtn);

        static void Accent(Button button, bool isNext)
        {
            if (button.Object.Get<Sprite>() is { } ground)
                ground.SpriteName = isNext ? "Button" : "ButtonQuiet";
            if (button.Object.Find("Label")?.Get<Label>() is { } label)
                label.Color = isNext ? UiTheme.DarkText : UiTheme.Text;
        }
    }

    /// <summary>The player goes on in the field that has to change, and types over what it held.</summary>
    private static bool Refuse(InputField field, string key)
    {
        PopupM.ShowMessageDialog(Language.GetValue(key), () =>
        {
            field.IsSelected = true;
            field.Select(0, field.Value.Length);
        });
        return false;
    }

    private void OnBackLogin() => ShowPanel(isLogin: true);

    private void OnGoRegister() => ShowPanel(isLogin: false);

    private void ShowPanel(bool isLogin)
    {
        loginPanel.SetActive(isLogin);
        registerPanel.SetActive(!isLogin);
        ShowNextStep();
        (isLogin ? userAccountInput : registerAccountInput).IsSelected = true;
    }

    private void OnRequestLogin()
    {
        if (IsLoginName())
            SignIn(Opcode.MSG_CHECK_USER, OnLoginTimeout, userAccountInput.Value, Password);
    }

    private bool IsLoginName()
    {
        if (userAccountInput.Value == "")
            return Refuse(userAccountInput, "LoginUI_01");
        _GetChznLength(out var length, userAccountInput.Value);
        return length is >= ShortestName and <= LongestName || Refuse(userAccountInput, "LoginUI_17");
    }

    private void OnClickRegisterBtn()
    {
        if (!IsNewAccount())
            return;
        var account = registerAccountInput.Value;
        var password = registerPasswordInput.Value;
        NetController.SendHttpRequest(
            Opcode.MSG_SIGN_UP, answer => OnRegisterCallback(answer, account, password), null, account, password, NetController.BundleId);
    }

    private bool IsNewAccount()
    {
        if (registerAccountInput.Value == "")
            return Refuse(registerAccountInput, "LoginUI_01");
        if (_GetChznLength(out var length, registerAccountInput.Value) || length is < ShortestName or > LongestName)
            return Refuse(registerAccountInput, "LoginUI_17");
        if (registerPasswordInput.Value == "")
            return Refuse(registerPasswordInput, "LoginUI_03");
        if (_GetChznLength(out length, registerPasswordInput.Value) || length is < ShortestPassword or > LongestPassword)
            return Refuse(registerPasswordInput, "LoginUI_02");
        return registerPasswordInput.Value == registerPasswordInput2.Value || Refuse(registerPasswordInput2, "LoginUI_05");
    }

    /// <summary>
    /// A Chinese character counts two, a letter or digit one, anything else nothing. True when there was more than letters and digits.
    /// </summary>
    public static bool _GetChznLength(out int dwLen, string str)
    {
        dwLen = 0;
        var hasOthers = false;
        foreach (var letter in str)
        {
            if (char.IsAsciiLetterOrDigit(letter))
                dwLen++;
            else
                hasOthers = true;
            if (letter is >= '\u4E00' and <= '\u9FA5')
                dwLen += 2;
        }
        return hasOthers;
    }

    private void OnClickSelectLanguageBtn() => ChooseLanguage(Object);

    /// <summary>Opens the scripts' language page over the given screen.</summary>
    internal static void ChooseLanguage(SceneObject screen)
    {
        if (LuaClient.GetMainState() is not { } scripts)
            return;
        scripts.Require("Panel/systemsetting/LanguageSelectUI");
        scripts.Require("Panel/systemsetting/LanguageItem");
        GameUtil.CallMethod("LanguageSelectUI.ShowFrame", screen);
    }
}
