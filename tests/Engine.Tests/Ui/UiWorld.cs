namespace Engine.Tests;

/// <summary>A UI of 1334 by 750 units on a screen of as many pixels, so that positions are pixel offsets from the centre.</summary>
public abstract class UiWorld : World
{
    protected UiWorld()
    {
        Screen.Width = 1334;
        Screen.Height = 750;
        Root = UiRoot.Create();
        Frames();
    }

    protected UiRoot Root { get; }

    protected static Vector2 Pixel(float x, float y) => new(667 + x, 375 + y);

    protected Widget Area(string name, float x, float y, int width, int height, SceneObject? parent = null, int depth = 0)
    {
        var o = new SceneObject(name, parent ?? Root.Object) { LocalPosition = new(x, y, 0) };
        var sprite = o.Add<Sprite>();
        sprite.SpriteName = "White";
        sprite.Size = new(width, height);
        sprite.Depth = depth;
        o.Add<TouchArea>();
        return sprite;
    }

    protected static void Tap(float x, float y, int finger = 1)
    {
        InputFeed.FingerDown(finger, Pixel(x, y));
        InputFeed.FingerUp(finger);
        Frames(2);
    }
}
