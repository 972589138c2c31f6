namespace Vyr;

/// <summary>Where a new player chooses a first hero and a name.</summary>
public class CreateRole : Component
{
    public static CreateRole? instance { get; private set; }

    public static void ShowFrame() { }

    public void StartEndAnimation() => SceneObject.Destroy(Object);
}
