namespace Engine;

/// <summary>What lines, sprites and particles look like until somebody gives them a material.</summary>
internal static class EffectMaterials
{
    private static Material? _alpha;

    public static Material Alpha => _alpha.IsAlive() ? _alpha : _alpha = Assets.Find<Material>("Materials/Effects/Alpha")!;
}
