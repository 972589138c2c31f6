namespace Vyr;

/// <summary>The login screen.</summary>
public sealed class LoginUI : Component
{
    public static void ShowFrame() => Asset.Instantiate("UIs/Login/ui_Login", null);
}
