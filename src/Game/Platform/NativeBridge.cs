namespace Vyr.Sdk;

/// <summary>A class of the device's own side. Its static methods are called by name.</summary>
public interface INativeClass
{
    /// <summary>Null where the method gives nothing.</summary>
    object? Call(string method, params object?[] arguments);
}

/// <summary>The way to the device's own side. Whoever plays the device fills it in; without one there are no classes.</summary>
public static class NativeBridge
{
    /// <summary>Gives a class by its full name.</summary>
    public static Func<string, INativeClass?> Bind { get; set; } = _ => null;

    /// <summary>The other direction: calls a method, with one text, on the scene object of that name.</summary>
    public static void Send(string target, string method, string text) => Scene.Find(target)?.Send(method, text);
}
