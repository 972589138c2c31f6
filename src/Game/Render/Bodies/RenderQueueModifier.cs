// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Keeps the renderers below an object just in front of a widget, or just behind it.</summary>
public sealed class RenderQueueModifier : Component
{
    public Widget? m_target;
    public RenderType m_type;

    private readonly List<Renderer> _renderers = [];
    private int _lastQueue;

    public enum RenderType
    {
        FRONT,
        BACK,
    }

    protected override void WhenStarted() => Object.GetAllInChildren(_renderers);

    protected override void EachStep()
    {
        if (m_target is not { IsDestroyed: false, Panel: not null })
            return;
        var queue = m_target.DrawQueue + (m_type == RenderType.FRONT ? 1 : -1);
        if (queue == _lastQueue)
            return;
        _lastQueue = queue;
        foreach (var renderer in _renderers)
            renderer.Material.RenderQueue = queue;
    }
}
