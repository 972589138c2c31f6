using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Ui;

namespace Vyr.Sdk;

/// <summary>Sharing and social sign-in: at the login it signs the player in, later it binds the current account.</summary>
public sealed class ShareInterfaceAndCallback : Component
{
    private static readonly ShareContent Example =
        new("this is a test string.", "test title", "", GamePath.GameName, "test description", 2);

    public static ShareInterfaceAndCallback? instance { get; private set; }

    [NotAuthored] public IShareKit? ssdk = OutsideKits.Sharing;

    protected override void WhenCreated() => instance = this;

    protected override void WhenStarted()
    {
        if (ssdk == null)
            return;
        ssdk.Authorized = After(OnAuthorized);
        ssdk.Shared = After((_, _, result) => EngineLog.Info("share successfully - share result :" + Write(result)));
        ssdk.UserRead = After((_, platform, result) =>
        {
            EngineLog.Info("get user info result :" + Write(result));
            EngineLog.Info("Get userInfo success !Platform :" + platform);
        });
        ssdk.FriendsRead = After((_, _, result) => EngineLog.Info("get friend list result :" + Write(result)));
        ssdk.Followed = After((_, _, _) => EngineLog.Info("Follow friend successfully !"));
    }

    public void FacebookAuthorize(string cmd, string voiceModel) => ssdk?.Authorize(SharePlatform.Facebook);
    public void GetFacebookUserInfo() => ssdk?.ReadUser(SharePlatform.Facebook);
    public void ShowShareMenu() => ssdk?.ShowPlatforms(Example, 100, 100);

    /// <param name="voiceModel">Three lines: recipient, subject, body.</param>
    public void SendEmail(string cmd, string voiceModel)
    {
        if (voiceModel.Split('\n') is [var recipients, var title, var text, ..])
            ssdk?.Share(SharePlatform.Email, new(text, title, Recipients: [recipients]));
    }

    private static void OnAuthorized(int request, SharePlatform platform, JObject? result)
    {
        if (LoginUI.instance.OrNull() is { } login)
            login.OnPlatformLogin(request, platform.ToString());
        else
            BindingCtr.instance.OnCsBindingOrUnBinding(request, platform.ToString());
    }

    private static ShareHandler After(Action<int, SharePlatform, JObject?> success) => (request, state, platform, result) =>
    {
        if (state == ShareState.Success)
            success(request, platform, result);
        else if (state == ShareState.Cancel)
            EngineLog.Info("cancel !");
        else if (state == ShareState.Fail)
            EngineLog.Info($"fail! throwable stack = {result?["stack"]}; error msg = {result?["msg"]}");
    };

    private static string Write(JObject? result) => result?.ToString(Formatting.None) ?? "null";
}
