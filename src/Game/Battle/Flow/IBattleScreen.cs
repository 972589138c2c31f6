using Newtonsoft.Json.Linq;
using Vyr.App;

namespace Vyr.Battle.Flow;

/// <summary>The pages that come and go in the middle of a fight.</summary>
internal enum BattlePanel { Bomb, Ranks, Death }

/// <summary>
/// What the battle asks of the player's screen. The interface implements it and knows the battle; the battle knows only this, and tells
/// everything else through the signals of <see cref="Lobby.Model"/>.
/// </summary>
internal interface IBattleScreen
{
    /// <summary>Set as soon as the game is loaded.</summary>
    static IBattleScreen Current { get; internal set; } = null!;

    /// <summary>Makes the layers that the pages lie on. They go with the scene.</summary>
    void Prepare();

    void OpenPages(BattleRoomData room);

    void ClosePages();

    void Show(BattlePanel panel, object? data = null);

    void Close(BattlePanel panel);

    /// <summary>Shows the pages again that made way while the player was dead.</summary>
    void RestorePages();

    void SetTouchEnable(bool enabled);

    void ShowResult(JObject? result);

    /// <summary>Null for a mode without a loading screen.</summary>
    ILoadingScreen? ShowLoading(BattleSceneLoader loader, BattleRoomData room);

    /// <summary>A loading screen with a picture and the local progress.</summary>
    ILoadingScreen? ShowLoading(NScene loader, string picture);

    /// <summary>Turns a small wheel until the result is disposed.</summary>
    IDisposable ShowWaiting();

    void ShowError(string? text, Action confirmed);

    void ClearDialogs();

    /// <summary>Errors stay until they are answered.</summary>
    void ClearQuestions();

    /// <summary>Finds the bar of a fighter's object, or adds it.</summary>
    IHealthBar AddHealthBar(SceneObject fighter);
}

/// <summary>Covers a battle while it loads, and outlives the scene switch.</summary>
internal interface ILoadingScreen
{
    /// <summary>Another player has finished loading.</summary>
    void Complete(string playerId);

    void Close();
}

/// <summary>The bar over a fighter's head.</summary>
public interface IHealthBar
{
    bool IsFull { get; }
}
