using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The last step before the lobby: the chosen server, and the button that connects to it.</summary>
public sealed class SelectServerUI : ServerScreen<SelectServerUI>
{
    public Button returnBtn = null!;
    public Button selectServerBtn = null!;
    public Button enterGameBtn = null!;
    public SceneObject serverInfoPanel = null!;
    public Button selectLanguageBtn = null!;

    public static void ShowFrame(CloseCallback? callBack)
    {
        if (m_Instance.IsAlive())
            m_Instance.Object.SetActive(true);
        else
            Open("UIs/ServerList/ui_SelectServer", callBack);
    }

    protected override void WhenStarted()
    {
        OnChangeLabelLanguage(0);
        returnBtn.Clicked.Add(CloseFrame);
        selectServerBtn.Clicked.Add(OnClickSelectServerBtn);
        enterGameBtn.Clicked.Add(OnClickEnterGameBtn);
        selectLanguageBtn.Clicked.Add(OnClickSelectLanguageBtn);
        SystemSettings.instance.ChangeSystemLanguage.Add(OnChangeLabelLanguage);
        if (Model.selectedServer == null)
            OnClickSelectServerBtn();
        NetController.onReturnLogin += CloseFrame;
        NetController.SendHttpRequest(Opcode.MSG_GET_ANNOUNCEMENT, OnGetAnnouncementCallback);
        NetController.SendHttpRequest(Opcode.MSG_GET_FIGHT_AREA_LIST, json => NetController.Instance?.OnGetFightAreaListCallback(json));
    }

    protected override void WhenDestroyed()
    {
        NetController.onReturnLogin -= CloseFrame;
        SystemSettings.instance.ChangeSystemLanguage.Remove(OnChangeLabelLanguage);
        base.WhenDestroyed();
    }

    protected override void EachFrame()
    {
        if (PopupM.IsMessageDialogShowing() || PopupM.IsBoolDialogShowing() || LoadingUI.IsShowing || WebViewUI.instance.IsAlive())
            return;
        if (Input.WentDown(Key.Escape))
            CloseFrame();
        else if (LoginUI.IsEnterFree)
            OnClickEnterGameBtn();
    }

    private void OnChangeLabelLanguage(int dwLangIndex)
    {
        LoginUI.SetCaption(enterGameBtn.Object, "Label", "SelectServerUI_02");
        LoginUI.SetCaption(selectLanguageBtn.Object, "Label", "LoginUI_18");
        setCurrentServerInfo();
    }

    public void setCurrentServerInfo()
    {
        if (serverInfoPanel.Get<ServerInfo>() is not { } info)
            return;
        if (Model.selectedServer == null)
        {
            info._ClearData();
            info.serverNameLabel.Text = Language.GetValue("ServerlistUI_01"); // the row leads there
            return;
        }
        info.Data = Model.selectedServer;
        info.SetSelected(true);
    }

    private void OnClickSelectLanguageBtn() => LoginUI.ChooseLanguage(Object);

    private void OnClickEnterGameBtn()
    {
        switch (Model.selectedServer?.status)
        {
            case null: OnClickSelectServerBtn(); break;
            case E_ServerStatus.Maintenance: Prompt("ServerInfo_Maintenance"); break;
            case E_ServerStatus.Closed: Prompt("ServerInfo_Closed"); break;
            default:
                NetController.Instance?.StartConnectToSocket();
                break;
        }
    }

    private static void Prompt(string key) => GameUtil.CallMethod("PromptBox.ShowMessage", Language.GetValue(key));

    private void OnGetAnnouncementCallback(JObject? answer)
    {
        if (answer?["err_code"] is { } code)
            Prompt("ErrorList_" + code);
        if (answer?["data"] is not JObject data)
            return;
        if (Text("notice_url") is { Length: > 0 } notice)
            WebViewUI.ShowFrame(notice);
        var model = Model.instance();
        model.activityUrl = Text("activity_url") ?? model.activityUrl;
        model.activityNoticeUrl = Text("activity_notice_url") ?? model.activityNoticeUrl;

        // A member of the wrong type is skipped, so that the others still apply.
        string? Text(string member) => (data[member] as JValue)?.Value as string;
    }

    // Choosing another server

    public void OnClickSelectServerBtn()
    {
        LoadingUI.Show();
        var userId = Model.instance().userId;
        NetController.SendHttpRequest(Opcode.MSG_GET_HASPLAYER_SERVER_LIST, OnGetHasPlayerServerListCallback, null, userId);
    }

    private void OnGetHasPlayerServerListCallback(JObject? answer)
    {
        LoadingUI.Close();
        if (!Object.IsAlive())
            return;
        if (answer?["err_code"] is { } code)
        {
            PopupM.ShowMessageDialog(Language.GetValue("ErrorList_" + code));
            return;
        }
        if (answer?["data"] is JObject data)
        {
            if (data["servers"] is not JArray played)
            {
                PopupM.ShowMessageDialog(Language.GetValue("Popup_06"));
                return;
            }
            if (Model.instance().ServerDataList is not { } servers)
                return;
            foreach (var server in servers)
                server.hasPlayer |= played.Any(id => id.AsInt >= 0 && id.AsInt == server.id);
        }
        ServerListUI.ShowFrame(() =>
        {
            if (!Object.IsAlive())
                return;
            Object.SetActive(true);
            setCurrentServerInfo();
        });
        Object.SetActive(false);
    }
}
