namespace Engine;

/// <summary>Shows a mesh where its object is.</summary>
public class MeshRenderer : Renderer
{
    private Mesh? _mesh;

    // Sections that a batch draws, one bit each.
    private ulong _skipped;

    [Authored]
    public Mesh? Mesh
    {
        get => _mesh;
        set
        {
            _mesh = value;
            ForgetBounds();
        }
    }

    internal override bool CanStandStill => _mesh is { IsDynamic: false };

    internal bool IsCombined => _skipped != 0;

    public override Bounds LocalBounds => _mesh.IsAlive() ? _mesh.Bounds : default;

    internal void SkipSection(int section) => _skipped |= 1ul << section;

    protected internal override void AddTo(DrawQueue queue)
    {
        if (!_mesh.IsAlive())
            return;
        for (var i = 0; i < _mesh.SectionCount; i++)
        {
            if ((_skipped & 1ul << i) == 0)
                queue.Add(_mesh, i, MaterialOf(i), Object.LocalToWorld);
        }
    }
}
