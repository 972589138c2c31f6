using System.Globalization;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>One lobby server: number, name and how busy it is.</summary>
public sealed class ServerInfo : UpdateScript
{
    /// <summary>Marks the selected server.</summary>
    public SceneObject? statusTipSprite;

    public Label serverIndexLabel = null!;
    public Label serverNameLabel = null!;
    public Label serverStatusLabel = null!;

    [NotAuthored] public Action<ServerData>? SelectServerHandler;
    [NotAuthored] public ServerData? m_Data;

    public ServerData? Data
    {
        get => m_Data;
        set
        {
            m_Data = value;
            commitData();
        }
    }

    public void commitData()
    {
        if (m_Data == null)
            return;
        _ClearData();
        var (color, text) = Describe(m_Data.status);
        serverNameLabel.Text = m_Data.name;
        serverIndexLabel.Text = m_Data.id.ToString(CultureInfo.InvariantCulture);
        serverStatusLabel.Text = text == "" ? "" : Language.GetValue(text);
        serverIndexLabel.Color = serverStatusLabel.Color = color;
    }

    public void _ClearData()
    {
        serverIndexLabel.Text = serverNameLabel.Text = serverStatusLabel.Text = "";
        SetSelected(false);
    }

    public void SetSelected(bool bSelect) => statusTipSprite?.SetActive(bSelect);

    public void OnClick()
    {
        if (m_Data == null)
            return;
        SetSelected(true);
        SelectServerHandler?.Invoke(m_Data);
    }

    private static (Color Color, string Text) Describe(E_ServerStatus status) => status switch
    {
        E_ServerStatus.New or E_ServerStatus.Smooth => (UIColors.GREEN_COLOR, "ServerInfo_01"),
        E_ServerStatus.Hot => (UIColors.ORANGE_COLOR, "ServerInfo_02"),
        E_ServerStatus.Full => (UIColors.RED_COLOR, "ServerInfo_03"),
        E_ServerStatus.Closed => (UIColors.GRAY_COLOR, "ServerInfo_04"),
        E_ServerStatus.ServerUse => (UIColors.YELLOW_COLOR, ""),
        E_ServerStatus.Maintenance => (UIColors.GRAY_COLOR, "ServerInfo_05"),
        _ => (UIColors.GRAY_COLOR, ""),
    };
}
