namespace Vyr.Battle.Flow;

/// <summary>
/// The battle's object pools, one for each template name. They are filled ahead of the fight, a few copies a frame, and grow on
/// demand. Free copies sit under an inactive parent, so that filling a pool plays no effect or sound. The pools end with the scene.
/// </summary>
public sealed class TemplatePools : Component
{
    private static TemplatePools? live;

    private readonly Dictionary<string, Item> items = [];
    private readonly Dictionary<SceneObject, Item> spawned = [];
    private readonly List<Item> filling = [];
    private SceneObject shelf = null!;

    public static TemplatePools Instance => live.IsAlive() ? live : live = new SceneObject("Pools").Add<TemplatePools>();

    public IReadOnlyDictionary<string, Item> Items => items;

    /// <summary>Destroys every copy, in use or free, and forgets all pools.</summary>
    public static void DestroyAllClones()
    {
        if (!live.IsAlive())
            return;
        foreach (var copy in live.spawned.Keys.ToArray())
            SceneObject.DestroyNow(copy.OrNull());

        // One by one, which takes each out of the tree: a stale reference to one copy would otherwise keep them all in memory.
        foreach (var copy in live.items.Values.SelectMany(item => item.Free).ToArray())
            SceneObject.DestroyNow(copy.OrNull());
        SceneObject.DestroyNow(live.Object);
    }

    public void Register(string name, Item item) => items.TryAdd(name, item);

    /// <summary>Begins to fill the pool of a registered item.</summary>
    public void CreatePool(Item item)
    {
        if (item.HasPool)
            return;
        item.HasPool = true;
        if (!Fill(item, item.FirstFrameCopies))
            filling.Add(item);
    }

    public void CreateAllPools()
    {
        foreach (var item in items.Values)
            CreatePool(item);
    }

    /// <summary>An active copy with the template's scale; null for a name that is not registered.</summary>
    public SceneObject? Spawn(ReadOnlySpan<char> name, Vector3 position, Quaternion rotation)
    {
        if (!items.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var item))
            return null;
        CreatePool(item);

        // A free copy may have been destroyed through a stale reference.
        SceneObject? copy;
        while (item.Free.TryPop(out copy) && !copy.IsAlive())
        {
        }
        copy ??= Make(item);
        spawned[copy] = item;
        copy.SetLocalPose(position, rotation, item.Scale);
        copy.SetParent(Object, keepWorld: false);
        copy.SetActive(true);
        return copy;
    }

    /// <summary>False for a copy that is not in use, so that returning it twice can't hand it to two users.</summary>
    public bool Despawn(SceneObject copy)
    {
        if (!spawned.Remove(copy, out var item) || !copy.IsAlive())
            return false;
        copy.SetActive(false);
        copy.SetParent(shelf, keepWorld: false);
        item.Free.Push(copy);
        return true;
    }

    protected override void WhenCreated()
    {
        shelf = new("Free", Object);
        shelf.SetActive(false);
    }

    protected override void WhenDestroyed()
    {
        if (live == this)
            live = null;
        items.Clear();
        spawned.Clear();
        filling.Clear();
    }

    protected override void EachFrame()
    {
        for (var i = filling.Count - 1; i >= 0; i--)
            if (Fill(filling[i], filling[i].CopiesPerFrame))
                filling.RemoveAt(i);
    }

    /// <summary>True once the pool has all its copies.</summary>
    private bool Fill(Item item, int limit)
    {
        for (; limit > 0 && item.Made < item.Copies; limit--)
            item.Free.Push(Make(item));
        return item.Made >= item.Copies;
    }

    private SceneObject Make(Item item)
    {
        var copy = item.Template.Instantiate(shelf);
        item.Scale = copy.LocalScale;
        item.Made++;
        return copy;
    }

    /// <param name="Copies">How many are made ahead.</param>
    public sealed record Item(string Category, Template Template, int Copies, int FirstFrameCopies, int CopiesPerFrame)
    {
        internal Stack<SceneObject> Free { get; } = new();
        internal Vector3 Scale { get; set; }
        internal bool HasPool { get; set; }

        public int Made { get; internal set; }
    }
}
