namespace Vyr.Battle;

/// <summary>Numbers of the animators' parameters.</summary>
public static class AnimationIDs
{
    public static void Initialize() { }
}
