namespace Engine;

/// <summary>
/// Drawing that is recorded once and repeated at one place in a camera's picture. The renderer's present pose and the
/// materials' present values count, not those of the recording.
/// </summary>
public sealed class CommandBuffer
{
    private readonly List<Action> commands = [];

    public bool IsEmpty => commands.Count == 0;

    public void Clear() => commands.Clear();

    /// <summary>One section of a renderer with another material, also while the renderer is out of view or switched off.</summary>
    public void Draw(Renderer renderer, Material material, int section = 0, int pass = 0) =>
        commands.Add(() => Painter.Draw(renderer, material, section, pass));

    public void Draw(Mesh mesh, Matrix4x4 transform, Material material, int section = 0, int pass = 0) =>
        commands.Add(() => Painter.Draw(mesh, transform, material, section, pass));

    public void Blit(Texture source, RenderTexture? target, Material? material = null, int pass = 0) =>
        commands.Add(() => Painter.Blit(source, target, material, pass));

    public void SetTarget(RenderTexture? target) => commands.Add(() => RenderTexture.Bind(target));
    public void ClearTarget(Color? color, bool depth = true) => commands.Add(() => Painter.Clear(color, depth));

    internal void Run()
    {
        for (var i = 0; i < commands.Count; i++)
            commands[i]();
    }
}
