using Vyr.Battle.Flow;
using Vyr.Tutorial;

namespace Vyr.App;

/// <summary>Login, lobby and battles, for callers that send the player there and need to know no scene.</summary>
public static class Places
{
    /// <summary>
    /// In a battle, a lesson or the training camp, results included, or on the way there. They go on while the lobby's line is away.
    /// </summary>
    public static bool IsPlaying => SceneDirector.Instance?.Destination is not (null or StartScene or MainScene);

    /// <summary>The player can do nothing before the lobby answers.</summary>
    public static bool AwaitLobby => !IsPlaying || BattleScene.instance is { AwaitsResult: true };

    /// <summary>At the end of a login. A player who is busy elsewhere stays there.</summary>
    public static void EnterLobby()
    {
        if (!IsPlaying)
            NScene.Load<MainScene>();
    }

    /// <summary>After a lost connection the lesson goes on where it is.</summary>
    public static void BeginFirstLesson()
    {
        if (NewbieScene.Instance == null)
            NewbieUnitTest.Load(1);
    }

    public static void ReturnToLobby() => LoadAgain<MainScene>();

    /// <summary>Also out of a scene that is still loading.</summary>
    public static void ReturnToLogin()
    {
        if (SceneDirector.Instance is { } director && !director.IsChangingTo<StartScene>())
            director.WhenIdle(LoadAgain<StartScene>);
    }

    private static void LoadAgain<T>() where T : NScene, new()
    {
        if (NScene.IsLoaded<T>())
            SceneDirector.Instance?.Reload();
        else
            NScene.Load<T>();
    }
}
