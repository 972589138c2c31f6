namespace Engine;

/// <summary>What lines, sprites and particles look like until somebody gives them a material.</summary>
internal static class EffectMaterials
{
    private static Material? alpha;

    public static Material Alpha => alpha.IsAlive() ? alpha : alpha = Assets.Find<Material>("Materials/Effects/Alpha")!;
}
