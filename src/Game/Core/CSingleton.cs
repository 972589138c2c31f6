namespace Vyr;

/// <summary>One shared instance of a plain service, made at its first use and kept for the whole run. Main thread only.</summary>
public abstract class CSingleton<T> where T : class, new()
{
    private static T? instance_;

    public static T instance => instance_ ??= new T();

    /// <summary>The next use makes a new one.</summary>
    protected static void Forget() => instance_ = null;
}
