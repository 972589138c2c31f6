namespace Vyr.Battle.Actors;

/// <summary>
/// A part of an agent. Parts are pooled with their model, so they subscribe in <see cref="Activate"/> and unsubscribe in
/// <see cref="Recycle"/> instead of the engine's creation hooks.
/// </summary>
public class CBehaviourBase : Component
{
    /// <summary>The model is taken into use.</summary>
    public virtual void Activate() { }

    /// <summary>The model goes back to its pool.</summary>
    public virtual void Recycle() { }

    public T? GetInterfaceComponent<T>() where T : class => Get<T>();

    /// <summary>An object is listed once for each of its components.</summary>
    public static List<T> FindObjectsOfInterface<T>() where T : class =>
        [.. Scene.All<Component>().Select(component => component.Get<T>()).OfType<T>()];
}
