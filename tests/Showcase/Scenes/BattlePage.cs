/*
 * Lays the battle page over the street backdrop, which brings the world and its camera.
 */
namespace Showcase.Scenes;

public sealed class BattlePage : IShowcaseScene
{
    public string About => "The interface of a fight, from its template";

    public void Open()
    {
        Backdrop.Street();
        UiKit.Page("Battle", UiKit.Open());
    }
}
