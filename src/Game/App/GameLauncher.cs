using System.Collections;
using Vyr.Battle;
using Vyr.Rendering;
using Vyr.Sdk;

namespace Vyr.App;

/// <summary>
/// Stands in the first engine scene and starts the client: at the beginning of the program, and again each time the player comes back
/// to the login.
/// </summary>
public sealed class GameLauncher : Component
{
    private static int runningWorld = -1;

    /// <summary>The first start is behind us; every further one is a restart.</summary>
    public static bool isRunning => runningWorld == Host.Generation;

    protected override void WhenStarted() => StartRoutine(Run());

    private IEnumerator Run()
    {
        if (!isRunning) Device.Orientation = ScreenOrientation.LandscapeLeft;
        UAndroid.Init();
        if (!UAndroid.HasObb())
        {
            UAndroid.CallObbDownload();
            yield break;
        }
        if (isRunning)
        {
            GameRoot.Instance!.ClearGameCache();
            yield return GameRoot.Instance.Initialize();
            yield break;
        }
        yield return Launch();
        SceneDirector.Instance!.ManualSetScene<StartScene>();
    }

    public IEnumerator Launch()
    {
        ShaderParamIDs.Initialize();
        AnimationIDs.Initialize();
        GameSettings.Initialize();
        yield return GameRoot.Instance!.Initialize();
        runningWorld = Host.Generation;
    }
}
