using System.Globalization;
using Newtonsoft.Json.Linq;
using Vyr.Lobby;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Sdk;

/// <summary>Binds the player's account to a third-party account, such as Facebook, so that either can sign in.</summary>
public sealed class BindingCtr
{
    private const int Bound = 1;

    private static BindingCtr? current;

    private readonly (string Account, string Password) login;

    private BindingCtr((string, string) login)
    {
        this.login = login;
        if (this.login.Account != "")
            NetController.SendHttpRequest(Opcode.MSG_GET_ISBINDING, ScBindingStatus, this.login.Account);
    }

    /// <summary>The instance for the signed-in player; it is replaced when the player changes.</summary>
    public static BindingCtr instance
    {
        get
        {
            var login = LoginRecordStore.Read(Preferences.GetText(LoginUI.LastLogin)) ?? ("", "");
            return current is { } known && known.login == login ? known : current = new(login);
        }
    }

    /// <summary>1 when the account is bound, as last reported by the account server.</summary>
    public int isBinding { get; private set; }

    public void ScBindingStatus(JObject? dataObj)
    {
        if (dataObj == null)
            return;
        if (dataObj["err_code"] is { } error)
        {
            PopupM.ShowMessageDialog(Language.GetValue("ErrorList_" + error));
            return;
        }
        isBinding = dataObj["status"]?.AsInt ?? isBinding;
        MsgM.NoticeLuaFun?.Call("update_binding", dataObj);
    }

    /// <summary>Binds to the account with this id on that platform.</summary>
    public void OnCsBindingOrUnBinding(int reqId, string platForm)
    {
        var number = reqId.ToString(CultureInfo.InvariantCulture);
        Preferences.Set(LoginUI.PlatformKey, $"{platForm},{number}");
        NetController.SendHttpRequest(Opcode.MSG_BINDING, ScBindingStatus, login.Account, login.Password, platForm, number);
    }

    /// <summary>Removes the binding.</summary>
    public void OnCsBindingOrUnBinding()
    {
        if (isBinding != Bound || Preferences.GetText(LoginUI.PlatformKey).Split(',') is not [var platform, var number])
            return;
        NetController.SendHttpRequest(Opcode.MSG_UN_BINDING, answer =>
        {
            ScBindingStatus(answer);

            // Until the server confirms the removal, the id is the only way to unbind or to sign in with it.
            if (isBinding != Bound)
                Preferences.Delete(LoginUI.PlatformKey);
        }, platform, number);
    }
}
