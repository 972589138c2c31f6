using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Lobby;
using Vyr.Sdk;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The login methods, and the requests that follow a login: the lobby's session key and the server list.</summary>
public sealed partial class LoginUI
{
    internal const string PlatformKey = "platFormReqId", LastLogin = "lastLogin";

    /// <summary>The requests that say who the player is.</summary>
    private static readonly string[] SignIns =
        [Opcode.MSG_CHECK_USER, Opcode.MSG_TOURIST_IN, Opcode.MSG_PLATFORM_IN, Opcode.MSG_CHECK_SDK_USER];

    /// <summary>One at a time, so that nobody gets the identity that another player asked for before him.</summary>
    private void SignIn(string opcode, params object?[] proof)
    {
        if (NetController.Instance is not { } lobby)
            return;
        if (SignIns.Any(other => lobby.checkHasSendSameOpcode(other, E_SocketChannel.HttpRequest)))
            return;
        if (!LoadingUI.IsShowing)
            LoadingUI.Show();
        NetController.SendHttpRequest(opcode, OnCheckUserCallBack, OnLoginTimeout, proof);
    }

    /// <summary>Logs in by the method that was used last.</summary>
    public void AutoLogin()
    {
        switch (Preferences.GetText(LastLogin))
        {
            case nameof(LoginMethod.Dravlen):
                if (LoginRecordStore.Read(nameof(LoginMethod.Dravlen)) is var (account, password))
                    SignIn(Opcode.MSG_CHECK_USER, account, password);
                break;
            case nameof(LoginMethod.FaceBook):
                OnFacebookLoginClick();
                break;
            case nameof(LoginMethod.Guest):
                OnTouristLoginClick();
                break;
        }
    }

    private void OnTouristLoginClick()
    {
        var (account, password) = LoginRecordStore.Read(nameof(LoginMethod.Guest)) ?? ("", "");
        SignIn(Opcode.MSG_TOURIST_IN, account, password, NetController.BundleId);
    }

    private void OnFacebookLoginClick()
    {
        // Platform and number; the preferences may hold anything.
        var parts = Preferences.GetText(PlatformKey).Split(',');
        if (parts.Length > 1 && int.TryParse(parts[1], CultureInfo.InvariantCulture, out var request))
            OnPlatformLogin(request, parts[0]);
    }

    /// <summary>A third-party platform has authenticated the player under this request id.</summary>
    public void OnPlatformLogin(int reqId, string platForm)
    {
        var number = reqId.ToString(CultureInfo.InvariantCulture);
        Preferences.Set(PlatformKey, $"{platForm},{number}");
        SignIn(Opcode.MSG_PLATFORM_IN, platForm, number, NetController.BundleId);
    }

    public void CallJavaOrOCLogin()
    {
        LoadingUI.Show();
        SDKManager.CallJavaOrOCBridge("StartLogin", "", loginCallBack);
    }

    private void loginCallBack(string json)
    {
        if (!Object.IsAlive())
            return;
        var message = Language.GetValue("KickOut_03");
        try
        {
            var answer = LobbyJson.Parse(json);
            if ((bool)(answer["bSuccess"] ?? false) && answer["data"] is { Type: not JTokenType.Null } data)
            {
                var channel = SDKManager.CurrentChannelId;
                var proof = new JObject { ["data"] = data };
                SignIn(Opcode.MSG_CHECK_SDK_USER, channel, proof);
                return;
            }
            if ((answer["data"] as JArray)?.FirstOrDefault()?.ToString() is { Length: > 0 } reason)
                message = string.Format(CultureInfo.InvariantCulture, Language.GetValue("LoginFailed_Error"), reason);
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException or InvalidCastException)
        {
            EngineLog.Warn($"The platform's answer to the login can't be read: {error.Message}");
        }
        LoadingUI.Close();
        PopupM.ShowMessageDialog(message);
    }

    private static void OnLoginTimeout()
    {
        LoadingUI.Close();
        PopupM.ShowMessageDialog(Language.GetValue("Popup_06"));
    }

    /// <summary>The account server's answer to any login method.</summary>
    private void OnCheckUserCallBack(JObject? answer)
    {
        LoadingUI.Close();
        if (!Object.IsAlive())
            return;
        if (answer?["err_code"] is { } code)
        {
            ShowError(userPasswordInput, code, ErrorCode.WrongPassword);
            return;
        }
        if (answer?["data"] is not JArray { Count: >= 5 } data)
        {
            PopupM.ShowMessageDialog(Language.GetValue("Popup_06"));
            return;
        }
        var model = Model.instance();
        model.userId = data[0].AsUint;
        model.sessionKey = data[1].AsString;
        LoginRecordStore.Write(nameof(LoginMethod.Dravlen), userAccountInput.Value, Password);
        userPasswordInput.Value = Password == "" ? "" : Remembered;
        Preferences.Set(LastLogin, data[2].ToString());
        Preferences.Set("createTime", data[3].ToString());
        Preferences.Set("lastLoginTime", data[4].ToString());
        Preferences.Save();
        LoadingUI.Show();
        NetController.SendHttpRequest(Opcode.MSG_GET_SERVER_LIST, OnGetServerListCallback, null, model.userId);
    }

    private void OnRegisterCallback(JObject? answer)
    {
        LoadingUI.Close();
        if (!Object.IsAlive())
            return;
        if (answer == null)
            PopupM.ShowMessageDialog(Language.GetValue("Popup_06"));
        else if (answer["err_code"] is { } code)
            ShowError(registerAccountInput, code, ErrorCode.AccountExists);
        else if (answer.Count > 0)
        {
            userAccountInput.Value = registerAccountInput.Value;
            userPasswordInput.Value = registerPasswordInput.Value;
            OnBackLogin();
            UiCamera.Selected = enterGameBtn.Object;
            GameUtil.CallMethod("PromptBox.ShowMessage", Language.GetValue("LoginUI_Registered"));
        }
    }

    /// <summary>Shows the field's own error below it, and any other in a dialog.</summary>
    private static void ShowError(InputField field, JToken code, ErrorCode errorOfField)
    {
        var text = Language.GetValue("ErrorList_" + code);
        if (code.ToString() == errorOfField.ToString("D") && field.Object.ActiveInTree)
            Note(field, text);
        else
            PopupM.ShowMessageDialog(text);
    }

    private void OnGetServerListCallback(JObject? answer)
    {
        LoadingUI.Close();
        if (!Object.IsAlive())
            return;
        if (answer?["err_code"] is { } code)
        {
            PopupM.ShowMessageDialog(Language.GetValue("ErrorList_" + code));
            return;
        }
        var data = answer?["data"] as JObject;
        ServerData[] servers = [.. ServerData.ReadAll(data?["servers"] as JArray ?? [])];
        if (servers.Length == 0)
        {
            PopupM.ShowMessageDialog(Language.GetValue("Popup_06"));
            return;
        }
        var list = Model.instance().ServerDataList ??= [];
        list.Clear();
        list.AddRange(servers);
        list.Sort((left, right) => left.id.CompareTo(right.id));
        Model.selectedServer = data!["last_login_server"] is { HasValues: true } last ? getLastLoginGame(last["id"].AsInt) : list[^1];
        SelectServerUI.ShowFrame(() =>
        {
            if (Object.IsAlive())
                Object.SetActive(true);
            Preferences.Delete(LastLogin);
            Preferences.Save();
        });
        Object.SetActive(false);
    }

    public static ServerData? getLastLoginGame(int id) => id < 0 ? null : Model.instance().ServerDataList?.Find(server => server.id == id);
}
