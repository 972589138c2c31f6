namespace Vyr.Content;

/// <summary>
/// A first-in, first-out pool of inactive instances of one template. The caller activates and places an instance, and owns it until it
/// returns it.
/// </summary>
public class ResourceCache : IDisposable
{
    public string resourceName;
    public List<SceneObject> freeObjects = [];

    /// <summary>How many instances are made at first, and each time the pool runs empty.</summary>
    public int initialCacheSize;

    private Template? template;

    public ResourceCache(string inName, int inInitialCacheSize)
    {
        resourceName = inName;
        initialCacheSize = inInitialCacheSize;
        if (initialCacheSize > 0)
            CreateResources(initialCacheSize);
    }

    public ResourceCache(Template? template, int inInitialCacheSize)
    {
        this.template = template;
        resourceName = "";
        initialCacheSize = inInitialCacheSize;
        if (initialCacheSize > 0)
            CreateResources(initialCacheSize);
    }

    /// <summary>Null when there is no such template.</summary>
    public SceneObject? Get()
    {
        // A scene change may have destroyed pooled instances.
        freeObjects.RemoveAll(static copy => !copy.IsAlive());
        if (freeObjects.Count == 0)
            CreateResources(Math.Max(1, initialCacheSize));
        if (freeObjects.Count == 0)
            return null;
        var copy = freeObjects[0];
        freeObjects.RemoveAt(0);
        return copy;
    }

    public void Return(SceneObject? inObject)
    {
        if (!inObject.IsAlive() || freeObjects.Contains(inObject))
            return;
        Utils.ResetTransformation(inObject);
        freeObjects.Add(inObject);
    }

    public void CreateResources(int inNumberOfItems)
    {
        if (!template.IsAlive())
            template = resourceName == "" ? null : Asset.Load<Template>(resourceName);
        if (template == null)
            return;
        for (var i = 0; i < inNumberOfItems; i++)
        {
            var copy = template.Instantiate();
            copy.SetActive(false);
            copy.Name += freeObjects.Count;
            freeObjects.Add(copy);
        }
    }

    /// <summary>Forgets the instances; the scene that holds them destroys them.</summary>
    public virtual void Dispose()
    {
        template = null;
        resourceName = "";
        freeObjects = [];
    }
}
