namespace Engine;

/// <summary>
/// A component that cameras see. Culling decides about <see cref="IsVisible"/>, with or without a window;
/// what is in view adds itself to the camera's draw list.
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

    /// <summary>Whether its shape changes only with its object's place.</summary>
    internal virtual bool CanBeStatic => false;

    /// <summary>Whether a camera saw it when cameras last looked. False while it is switched off.</summary>
    public bool IsVisible { get; internal set; }

    /// <summary>Among things of the same render queue, smaller first; equal ones go by distance.</summary>
    [Authored] public int SortingOrder { get; set; }

    [Authored] public bool CastsShadow { get; set; } = true;
    [Authored] public bool ReceivesShadow { get; set; } = true;

    /// <summary>The place in <see cref="Lightmap.All"/>, or −1; and the part of that map as scale and offset.</summary>
    [Authored] public int LightmapIndex { get; set; } = -1;
    [Authored] public Vector4 LightmapPlace { get; set; } = new(1, 1, 0, 0);

    /// <summary>The same for <see cref="Lightmap.Live"/>.</summary>
    [Authored] public int LiveLightIndex { get; set; } = -1;
    [Authored] public Vector4 LiveLightPlace { get; set; } = new(1, 1, 0, 0);

    /// <summary>Where light is measured instead of at the renderer itself.</summary>
    [Authored] public SceneObject? LightAnchor { get; set; }

    /// <summary>In world units on a plane that faces its camera, as interface panels need it. Nothing outside is drawn.</summary>
    public Rect? Clip { get; set; }

    /// <summary>The render queue of what hangs among widgets, unless its material has a late one of its own; −1 elsewhere.</summary>
    internal int InterfaceQueue { get; set; } = -1;

    /// <summary>Values for this renderer alone, over those of its materials.</summary>
    public PropertySet? Overrides { get; set; }

    /// <summary>The materials as they are, one for each section. Changing one changes everybody who shows it.</summary>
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
    /// This renderer's own copy of its first material, made when first asked for; the shared one stays as it was.
    /// What is set becomes the shared one again.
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

    /// <summary>The material that a section is drawn with: sections without one of their own use the last.</summary>
    public Material MaterialOf(int section) =>
        (materials.Length == 0 ? null : materials[Math.Min(section, materials.Length - 1)]).OrNull() ?? Fallback;

    /// <summary>What a renderer without a material shows.</summary>
    protected virtual Material Fallback => Material.Missing;

    /// <summary>The box around it in the space of its object.</summary>
    public abstract Bounds LocalBounds { get; }

    /// <summary>The box around it in the world.</summary>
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

    /// <summary>To be called when the shape changed though the object did not move.</summary>
    protected internal void InvalidateBounds() => boundsVersion = -1;

    /// <summary>Once a frame before cameras look, with or without a graphics card: for what follows other objects.</summary>
    protected internal virtual void BeforeCulling() { }

    /// <summary>Adds what there is to draw. Only called when a camera sees it and there is a graphics card.</summary>
    protected internal abstract void AddTo(DrawQueue queue);

    protected internal override void WhenEnabled() => RenderWorld.Add(this);
    protected internal override void WhenDisabled() => RenderWorld.Remove(this);
}
