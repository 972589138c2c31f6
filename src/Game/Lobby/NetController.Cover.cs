using Vyr.App;
using Vyr.Ui;

namespace Vyr.Lobby;

/// <summary>
/// Covers the screen from the beginning of a login or a reconnection to its end, wherever that is. A player who is in a battle or a lesson
/// meanwhile plays on uncovered.
/// </summary>
public sealed partial class NetController
{
    private string? awaitedText;
    private IDisposable? cover;

    internal void BeginWait(string text = "")
    {
        EndWait();
        awaitedText = text;
        UpdateCover();
    }

    internal void EndWait()
    {
        awaitedText = null;
        UpdateCover();
    }

    private void UpdateCover()
    {
        var isCovered = awaitedText != null && Places.AwaitLobby;
        if (isCovered == (cover != null))
            return;
        cover?.Dispose();
        cover = isCovered ? LoadingUI.Cover(awaitedText!) : null;
    }
}
