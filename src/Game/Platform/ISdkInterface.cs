using Vyr.App;

namespace Vyr.Sdk;

/// <summary>A component that connects the client to a third-party SDK, such as voice chat. It is notified of every scene change.</summary>
public interface ISdkInterface
{
    void Activate();
    void Destroy();
    void HandleSceneExit(NScene? scene);
    void HandleSceneReady(NScene? scene);
    void HandleSceneEnter(NScene? scene);
}
