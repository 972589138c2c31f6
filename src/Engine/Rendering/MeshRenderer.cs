namespace Engine;

/// <summary>Shows a mesh where its object is.</summary>
public class MeshRenderer : Renderer
{
    private Mesh? _mesh;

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

    public override Bounds LocalBounds => _mesh.IsAlive() ? _mesh.Bounds : default;

    protected internal override void AddTo(DrawQueue queue)
    {
        if (!_mesh.IsAlive())
            return;
        for (var i = 0; i < _mesh.SectionCount; i++)
            queue.Add(_mesh, i, MaterialOf(i), Object.LocalToWorld);
    }
}
