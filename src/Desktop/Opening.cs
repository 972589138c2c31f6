namespace Vyr.Desktop;

/// <summary>Loads the client's first scene, as soon as there are servers. The client contacts them in its first second.</summary>
internal sealed class Opening(HomeServers servers)
{
    private static readonly TimeSpan RetryInterval = TimeSpan.FromSeconds(0.5);

    /// <summary>The player has been told why.</summary>
    public bool HasFailed { get; private set; }

    public void Begin()
    {
        if (Assets.TryFind<Template>("Scenes/Start") == null)
        {
            HasFailed = true;
            SystemNotice.ShowMissingContent();
            return;
        }
        try
        {
            if (servers.WaitForAnswer())
                Scene.Load("Start");
            else
                KeepAsking();
        }
        catch (Exception error)
        {
            HasFailed = true;
            SystemNotice.Show($"The game can't start.\n{error.Message}", Host.Quit);
        }
    }

    private void KeepAsking()
    {
        var notice = SystemNotice.Show(
            "Another game runs the servers, but doesn't answer.\nThis one starts as soon as the other answers or ends.", Host.Quit, "Quit");
        Task.Run(() =>
        {
            while (!servers.WaitForAnswer())
                Thread.Sleep(RetryInterval);
        }).ContinueWith(_ => MainThread.Post(() =>
        {
            SceneObject.Destroy(notice);
            Begin();
        }));
    }
}
