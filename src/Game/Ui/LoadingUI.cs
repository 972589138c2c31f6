namespace Vyr;

/// <summary>Covers the screen while an answer of the lobby is awaited.</summary>
public sealed class LoadingUI : Component
{
    public static LoadingUI? instance { get; private set; }

    public enum UICollider { None, Normal, WithBg }

    public static void Show() { }
    public static void Show(int colliderIndex) { }
    public static void Show(string message, UICollider collider, SceneObject? parent) { }
    public static void Show(string? opcode, string? content, SceneObject? parent, SceneObject[]? objs) { }
    public static void Close() { }
}
