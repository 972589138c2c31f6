namespace Engine;

/// <summary>
/// Hides a public method of a registered class from scripts. They arrive over the network, so files and the frame loop are not theirs.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class NotForScriptsAttribute : Attribute;
