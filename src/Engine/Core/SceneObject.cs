namespace Engine;

/// <summary>A named node of the scene tree: a place in space that carries components and children.</summary>
public sealed partial class SceneObject : EngineObject
{
    private readonly List<Component> components = [];
    private readonly List<SceneObject> children = [];
    private SceneObject? parent;
    private bool activeSelf;
    private int layer;

    /// <summary>A new object at the top of the current scene, or below a parent.</summary>
    public SceneObject(string name = "", SceneObject? parent = null) : this(name, parent, true) { }

    internal SceneObject(string name, SceneObject? parent, bool active)
    {
        Name = name;
        activeSelf = active;
        this.parent = parent;
        if (parent != null)
        {
            parent.children.Add(this);
            layer = parent.layer;
        }
        else
        {
            Scene.Roots.Add(this);
        }
        ActiveInTree = active && (parent == null || parent.ActiveInTree);
    }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31. Children keep their own; see <see cref="SetLayer"/>.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (layer == value)
                return;
            layer = value & 31;
            LayerChanged?.Invoke(this);
        }
    }

    /// <summary>The object's own switch, whatever its ancestors say.</summary>
    public bool ActiveSelf => activeSelf;

    /// <summary>Whether it and all its ancestors are switched on.</summary>
    public bool ActiveInTree { get; private set; }

    /// <summary>Only for objects at the top of the scene; whatever hangs below them survives with them.</summary>
    public bool SurvivesSceneLoads { get; set; }

    public ListView<SceneObject> Children => field ??= new(children);
    public ListView<Component> Components => field ??= new(components);
    public int ChildCount => children.Count;

    /// <summary>Setting it keeps the place in the world; see <see cref="SetParent"/>.</summary>
    public SceneObject? Parent
    {
        get => parent;
        set => SetParent(value, keepWorld: true);
    }

    public SceneObject Root => parent?.Root ?? this;

    public string Path => parent == null ? "/" + Name : parent.Path + "/" + Name;

    internal static Action<SceneObject>? LayerChanged { get; set; }

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            Siblings.Remove(this);
            Siblings.Insert(Math.Clamp(value, 0, Siblings.Count), this);
        }
    }

    private List<SceneObject> Siblings => parent?.children ?? Scene.Roots;

    public void SetLayer(int layer, bool withDescendants = true)
    {
        Layer = layer;
        if (!withDescendants)
            return;
        foreach (var child in children)
            child.SetLayer(layer);
    }

    /// <summary>Components come to be, are switched on or off inside this call.</summary>
    public void SetActive(bool active)
    {
        if (activeSelf == active || IsDestroyed)
            return;
        activeSelf = active;
        RefreshActive();
    }

    private void RefreshActive()
    {
        var active = activeSelf && (parent == null || parent.ActiveInTree);
        if (active == ActiveInTree)
            return;
        MarkActive(active);
        if (active)
            Lifecycle.Activate(this);
        else
            Lifecycle.Deactivate(this);
    }

    private void MarkActive(bool parentActive)
    {
        ActiveInTree = parentActive && activeSelf;
        foreach (var child in children)
            child.MarkActive(ActiveInTree);
    }

    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (ReferenceEquals(parent, this.parent))
            return;
        for (var above = parent; above != null; above = above.parent)
        {
            if (above == this)
                throw new InvalidOperationException($"'{Path}' can't hang below itself");
        }
        var (position, rotation, scale) = keepWorld ? (Position, Rotation, Scale) : default;
        Siblings.Remove(this);
        this.parent = parent;
        Siblings.Add(this);
        SurvivesSceneLoads &= parent == null;
        MarkMoved();
        if (keepWorld)
        {
            Position = position;
            Rotation = rotation;
            Scale = scale;
        }
        RefreshActive();
        ParentChanged?.Invoke(this);
    }

    /// <summary>Raised after an object was hung elsewhere: whoever draws or lays out by ancestry looks again.</summary>
    internal static Action<SceneObject>? ParentChanged { get; set; }

    // Components

    public T Add<T>() where T : Component, new() => (T)Attach(new T(), activate: true);

    public Component Add(Type type) => Attach((Component)Activator.CreateInstance(type)!, activate: true);

    internal Component Attach(Component c, bool activate)
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"'{Name}' is destroyed");
        c.Object = this;
        components.Add(c);
        if (activate && ActiveInTree)
        {
            Lifecycle.Create(c);
            Lifecycle.UpdateRunning(c);
        }
        return c;
    }

    /// <summary>The first component of a type, base type or interface. What is about to be destroyed is not found.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var c in components)
        {
            if (c is T found && !c.IsDying)
                return found;
        }
        return null;
    }

    public Component? Get(Type type)
    {
        foreach (var c in components)
        {
            if (!c.IsDying && type.IsInstanceOfType(c))
                return c;
        }
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>On this object or its nearest ancestor.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var o = this; o != null; o = o.parent)
        {
            if (o.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>On this object or below it, in the order of the tree.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInTree)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in children)
        {
            if (!child.IsDying && child.GetInChildren<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Appends every match on this object and below it.</summary>
    public void GetAllInChildren<T>(List<T> into, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInTree)
            return;
        GetAll(into);
        foreach (var child in children)
        {
            if (!child.IsDying)
                child.GetAllInChildren(into, includeInactive);
        }
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        List<T> found = [];
        GetAllInChildren(found, includeInactive);
        return found;
    }

    public void GetAll<T>(List<T> into) where T : class
    {
        foreach (var c in components)
        {
            if (c is T match && !c.IsDying)
                into.Add(match);
        }
    }

    internal void CollectComponents(List<Component> into)
    {
        into.AddRange(components);
        foreach (var child in children)
            child.CollectComponents(into);
    }

    // Children

    /// <summary>A direct child by name, or a descendant by relative path "A/B"; inactive ones too.</summary>
    public SceneObject? Find(ReadOnlySpan<char> path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var child in children)
        {
            if (!name.SequenceEqual(child.Name))
                continue;
            if (slash < 0)
                return child;
            if (child.Find(path[(slash + 1)..]) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Any descendant of that name, nearest branches first.</summary>
    public SceneObject? FindDeep(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name)
                return child;
            if (child.FindDeep(name) is { } found)
                return found;
        }
        return null;
    }

    // Destruction

    /// <summary>At the end of this frame, or of the frame in which the seconds of game time are over.</summary>
    public static void Destroy(EngineObject? o, float seconds = 0) => Destruction.Mark(o, seconds);

    /// <summary>Inside the call.</summary>
    public static void DestroyNow(EngineObject? o) => Destruction.Now(o);

    public override void Release() => DestroyNow(this);

    internal void Remove(Component c) => components.Remove(c);

    internal void Unlink() => Siblings.Remove(this);

    internal void EndTree()
    {
        IsDestroyed = true;
        ActiveInTree = false;
        // Hooks that ran until now may have added parts to what was going.
        for (var i = 0; i < components.Count; i++)
            Lifecycle.Destroy(components[i]);
        for (var i = 0; i < children.Count; i++)
            children[i].EndTree();
    }

    /// <summary>Cuts a destroyed tree into single objects, so that a stale reference to one doesn't keep them all in memory.</summary>
    internal void Dismantle()
    {
        foreach (var child in children)
            child.Dismantle();
        children.Clear();
        components.Clear();
        parent = null;
    }

    // Messages

    /// <summary>Calls every component of this object that has a method of that name, with the argument or without one.</summary>
    public void Send(string method) => Messages.Send<object?>(this, method, null);
    public void Send<T>(string method, T argument) => Messages.Send(this, method, argument);

    /// <summary>The same for this object and all its ancestors.</summary>
    public void SendUp<T>(string method, T argument)
    {
        for (var o = this; o != null; o = o.parent)
            Messages.Send(o, method, argument);
    }

    /// <summary>The same for this object and everything below it that is active.</summary>
    public void Broadcast<T>(string method, T argument)
    {
        if (!ActiveInTree)
            return;
        Messages.Send(this, method, argument);
        for (var i = 0; i < children.Count; i++)
            children[i].Broadcast(method, argument);
    }
}
