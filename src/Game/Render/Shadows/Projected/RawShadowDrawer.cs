// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>
/// Records the casters of the <see cref="ShadowRenderer"/> on its object into a command buffer, which the light camera replays while the
/// shadow is visible. The buffer is rebuilt only after a change.
/// </summary>
public class RawShadowDrawer : Component, ICameraListener
{
    private const int PlainPass = -1;
    private static readonly string[] AlphaKeywords = ["_ALPHABLEND_ON", "_ALPHATEST_ON", "_ALPHAPREMULTIPLY_ON"];

    public Material? shadowMaterial;

    /// <summary>Materials of these render types cast with a copy of themselves, so that their alpha shapes the shadow.</summary>
    public ReplaceShader[]? replacementShaders;
    public UpdateFunction updateRoutine;

    protected bool commandBufferDirty = true;

    private readonly Dictionary<Material, Material> replacedMaterialCache = [];
    private readonly List<(Renderer Renderer, int Section, Material Material)> commands = [];
    private ShadowRenderer shadowRenderer = null!;
    private CommandBuffer? commandBuffer;

    /// <summary>When <see cref="UpdateDrawer"/> runs.</summary>
    public enum UpdateFunction { OnPreCull, AfterFrame, InvalidCall }

    public Material? ShadowMaterial
    {
        get => shadowMaterial;
        set
        {
            commandBufferDirty |= shadowMaterial != value;
            shadowMaterial = value;
        }
    }

    public ReplaceShader[]? ReplacementShaders
    {
        get => replacementShaders;
        set
        {
            replacementShaders = value;
            commandBufferDirty = true;
        }
    }

    /// <summary>The recorded draws, in order.</summary>
    public IReadOnlyList<(Renderer Renderer, int Section, Material Material)> Commands => commands;

    protected override void WhenCreated()
    {
        shadowRenderer = Get<ShadowRenderer>()!;
        CreateCommandBuffer();
    }

    protected override void WhenEnabled()
    {
        if (shadowRenderer.IsVisible)
            shadowRenderer.AddCommandBuffer(commandBuffer!);
    }

    protected override void WhenDisabled() => shadowRenderer.RemoveCommandBuffer(commandBuffer!);

    protected override void AfterFrame()
    {
        if (updateRoutine == UpdateFunction.AfterFrame)
            UpdateDrawer();
    }

    protected override void WhenDestroyed()
    {
        foreach (var copy in replacedMaterialCache.Values)
            copy.Release();
        replacedMaterialCache.Clear();
    }

    void ICameraListener.BeforeCulling(Camera camera)
    {
        if (commandBufferDirty)
            UpdateCommandBuffer();
        if (updateRoutine == UpdateFunction.OnPreCull)
            UpdateDrawer();
    }

    public void CreateCommandBuffer()
    {
        if (commandBuffer != null)
            shadowRenderer.RemoveCommandBuffer(commandBuffer);
        commandBuffer = new();
        commandBufferDirty = true;
        if (shadowRenderer.IsVisible)
            shadowRenderer.AddCommandBuffer(commandBuffer);
    }

    /// <summary>Sent by the renderer. One that disabled itself has baked a static shadow, so the drawer stops too.</summary>
    public void OnVisibilityChanged(bool visible)
    {
        if (visible && Enabled)
            shadowRenderer.AddCommandBuffer(commandBuffer!);
        else if (shadowRenderer.Enabled)
            shadowRenderer.RemoveCommandBuffer(commandBuffer!);
        else
            Enabled = false;
    }

    /// <summary>Records the sections of a renderer that belong to one entry of the replacement shaders, or with −1 to none.</summary>
    public void AddDrawCommand(Renderer renderer, int renderTypeIndex)
    {
        for (var section = 0; section < renderer.MaterialCount; section++)
        {
            if (renderer.SharedMaterials[section] is not { } source)
                continue;
            // Silhouette materials come last and cast nothing.
            if (source.Name.Contains("occlusion", StringComparison.OrdinalIgnoreCase))
                return;
            if (ReplacementIndex(source) != renderTypeIndex)
                continue;
            var material = renderTypeIndex == PlainPass ? shadowMaterial : Replaced(source, replacementShaders![renderTypeIndex].shader);
            if (material == null)
                continue;
            material.Set(ShaderParamIDs._ShadowColor, shadowRenderer.ShadowColor);
            commandBuffer!.Draw(renderer, material, section);
            commands.Add((renderer, section, material));
        }
    }

    protected virtual void UpdateDrawer() { }

    protected virtual void UpdateCommandBuffer() { }

    protected void Record(Renderer[] casters)
    {
        commandBuffer!.Clear();
        commands.Clear();
        for (var pass = PlainPass; pass < (replacementShaders?.Length ?? 0); pass++)
        {
            foreach (var caster in casters)
                AddDrawCommand(caster, pass);
        }
        commandBufferDirty = false;
    }

    protected static IEnumerable<Renderer> CastersOf(SceneObject? root) =>
        root.OrNull()?.GetAllInChildren<ComponentRenderer>().Select(part => part.Renderer.OrNull()).OfType<Renderer>() ?? [];

    private int ReplacementIndex(Material material)
    {
        var isSeeThrough = material.Shader.Name is "Standard" or "Shaders/Standard" && AlphaKeywords.Any(material.HasKeyword);
        var renderType = isSeeThrough ? "Transparent" : material.Tag("RenderType");
        if (string.IsNullOrEmpty(renderType) || replacementShaders == null)
            return PlainPass;
        return Array.FindIndex(replacementShaders, entry => entry.renderType == renderType);
    }

    private Material? Replaced(Material source, Shader? shader)
    {
        if (shader == null)
            return null;
        if (replacedMaterialCache.TryGetValue(source, out var copy))
            copy.CopyFrom(source);
        else
            replacedMaterialCache[source] = copy = new(source);
        copy.Shader = shader;
        return copy;
    }

    [Authored]
    public struct ReplaceShader
    {
        public string renderType;
        public Shader? shader;
    }
}
