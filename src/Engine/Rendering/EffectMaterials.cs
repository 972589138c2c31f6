namespace Engine;

/// <summary>The default material of lines, sprites and particles.</summary>
internal static class EffectMaterials
{
    private static Material? alpha;

    public static Material Alpha => alpha.IsAlive() ? alpha : alpha = Assets.Find<Material>("Materials/Effects/Alpha")!;
}
