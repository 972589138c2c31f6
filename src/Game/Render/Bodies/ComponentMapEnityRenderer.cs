namespace Vyr.Rendering;

/// <summary>A map entity's mesh. Map entities have no camp colour, so their materials must not declare "_RimColor".</summary>
public sealed class ComponentMapEnityRenderer : ComponentRootRenderer
{
    /// <summary>The mesh keeps its shared material, so that it can be batched; it can then only be shown and hidden.</summary>
    public bool canBatch = true;

    public override void Activate()
    {
        base.Activate();
        ChangeEnityRender(Object.GetInChildren<MeshRenderer>());
    }

    /// <summary>Takes over another mesh, such as the wreck of a drum.</summary>
    public void ChangeEnityRender(Renderer? render)
    {
        if (render == null)
            return;
        Renderer = render;
        if (!canBatch)
            defaultMaterial ??= render.SharedMaterial;
        DefaultStatus(Owner.IsAlpha);
    }

    public override void SetDefault(bool semivisible)
    {
        if (!canBatch)
            base.SetDefault(semivisible);
    }

    public override void SetSemivisible(bool on)
    {
        if (!canBatch)
            base.SetSemivisible(on);
    }

    public override void Fadeout(float timeOffs, float invert, float duration)
    {
        if (!canBatch)
            base.Fadeout(timeOffs, invert, duration);
    }

    public override bool Highlight(bool on) => !canBatch && base.Highlight(on);
}
