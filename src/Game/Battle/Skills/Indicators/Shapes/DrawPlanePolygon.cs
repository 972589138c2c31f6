// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Rendering;

namespace Vyr.Battle.Skills;

/// <summary>A flat, filled polygon in front of everything, with which scripts draw charts.</summary>
public sealed class DrawPlanePolygon : Component
{
    /// <summary>The point that all triangles share.</summary>
    private static readonly Vector3 Hub = new(2, 0, 0);

    public List<Vector3>? _vertex;
    public Color _color = new(0, 0.8f, 1, 0.67f);

    private Mesh? mesh;
    private MeshRenderer? meshRenderer;

    /// <summary>The corners. The list is kept, and gets the hub as its first point.</summary>
    public List<Vector3>? vertex
    {
        get => _vertex;
        set
        {
            _vertex = value;
            if (value == null)
                return;
            while (value.Count < 3)
                value.Add(Vector3.Zero);
            value.Insert(0, Hub);
            DrawPolygon();
        }
    }

    public Color color
    {
        get => _color;
        set
        {
            _color = value;
            meshRenderer?.SharedMaterial?.Set("_MainColor", value);
        }
    }

    protected override void WhenCreated()
    {
        meshRenderer = FXRendererUtil.CreateUnlitMesh(Object, new(Shader.Find("UI/Unlit/FrontShader")), out mesh);
        color = _color;
        DrawPolygon();
    }

    public void DrawPolygon()
    {
        if (mesh == null || _vertex is not { Count: > 2 and var count })
            return;
        mesh.Clear();
        mesh.SetPositions([.. _vertex]);
        mesh.SetTriangles([.. Enumerable.Range(1, count - 1).SelectMany(i => new[] { 0, i, i % (count - 1) + 1 })]);
    }
}
