namespace Engine.Tests;

public class PageTests : UiWorld
{
    [Fact]
    public void APageIsATemplate()
    {
        var page = new Template("page", """
            object Settings
              Panel
                depth 20
              object Window
                Sprite
                  spriteName PanelLarge
                  type sliced
                  size 600 400
                object Title
                  Label
                    text Settings
                    fontSize 26
                    bold yes
                    overflow free
                    pivot TopLeft
                    anchorLeft 0 24
                    anchorTop 1 -16
                object Volume
                  position 0 20 0
                  Sprite
                    spriteName BarGround
                    size 300 12
                  Slider
                    fill Window/Volume/Fill
                    grip Window/Volume/Grip
                    value 0.25
                  object Fill
                    Sprite
                      spriteName Bar
                      size 300 12
                  object Grip
                    Sprite
                      spriteName Grip
                      size 28 28
                object Close
                  Sprite
                    spriteName Close
                    size 24 24
                    anchorRight 1 -16
                    anchorTop 1 -16
                  Button
            """).Instantiate(Root.Object);
        Frames();
        Assert.Empty(Log);
        var window = page.Find("Window")!;
        Assert.Equal(new(-276, 184, 0), window.Find("Title")!.LocalPosition);
        Assert.Equal(new(300 - 16 - 12, 200 - 16 - 12, 0), window.Find("Close")!.LocalPosition);
        Assert.Equal(-75, window.Find("Volume/Grip")!.LocalPosition.X, 2);
        Assert.Equal(0.25f, window.Find("Volume/Fill")!.Get<Sprite>()!.FillAmount);

        InputFeed.FingerDown(1, Pixel(0, 20));
        InputFeed.FingerMove(1, Pixel(75, 60));
        Frames(2);
        Assert.Equal(0.75f, window.Find("Volume")!.Get<Slider>()!.Value, 2);
        Assert.Equal(2, page.Get<Panel>()!.Object.Get<PanelMesh>()!.SectionCount + page.Clone(Root.Object).Get<Panel>()!.Depth / 20);
    }
}
