using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// Base of objects that can be destroyed while references to them remain: scene objects, components and assets. Test them with
/// <see cref="Liveness.IsAlive"/>, never against null alone.
/// </summary>
public abstract class EngineObject
{
    private static int lastId;

    /// <summary>Never reused while the program runs.</summary>
    public int Id { get; } = Interlocked.Increment(ref lastId);

    public virtual string Name { get; set; } = "";

    public bool IsDestroyed { get; internal set; }

    /// <summary>Set from the call to Destroy until the end of that frame.</summary>
    internal bool IsDying { get; set; }

    /// <summary>Frees an asset's resources immediately. Scene objects and components use <see cref="SceneObject.DestroyNow"/>.</summary>
    public virtual void Release() => IsDestroyed = true;

    public override string ToString() => $"{GetType().Name} '{Name}'{(IsDestroyed ? " (destroyed)" : "")}";
}

public static class Liveness
{
    /// <summary>True if the object is neither null nor destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this EngineObject? o) => o is { IsDestroyed: false };

    /// <summary>The object itself, or null once it is destroyed: for use with ?. and ??.</summary>
    public static T? OrNull<T>(this T? o) where T : EngineObject => o.IsAlive() ? o : null;
}
