namespace Engine;

/// <summary>A node of the scene graph: a named transform with components and children.</summary>
public sealed partial class SceneObject : EngineObject
{
    private readonly List<Component> components = [];
    private readonly List<SceneObject> children = [];
    private SceneObject? parent;
    private bool activeSelf;
    private int layer;

    /// <summary>Creates a root object in the current scene, or a child of the given parent.</summary>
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
        set => layer = value & 31;
    }

    /// <summary>The object's own flag, regardless of its ancestors.</summary>
    public bool ActiveSelf => activeSelf;

    /// <summary>Whether the object and all its ancestors are active.</summary>
    public bool ActiveInTree { get; private set; }

    /// <summary>Applies to root objects only; their descendants survive with them.</summary>
    public bool SurvivesSceneLoads { get; set; }

    public ListView<SceneObject> Children => field ??= new(children);
    public ListView<Component> Components => field ??= new(components);
    public int ChildCount => children.Count;

    /// <summary>Setting it keeps the world transform; see <see cref="SetParent"/>.</summary>
    public SceneObject? Parent
    {
        get => parent;
        set => SetParent(value, keepWorld: true);
    }

    public SceneObject Root => parent?.Root ?? this;

    public string Path => parent == null ? "/" + Name : parent.Path + "/" + Name;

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

    /// <summary>Runs the components' created, enabled or disabled hooks before it returns.</summary>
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

    /// <summary>Raised after re-parenting, for systems that cache ancestors: UI layout and rigid bodies.</summary>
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

    /// <summary>The first component of a type, base type or interface. Skips components that are marked for destruction.</summary>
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

    /// <summary>Searches this object, then its ancestors.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var o = this; o != null; o = o.parent)
        {
            if (o.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Searches this object and its descendants, depth first.</summary>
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

    /// <summary>The first descendant of that name, depth first.</summary>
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

    /// <summary>Destroys an object at the end of this frame, or after a delay in game time.</summary>
    public static void Destroy(EngineObject? o, float seconds = 0) => Destruction.Mark(o, seconds);

    /// <summary>Destroys an object immediately.</summary>
    public static void DestroyNow(EngineObject? o) => Destruction.Now(o);

    public override void Release() => DestroyNow(this);

    internal void Remove(Component c) => components.Remove(c);

    internal void Unlink() => Siblings.Remove(this);

    internal void EndTree()
    {
        IsDestroyed = true;
        ActiveInTree = false;
        // Destroy hooks may have added components to the dying tree.
        for (var i = 0; i < components.Count; i++)
            Lifecycle.Destroy(components[i]);
        for (var i = 0; i < children.Count; i++)
            children[i].EndTree();
    }

    /// <summary>Unlinks a destroyed tree, so that a stale reference to one object does not keep all of them in memory.</summary>
    internal void Dismantle()
    {
        foreach (var child in children)
            child.Dismantle();
        children.Clear();
        components.Clear();
        parent = null;
    }

    // Messages

    /// <summary>Calls the method of that name on every component of this object that has one, with or without the argument.</summary>
    public void Send(string method) => Messages.Send<object?>(this, method, null);
    public void Send<T>(string method, T argument) => Messages.Send(this, method, argument);

    /// <summary>Sends a message to this object and all its ancestors.</summary>
    public void SendUp<T>(string method, T argument)
    {
        for (var o = this; o != null; o = o.parent)
            Messages.Send(o, method, argument);
    }

    /// <summary>Sends a message to this object and its active descendants.</summary>
    public void Broadcast<T>(string method, T argument)
    {
        if (!ActiveInTree)
            return;
        Messages.Send(this, method, argument);
        for (var i = 0; i < children.Count; i++)
            children[i].Broadcast(method, argument);
    }
}
