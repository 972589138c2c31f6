namespace Vyr.Rendering;

/// <summary>The mesh of a gun in hand. The weapon passes its holder's looks on to it.</summary>
public sealed class ComponentWeaponRenderer : ComponentRenderer
{
    /// <summary>A gun of true proportions is two pixels wide from the battle camera; a thicker one shows where its holder aims.</summary>
    public Vector3 meshScale = Vector3.One;

    public override void Activate()
    {
        Renderer = Object.GetInChildren<MeshRenderer>();
        if (Renderer != null && Renderer.Object != Object)
            Renderer.Object.LocalScale = meshScale;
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
