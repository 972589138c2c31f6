using Newtonsoft.Json.Linq;
using Vyr.Sdk;

namespace Vyr.Desktop;

/// <summary>
/// The phone's side of <see cref="SDKManager"/>: permissions and the publisher's login. An unsupported request, such as a payment, gets no
/// answer, like a dialog that the player leaves open.
/// </summary>
internal sealed class SdkBridge(Phone phone) : INativeClass
{
    private const int StorageRequest = 1006;
    private const int Granted = 1, Refused = 2, RefusedForGood = 3;

    public object? Call(string method, params object?[] arguments)
    {
        if (method == "CallJavaBridgeFun" && arguments is [string name, string json])
            Request(name, json);
        return null;
    }

    private void Request(string name, string json)
    {
        switch (name)
        {
            case "ReqPermissionDlg" or "PopupReqPermission":
                var code = (int?)JObject.Parse(json)["permissionCode"];
                var result = code == StorageRequest ? AskForStorage() : Granted;
                phone.Answer("OnPermissionPass", new() { ["permissionCode"] = code, ["result"] = result });
                break;
            case "StartLogin":
                var account = new JObject { ["uid"] = Machine.InstallationId, ["token"] = Machine.InstallationId };
                phone.Answer("onLoginFinish", new() { ["bSuccess"] = true, ["data"] = account });
                break;
            case "IsGoogleGameAutoSignIn" or "GoogleGameSignIn" or "GoogleGameSignOut":
                phone.Answer(name == "IsGoogleGameAutoSignIn" ? name : "on" + name, new() { ["bSuccess"] = false });
                break;
        }
    }

    private int AskForStorage()
    {
        if (phone.Lacks(Lack.StorageForGood))
            return RefusedForGood;
        if (!phone.Lacks(Lack.Storage))
            return Granted;
        phone.Grant(Lack.Storage);
        return Refused;
    }
}
