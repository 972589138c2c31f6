namespace Engine;

/// <summary>
/// A component that cameras see. Culling decides about <see cref="IsVisible"/>, with or without a window;
/// what is in view adds itself to the camera's draw list.
/// </summary>
public abstract class Renderer : Component
{
    private Material?[] _materials = [];
    private bool[] _isOwn = [];
    private Bounds _worldBounds;
    private int _boundsMoves = -1;

    internal int Place = -1;
    internal int SeenInFrame = -1;
    internal int MovedInFrame;
    internal int LastMoves = -1;

    /// <summary>Whether its shape changes only with its object's place.</summary>
    internal virtual bool CanStandStill => false;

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
        get => _materials;
        set
        {
            _materials = [.. value];
            _isOwn = new bool[value.Length];
        }
    }

    public Material? SharedMaterial
    {
        get => _materials.Length > 0 ? _materials[0] : null;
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

    public int MaterialCount => _materials.Length;

    public Material OwnMaterial(int section)
    {
        Grow(section + 1);
        if (!_isOwn[section])
        {
            _materials[section] = new(_materials[section].OrNull() ?? Fallback);
            _isOwn[section] = true;
        }
        return _materials[section]!;
    }

    public void SetMaterial(int section, Material? material)
    {
        Grow(section + 1);
        if (ReferenceEquals(_materials[section], material))
            return;
        _materials[section] = material;
        _isOwn[section] = false;
    }

    private void Grow(int count)
    {
        if (_materials.Length >= count)
            return;
        Array.Resize(ref _materials, count);
        Array.Resize(ref _isOwn, count);
    }

    /// <summary>The material that a section is drawn with: sections without one of their own use the last.</summary>
    public Material MaterialOf(int section) =>
        (_materials.Length == 0 ? null : _materials[Math.Min(section, _materials.Length - 1)]).OrNull() ?? Fallback;

    /// <summary>What a renderer without a material shows.</summary>
    protected virtual Material Fallback => Material.Missing;

    /// <summary>The box around it in the space of its object.</summary>
    public abstract Bounds LocalBounds { get; }

    /// <summary>The box around it in the world.</summary>
    public Bounds WorldBounds
    {
        get
        {
            if (_boundsMoves != Object.Moves)
            {
                _worldBounds = ComputeWorldBounds();
                _boundsMoves = Object.Moves;
            }
            return _worldBounds;
        }
    }

    protected virtual Bounds ComputeWorldBounds() => LocalBounds.Transform(Object.LocalToWorld);

    /// <summary>To be called when the shape changed though the object did not move.</summary>
    protected internal void ForgetBounds() => _boundsMoves = -1;

    /// <summary>Once a frame before cameras look, with or without a graphics card: for what follows other objects.</summary>
    protected internal virtual void BeforeCulling() { }

    /// <summary>Adds what there is to draw. Only called when a camera sees it and there is a graphics card.</summary>
    protected internal abstract void AddTo(DrawQueue queue);

    protected internal override void WhenEnabled() => RenderWorld.Add(this);
    protected internal override void WhenDisabled() => RenderWorld.Remove(this);
}
