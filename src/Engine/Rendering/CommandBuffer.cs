namespace Engine;

/// <summary>
/// Draw commands that are recorded once and replayed at a <see cref="CameraEvent"/>. Renderers and materials are read at replay time.
/// </summary>
public sealed class CommandBuffer
{
    private readonly List<Action> commands = [];

    public void Clear() => commands.Clear();

    /// <summary>Draws one section of a renderer with another material, even if the renderer is culled or disabled.</summary>
    public void Draw(Renderer renderer, Material material, int section = 0, int pass = 0) =>
        commands.Add(() => Painter.Draw(renderer, material, section, pass));

    internal void Run()
    {
        for (var i = 0; i < commands.Count; i++)
            commands[i]();
    }
}
