namespace Vyr.Sdk;

/// <summary>A class of the native platform, whose static methods are called by name.</summary>
public interface INativeClass
{
    /// <summary>Null for a void method.</summary>
    object? Call(string method, params object?[] arguments);
}

/// <summary>The bridge to the native platform. The host program fills it in; without a host there are no classes.</summary>
public static class NativeBridge
{
    /// <summary>Looks a class up by its full name.</summary>
    public static Func<string, INativeClass?> Bind { get; set; } = _ => null;

    /// <summary>Native to client: calls a method with one string on the scene object of that name.</summary>
    public static void Send(string target, string method, string text) => Scene.Find(target)?.Send(method, text);
}
