namespace Vyr.Battle;

public sealed partial class RakNetManager : Component
{
    private static RakNetManager? live;

    public static RakNetManager instance => live.IsAlive() ? live : live = new SceneObject("RaknetController") { SurvivesSceneLoads = true }.Add<RakNetManager>();

    public void Destroy()
    {
        SceneObject.DestroyNow(Object);
        live = null;
    }
}
