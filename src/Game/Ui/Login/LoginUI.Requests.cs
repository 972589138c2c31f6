using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.Lobby;
using Vyr.Sdk;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The login methods, and the requests that follow a login: the lobby's session key and the server list.</summary>
public sealed partial class LoginUI
{
    internal const string PlatformKey = "platFormReqId", LastLogin = "lastLogin";

    /// <summary>The requests that say who the player is, and the one that follows them.</summary>
    private static readonly string[] SignIns =
        [Opcode.MSG_CHECK_USER, Opcode.MSG_TOURIST_IN, Opcode.MSG_PLATFORM_IN, Opcode.MSG_CHECK_SDK_USER, Opcode.MSG_GET_SERVER_LIST];

    /// <summary>One at a time, so that nobody gets the identity that another player asked for before him.</summary>
    /// <param name="onTimeout">With null the player may go on typing meanwhile, and the connection itself tells of a time-out.</param>
    private void SignIn(string opcode, Action? onTimeout, params object?[] proof)
    {
        if (NetController.Instance is not { } lobby)
            return;
        if (SignIns.Any(other => lobby.checkHasSendSameOpcode(other, E_SocketChannel.HttpRequest)))
            return;
        if (onTimeout == null)
            LoadingUI.Show(opcode, "", null, null);
        else if (!LoadingUI.IsShowing)
            LoadingUI.Show();
        NetController.SendHttpRequest(opcode, OnCheckUserCallBack, onTimeout, proof);
    }

    /// <summary>Logs in by the method that was used last.</summary>
    public void AutoLogin()
    {
        switch (Preferences.GetText(LastLogin))
        {
            case nameof(LoginMethod.Dravlen):
                if (LoginRecordStore.Read(nameof(LoginMethod.Dravlen)) is var (account, password))
                    SignIn(Opcode.MSG_CHECK_USER, OnLoginTimeout, account, password);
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
        SignIn(Opcode.MSG_TOURIST_IN, null, account, password, NetController.BundleId);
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
        SignIn(Opcode.MSG_PLATFORM_IN, null, platForm, number, NetController.BundleId);
    }

    public void CallJavaOrOCLogin()
    {
        LoadingUI.Show();
        SDKManager.CallJavaOrOCBridge("StartLogin", "", loginCallBack);
    }

    private void loginCallBack(string json)
    {
        LoadingUI.Close();
        if (!Object.IsAlive())
            return;
        string reason;
        try
        {
            var answer = LobbyJson.Parse(json);
            if (answer["data"] is not { Type: not JTokenType.Null } data)
                throw new JsonException("The answer has no data.");
            if ((bool)(answer["bSuccess"] ?? false))
            {
                SignIn(Opcode.MSG_CHECK_SDK_USER, OnLoginTimeout, SDKManager.CurrentChannelId, new JObject { ["data"] = data });
                return;
            }
            reason = data[0]!.ToString();
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException or InvalidOperationException)
        {
            reason = error.Message;
        }
        PopupM.ShowMessageDialog(string.Format(CultureInfo.InvariantCulture, Language.GetValue("LoginFailed_Error"), reason));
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
            ShowError(code);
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
        NetController.SendHttpRequest(Opcode.MSG_GET_SERVER_LIST, OnGetServerListCallback, null, model.userId);
    }

    private void OnRegisterCallback(JObject? answer, string account, string password)
    {
        if (!Object.IsAlive())
            return;
        if (answer == null)
            PopupM.ShowMessageDialog(Language.GetValue("Popup_06"));
        else if (answer["err_code"] is { } code)
            ShowError(code);
        else if (answer.Count > 0)
        {
            userAccountInput.Value = account;
            userPasswordInput.Value = password;
            OnBackLogin();
            UiCamera.Selected = enterGameBtn.Object;
        }
    }

    private static void ShowError(JToken code) => PopupM.ShowMessageDialog(Language.GetValue("ErrorList_" + code));

    private void OnGetServerListCallback(JObject? answer)
    {
        if (!Object.IsAlive())
            return;
        if (answer?["err_code"] is { } code)
        {
            ShowError(code);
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
