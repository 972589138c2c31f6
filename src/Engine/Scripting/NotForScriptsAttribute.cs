namespace Engine;

/// <summary>Hides a public method from Lua. Scripts arrive in patches, so they get no access to files or the game loop.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class NotForScriptsAttribute : Attribute;
