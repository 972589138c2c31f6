using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The server list, with a tab for the servers on which the player has a character.</summary>
public sealed class ServerListUI : ServerScreen<ServerListUI>
{
    private const int Columns = 3, ColumnWidth = 400, RowHeight = 80;

    public Label titleLabel = null!;
    public SceneObject preLoginServerPanel = null!;
    public Button serverListBtn = null!;
    public Button usedServerListBtn = null!;

    /// <summary>Shows the chosen or the best server, and every row is a copy of it.</summary>
    public SceneObject serverInfoPrefab = null!;

    public SceneObject serverListGrid = null!;
    public ScrollView? view;
    public SceneObject btnBg = null!;

    private bool _bSelectAllServer = true;

    public static void ShowFrame(CloseCallback? callback)
    {
        if (!m_Instance.IsAlive())
            Open("UIs/ServerList/ui_ServerList", callback);
    }

    protected override void WhenStarted()
    {
        titleLabel.Text = Language.GetValue("ServerlistUI_01");
        LoginUI.SetCaption(serverListBtn.Object, "Label", "ServerlistUI_01");
        LoginUI.SetCaption(usedServerListBtn.Object, "Label", "ServerlistUI_03");
        serverListBtn.Clicked.Set(() => ChangeTab(serverListBtn, true));
        usedServerListBtn.Clicked.Set(() => ChangeTab(usedServerListBtn, false));
        LoginUI.SetCaption(btnBg.Parent!, "About", "ServerlistUI_05");
        if (Object.FindDeep("Close") is { } close)
            UiEvents.Of(close).Click.Add(OnCloseFrame);
        updateServerlist();
        if (serverInfoPrefab.Get<ServerInfo>() is { } own)
            own.SelectServerHandler += handleSelectServer;
        setServerInfo(serverInfoPrefab, Model.selectedServer);
    }

    protected override void EachFrame()
    {
        if (Input.WentDown(Key.Escape))
            CloseFrame();
    }

    private void ChangeTab(Button tab, bool all)
    {
        if (_bSelectAllServer == all)
            return;
        _bSelectAllServer = all;
        updateServerlist();
        btnBg.LocalPosition = new(tab.Object.LocalPosition.X, btnBg.LocalPosition.Y, 0);
    }

    public void updateServerlist()
    {
        if (Model.instance().ServerDataList is not { } all)
            return;
        GridTools.RemoveAllItem(serverListGrid);
        var shown = all
            .Where(server => server.status is not (E_ServerStatus.NotShow or E_ServerStatus.ServerUse))
            .Where(server => _bSelectAllServer || server.hasPlayer)
            .ToArray();
        for (var i = 0; i < shown.Length; i++)
        {
            if (GridTools.GetNewItemObj(null, serverListGrid, serverInfoPrefab) is not { } row)
                return;
            row.LocalPosition = new(i % Columns * ColumnWidth, -(i / Columns) * RowHeight, 0);
            if (row.Get<ServerInfo>() is { } info)
                info.SelectServerHandler += handleSelectServer;
            setServerInfo(row, shown[i]);
        }
        view.OrNull()?.ResetPosition();
        if (Object.FindDeep("Note")?.Get<Label>() is { } note)
            note.Text = shown.Length == 0 ? Language.GetValue("ServerlistUI_04") : "";
        if (Model.selectedServer != null)
            return;
        // Only a recommendation: it is not selected until the player clicks it.
        setServerInfo(serverInfoPrefab, Array.Find(shown, server => server.status == E_ServerStatus.New)
            ?? Array.Find(shown, server => server.status == E_ServerStatus.Smooth));
    }

    public static void setServerInfo(SceneObject obj, ServerData? info)
    {
        if (info == null || obj.Get<ServerInfo>() is not { } panel)
            return;
        panel.m_Data = info;
        panel.commitData();
        panel.SetSelected(info.id == Model.selectedServer?.id);
    }

    public void handleSelectServer(ServerData data)
    {
        Model.selectedServer = data;
        CloseFrame();
        if (preLoginServerPanel.Find("ServerInfo") is { } chosen)
            setServerInfo(chosen, data);
    }
}
