namespace Vyr.Ui;

/// <summary>An account server's address to choose from.</summary>
public sealed class ServerItem : Component
{
    public Label serverUrlLabel = null!;

    private string _serverUrlInfo = "";

    public void SetInfo(string info) => serverUrlLabel.Text = _serverUrlInfo = info;

    public void OnClick() => LoginUI.instance.OrNull()?.ChangeServerBtnLabel(_serverUrlInfo);
}
