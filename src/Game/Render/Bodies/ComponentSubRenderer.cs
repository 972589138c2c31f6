// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Actors;

namespace Vyr.Rendering;

/// <summary>A fighter's second skinned mesh, which the fighter's renderer keeps in the same look as the body.</summary>
public sealed class ComponentSubRenderer : ComponentRenderer
{
    public override void Activate()
    {
        Renderer = Object.GetInChildren<SkinnedRenderer>();
        Owner = Object.GetInParents<AgentHuman>()!;
    }

    public override bool Highlight(bool on) => SwitchHighlight(on);
}
