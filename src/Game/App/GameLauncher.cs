using System.Collections;
using Vyr.Battle.Actors;
using Vyr.Rendering;
using Vyr.Sdk;

namespace Vyr.App;

/// <summary>Starts the client from the first engine scene: when the program starts, and again on each return to the login.</summary>
public sealed class GameLauncher : Component
{
    private static int runningWorld = -1;

    /// <summary>True after the first start; every further start is a restart.</summary>
    public static bool isRunning => runningWorld == Host.Generation;

    protected override void WhenStarted() => StartRoutine(Run());

    private IEnumerator Run()
    {
        if (!isRunning)
            Device.Orientation = ScreenOrientation.LandscapeLeft;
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
