using Vyr.App;

namespace Vyr.Sdk;

/// <summary>A component that connects the client with somebody else's kit, such as voice chat. It hears of every scene change.</summary>
public interface ISdkInterface
{
    void Activate();
    void Destroy();
    void HandleSceneExit(NScene? scene);
    void HandleSceneReady(NScene? scene);
    void HandleSceneEnter(NScene? scene);
}
