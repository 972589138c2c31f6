namespace Vyr;

/// <summary>Shows a web page with a bar of buttons.</summary>
public class WebViewUI : Component
{
    public static void ShowFrame(string url) => Device.OpenPage(url);
}
