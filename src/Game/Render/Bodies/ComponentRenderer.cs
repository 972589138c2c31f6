using Vyr.Battle.Actors;

namespace Vyr.Rendering;

/// <summary>
/// Switches a body between its looks: default, ghost, fading, fading ghost and highlighted. The look is known by the shader of the
/// renderer's own material, and a fade runs in that shader, so the component does no work per frame.
/// </summary>
public abstract class ComponentRenderer : CBehaviourBase
{
    public const int RENDER_QUEUE_ACTOR = 2200;

    /// <summary>Silhouettes are drawn after the world and before the fighters, so that only the world counts as being in the way.</summary>
    public const int RENDER_QUEUE_OCCLUSION = 2100;

    private static readonly int CampColorId = Shader.PropertyId("_CampColor");
    private static readonly Color OwnCamp = Color.Hex("1F86F0");
    private static readonly Color EnemyCamp = Color.Hex("E62A24");

    public Material? defaultMaterial;
    public Material? fadeoutMaterial;

    /// <summary>Where the light probes are sampled.</summary>
    public SceneObject? probeAnchor;

    [NotAuthored] public Agent Owner = null!;

    public Renderer? Renderer { get; set; }

    /// <summary>The last value given to <see cref="SetSemivisible"/>.</summary>
    public bool isSemivisible { get; set; }

    public bool isVisible => Renderer is { IsVisible: true };

    public virtual Color RimColor => Owner.GetRimColor();

    public virtual Material? DefaultMaterial => defaultMaterial;

    public virtual Material? FadeoutMaterial => fadeoutMaterial;

    public virtual Shader? DefaultShader => DefaultMaterial?.Shader;

    public virtual Shader? FadeoutShader => FadeoutMaterial?.Shader;

    public virtual Shader? GhostShader => BattleFXMgr.GhostShader;

    public virtual Shader? FadeoutGhostShader => BattleFXMgr.FadeoutGhostShader;

    public virtual Shader? HighlightShader => BattleFXMgr.HighlightShader;

    public override void Activate() => Owner = Get<Agent>()!;

    public virtual void Show(bool show) => Renderer?.Enabled = show;

    public virtual void SetDefault(bool semivisible)
    {
        if (Wear(DefaultMaterial) is not { } material)
            return;
        if (semivisible)
            Switch(material, GhostShader, RENDER_QUEUE_ACTOR);
        else
            material.RenderQueue = material.Shader.RenderQueue;
    }

    /// <param name="timeOffs">Minus the game time at which the fade begins.</param>
    /// <param name="invert">0 fades out, 1 fades in.</param>
    public virtual void Fadeout(float timeOffs, float invert, float duration)
    {
        var wasGhost = Wears(GhostShader);
        if (Wear(FadeoutMaterial) is not { } material)
            return;
        if (wasGhost)
            Switch(material, FadeoutGhostShader, material.RenderQueue);
        else
            material.RenderQueue = RENDER_QUEUE_ACTOR;
        material.Set(ShaderParamIDs._TimeOffs, timeOffs);
        material.Set(ShaderParamIDs._Invert, invert);
        material.Set(ShaderParamIDs._Duration, duration);
    }

    /// <summary>True when the look changed.</summary>
    public virtual bool Highlight(bool on) => false;

    /// <summary>Only the shader changes, so a running fade keeps its start, direction and length.</summary>
    public virtual void SetSemivisible(bool on)
    {
        if (on == isSemivisible)
            return;
        isSemivisible = on;
        if (on && Wears(DefaultShader))
            Switch(Renderer!.Material, GhostShader, RENDER_QUEUE_ACTOR);
        else if (on && Wears(FadeoutShader))
            Switch(Renderer!.Material, FadeoutGhostShader, RENDER_QUEUE_ACTOR);
        else if (!on && Wears(GhostShader))
            SetDefault(false);
        else if (!on && Wears(FadeoutGhostShader))
            Switch(Renderer!.Material, FadeoutShader, RENDER_QUEUE_ACTOR);
    }

    public virtual void DefaultStatus(bool isSemivisible)
    {
        SetDefault(isSemivisible);
        if (probeAnchor != null)
            Renderer?.LightAnchor = probeAnchor;
    }

    /// <summary>Between the default and the highlighted look; from any other look it answers false.</summary>
    protected bool SwitchHighlight(bool on)
    {
        if (!Wears(on ? DefaultShader : HighlightShader))
            return false;
        ForceHighlight(on);
        return true;
    }

    protected void ForceHighlight(bool on)
    {
        if (Renderer?.Material is { } material)
            Switch(material, on ? HighlightShader : DefaultShader, material.RenderQueue);
    }

    protected bool Wears(Shader? shader) => shader != null && Renderer?.SharedMaterial?.Shader == shader;

    private static void Switch(Material material, Shader? shader, int queue)
    {
        if (shader != null)
            material.Shader = shader;
        material.RenderQueue = queue;
    }

    /// <summary>Refills the renderer's own material, so that the shared one stays untouched and no look allocates.</summary>
    private Material? Wear(Material? shared)
    {
        if (Renderer == null || shared == null)
            return null;
        var material = Renderer.Material;
        if (material != shared)
            material.CopyFrom(shared);
        if (!material.HasProperty(ShaderParamIDs._RimColor))
            return material;
        var rim = RimColor;
        material.Set(ShaderParamIDs._RimColor, rim);
        material.Set(CampColorId, rim == Agent.ENEMY_SEE_THROUGH ? EnemyCamp : OwnCamp);
        return material;
    }
}
