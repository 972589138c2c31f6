namespace Engine;

/// <summary>Draws a mesh at its object's transform.</summary>
public class MeshRenderer : Renderer
{
    private Mesh? mesh;

    // A bit for each section that a static batch draws instead.
    private ulong skipped;

    [Authored]
    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            InvalidateBounds();
        }
    }

    internal override bool CanBeStatic => mesh is { IsDynamic: false };

    internal bool IsCombined => skipped != 0;

    public override Bounds LocalBounds => mesh.IsAlive() ? mesh.Bounds : default;

    internal void SkipSection(int section) => skipped |= 1ul << section;

    protected internal override void AddTo(DrawQueue queue)
    {
        if (!mesh.IsAlive())
            return;
        for (var i = 0; i < mesh.SectionCount; i++)
        {
            if ((skipped & 1ul << i) == 0)
                queue.Add(mesh, i, MaterialOf(i), Object.LocalToWorld);
        }
    }
}
