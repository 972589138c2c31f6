namespace Vyr;

/// <summary>Content by logical path. Missing content gives null.</summary>
public static class Asset
{
    /// <summary>Where content comes from: the content pack, or a folder in tests and tools.</summary>
    public static Func<string, Type, object?>? Source { get; set; }

    public static T? Load<T>(string path) where T : class => Source?.Invoke(path, typeof(T)) as T;
}
