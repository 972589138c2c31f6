namespace Engine;

/// <summary>
/// Drawing that is recorded once and repeated at one place in a camera's picture. The renderer's present pose and the
/// materials' present values count, not those of the recording.
/// </summary>
public sealed class DrawList
{
    private readonly List<Action> steps = [];

    public bool IsEmpty => steps.Count == 0;

    public void Clear() => steps.Clear();

    /// <summary>One section of a renderer with another material, also while the renderer is out of view or switched off.</summary>
    public void Draw(Renderer renderer, Material material, int section = 0, int pass = 0) =>
        steps.Add(() => Painter.Draw(renderer, material, section, pass));

    public void Draw(Mesh mesh, Matrix4x4 place, Material material, int section = 0, int pass = 0) =>
        steps.Add(() => Painter.Draw(mesh, place, material, section, pass));

    public void Copy(Texture source, RenderTexture? target, Material? material = null, int pass = 0) =>
        steps.Add(() => Painter.Copy(source, target, material, pass));

    public void SetTarget(RenderTexture? target) => steps.Add(() => RenderTexture.DrawInto(target));
    public void ClearTarget(Color? color, bool depth = true) => steps.Add(() => Painter.Clear(color, depth));

    internal void Run()
    {
        for (var i = 0; i < steps.Count; i++)
            steps[i]();
    }
}
