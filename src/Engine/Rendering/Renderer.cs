namespace Engine;

/// <summary>
/// Base of the components that cameras draw. <see cref="IsVisible"/> comes from culling, so it also works without a window.
/// </summary>
public abstract class Renderer : Component
{
    private Material?[] materials = [];
    private bool[] isOwn = [];
    private Bounds worldBounds;
    private int boundsVersion = -1;

    internal int Index = -1;
    internal int SeenInFrame = -1;
    internal int MovedInFrame;
    internal int LastTransformVersion = -1;

    /// <summary>Whether its geometry changes only with its transform, so that shadow maps may cache it.</summary>
    internal virtual bool CanBeStatic => false;

    /// <summary>Whether it passed any camera's culling in the last frame. False while disabled.</summary>
    public bool IsVisible { get; internal set; }

    /// <summary>The order within a render queue, lowest first; ties sort by distance.</summary>
    [Authored] public int SortingOrder { get; set; }

    [Authored] public bool CastsShadow { get; set; } = true;
    [Authored] public bool ReceivesShadow { get; set; } = true;

    /// <summary>The index in <see cref="Lightmap.All"/>, or −1. <see cref="LightmapPlace"/> is the UV scale and offset.</summary>
    [Authored] public int LightmapIndex { get; set; } = -1;
    [Authored] public Vector4 LightmapPlace { get; set; } = new(1, 1, 0, 0);

    /// <summary>The index in <see cref="Lightmap.Live"/>, or −1. <see cref="LiveLightPlace"/> is the UV scale and offset.</summary>
    [Authored] public int LiveLightIndex { get; set; } = -1;
    [Authored] public Vector4 LiveLightPlace { get; set; } = new(1, 1, 0, 0);

    /// <summary>Where light probes are sampled, instead of at the centre of the bounds.</summary>
    [Authored] public SceneObject? LightAnchor { get; set; }

    /// <summary>A scissor rectangle in world units, for clipping UI panels.</summary>
    public Rect? Clip { get; set; }

    /// <summary>The render queue that its panel assigns when it is drawn among widgets; otherwise −1.</summary>
    internal int InterfaceQueue { get; set; } = -1;

    /// <summary>Property values for this renderer alone, which override those of its materials.</summary>
    public PropertySet? Overrides { get; set; }

    /// <summary>One material per section. Changing a shared material affects every renderer that uses it.</summary>
    [Authored]
    public Material?[] SharedMaterials
    {
        get => materials;
        set
        {
            materials = [.. value];
            isOwn = new bool[value.Length];
        }
    }

    public Material? SharedMaterial
    {
        get => materials.Length > 0 ? materials[0] : null;
        set => SetMaterial(0, value);
    }

    /// <summary>
    /// This renderer's own copy of its first material, made on first access. A material that is assigned counts as shared.
    /// </summary>
    public Material Material
    {
        get => OwnMaterial(0);
        set => SetMaterial(0, value);
    }

    public int MaterialCount => materials.Length;

    public Material OwnMaterial(int section)
    {
        Grow(section + 1);
        if (!isOwn[section])
        {
            materials[section] = new(materials[section].OrNull() ?? Fallback);
            isOwn[section] = true;
        }
        return materials[section]!;
    }

    public void SetMaterial(int section, Material? material)
    {
        Grow(section + 1);
        if (ReferenceEquals(materials[section], material))
            return;
        materials[section] = material;
        isOwn[section] = false;
    }

    private void Grow(int count)
    {
        if (materials.Length >= count)
            return;
        Array.Resize(ref materials, count);
        Array.Resize(ref isOwn, count);
    }

    /// <summary>The material of a section. Sections beyond the list use its last material.</summary>
    public Material MaterialOf(int section) =>
        (materials.Length == 0 ? null : materials[Math.Min(section, materials.Length - 1)]).OrNull() ?? Fallback;

    /// <summary>The material used when none is assigned.</summary>
    protected virtual Material Fallback => Material.Missing;

    /// <summary>The AABB in local space.</summary>
    public abstract Bounds LocalBounds { get; }

    /// <summary>The AABB in world space, cached until the object moves.</summary>
    public Bounds WorldBounds
    {
        get
        {
            if (boundsVersion != Object.TransformVersion)
            {
                worldBounds = ComputeWorldBounds();
                boundsVersion = Object.TransformVersion;
            }
            return worldBounds;
        }
    }

    protected virtual Bounds ComputeWorldBounds() => LocalBounds.Transform(Object.LocalToWorld);

    /// <summary>Call this when the geometry changes without the object moving.</summary>
    protected internal void InvalidateBounds() => boundsVersion = -1;

    /// <summary>Called before culling, even without a GPU, for renderers that simulate or follow other objects.</summary>
    protected internal virtual void BeforeCulling() { }

    /// <summary>Submits its draw items. Called only when it is visible and there is a GPU.</summary>
    protected internal abstract void AddTo(DrawQueue queue);

    protected internal override void WhenEnabled() => RenderWorld.Add(this);
    protected internal override void WhenDisabled() => RenderWorld.Remove(this);
}
