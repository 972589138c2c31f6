namespace Vyr.Rendering;

/// <summary>The mesh of a gun in hand. The weapon passes its holder's looks on to it.</summary>
public sealed class ComponentWeaponRenderer : ComponentRenderer
{
    public override void Activate()
    {
        Renderer = Object.GetInChildren<MeshRenderer>();
        base.Activate();
    }

    public override bool Highlight(bool on)
    {
        ForceHighlight(on);
        return true;
    }

    /// <summary>A gun is lit like its holder.</summary>
    public void SetProbeAnchor(ComponentHumanRenderer? parent) => Renderer?.LightAnchor = parent?.probeAnchor;
}
