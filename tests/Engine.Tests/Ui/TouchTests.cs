namespace Engine.Tests;

public class TouchTests : UiWorld
{
    private readonly List<string> events = [];

    public sealed class Listener : Component
    {
        public List<string> Heard = null!;
        internal void OnClick() => Heard.Add($"{Name} clicked");
        internal void OnPress(bool down) => Heard.Add($"{Name} {(down ? "down" : "up")}");
        internal void OnDragStart() => Heard.Add($"{Name} starts");
        internal void OnDrag(Vector2 delta) => Heard.Add($"{Name} {delta.X},{delta.Y}");
        internal void OnDragEnd() => Heard.Add($"{Name} ends");
    }

    private Widget Heard(Widget widget)
    {
        widget.Object.Add<Listener>().Heard = events;
        return widget;
    }

    private string Events()
    {
        var all = string.Join("; ", events);
        events.Clear();
        return all;
    }

    [Fact]
    public void TwoFingersWorkAtOnceAndEachWidgetKeepsItsOwn()
    {
        Heard(Area("L", -300, 0, 100, 100));
        Heard(Area("R", 300, 0, 100, 100));
        InputFeed.FingerDown(1, Pixel(-300, 0));
        InputFeed.FingerDown(2, Pixel(300, 0));
        Frames();
        Assert.Equal("L down; R down", Events());
        InputFeed.FingerMove(1, Pixel(290, 0)); // over the other one
        Frames();
        Assert.Equal("L starts; L 590,0", Events());
        InputFeed.FingerMove(2, Pixel(300, 3)); // jitter below the drag threshold
        InputFeed.FingerUp(2);
        Frames();
        Assert.Equal("R up; R clicked", Events());
        InputFeed.FingerUp(1);
        Frames();
        Assert.Equal("L ends; L up", Events());
    }

    [Fact]
    public void TheUppermostTakesTheFinger()
    {
        var low = Heard(Area("low", 0, 0, 200, 200));
        var high = Heard(Area("high", 0, 0, 100, 100, depth: 5));
        Tap(0, 0);
        Assert.Equal("high down; high up; high clicked", Events());
        high.Depth = -1;
        Tap(0, 0);
        Assert.StartsWith("low", Events());

        // A higher panel blocks touches, even with an invisible mask, until it or its camera is disabled.
        var above = new SceneObject("above", Root.Object);
        above.Add<Panel>().Depth = 10;
        var mask = Area("mask", 0, 0, 2000, 1000, above);
        mask.Alpha = 0;
        Tap(0, 0);
        Assert.Equal("", Events());
        mask.Object.Get<TouchArea>()!.Enabled = false;
        low.Object.Get<TouchArea>()!.Enabled = false;
        Tap(0, 0);
        Assert.StartsWith("high", Events());
    }

    [Fact]
    public void TheCameraThatIsDrawnLastHearsFirst()
    {
        Heard(Area("battle", 0, 0, 100, 100));
        var loading = UiRoot.Create("Loading", layer: 9, cameraDepth: 20);
        Heard(Area("loading", 0, 0, 50, 50, loading.Object));
        Tap(0, 0);
        Tap(40, 0);
        Assert.Equal("loading down; loading up; loading clicked; battle down; battle up; battle clicked", Events());
    }

    [Fact]
    public void FingersReachOnlyWhatAPanelShows()
    {
        var view = new SceneObject("view", Root.Object);
        var panel = view.Add<Panel>();
        panel.Clips = true;
        panel.ClipSize = new(200, 100);
        Heard(Area("row", 0, 0, 200, 400, view));
        Tap(0, 45);
        Assert.NotEqual("", Events());
        Tap(0, 55);
        Assert.Equal("", Events());
    }

    [Fact]
    public void AButtonThatIsOffLetsTheFingerThrough()
    {
        Heard(Area("below", 0, 0, 200, 200));
        var button = Area("button", 0, 0, 100, 50).Object.Add<Button>();
        var clicks = 0;
        button.Clicked.Add(() => clicks++);
        Tap(0, 0);
        button.IsUsable = false;
        Tap(0, 0);
        Assert.Equal((1, "below down; below up; below clicked"), (clicks, Events()));
        button.IsUsable = true;
        Tap(0, 0);
        Assert.Equal(2, clicks);
        Frames(20);
        Assert.Equal((Color.White, Vector3.One), (button.Get<Widget>()!.Color, button.Object.LocalScale));
    }

    [Fact]
    public void HandlersAreAddedOrReplaced()
    {
        var events = UiEvents.Of(Area("a", 0, 0, 100, 100).Object);
        events.Click.Add(o => this.events.Add(o.Name + "1"));
        events.Click.Add(o => this.events.Add(o.Name + "2"));
        events.LongPress.Add(_ => this.events.Add("long"));
        Tap(0, 0);
        events.Click.Set(_ => this.events.Add("only"));
        Tap(0, 0);
        InputFeed.FingerDown(1, Pixel(0, 0));
        Frames(30);
        InputFeed.FingerUp(1);
        Frames();
        Assert.Equal("a1; a2; only; long", Events());
    }

    [Fact]
    public void AListIsDraggedByItsButtonsWithoutClickingThem()
    {
        var view = new SceneObject("view", Root.Object).Add<ScrollView>();
        view.Panel.ClipSize = new(200, 200);
        int clicks = 0, sounds = 0;
        Button.AnyPressed.Add(Sound);
        for (var i = 0; i < 10; i++)
            Area($"row{i}", 0, 60 - i * 80, 200, 80, view.Object).Object.Add<Button>().Clicked.Add(() => clicks++);
        Frames();
        view.ResetPosition();
        Assert.Equal(0, view.Object.LocalPosition.Y);

        InputFeed.FingerDown(1, Pixel(0, 0));
        Frames();
        for (var y = 20; y <= 100; y += 20)
        {
            InputFeed.FingerMove(1, Pixel(0, y));
            Frames();
        }
        Assert.Equal(100, view.Object.LocalPosition.Y, 0);
        InputFeed.FingerUp(1);
        Frames();
        InputFeed.Press(Key.Enter);
        Frames();
        Assert.Equal((0, 0), (clicks, sounds));
        Frames(10);
        Assert.True(view.Object.LocalPosition.Y > 110, "it goes on by itself");
        view.SetPosition(0, 5);
        Assert.Equal(600, view.Object.LocalPosition.Y, 0);

        // Overscroll springs back.
        view.MoveBy(new(0, 90));
        view.RestrictWithinBounds(false);
        Frames(100);
        Assert.Equal(600, view.Object.LocalPosition.Y, 0);
        Tap(0, 0);
        Button.AnyPressed.Remove(Sound);
        Assert.Equal((1, 1), (clicks, sounds));

        void Sound(Button button) => sounds++;
    }

    [Fact]
    public void AListIsScrolledFromRowsThatTakeNoTouches()
    {
        Heard(Area("page", 0, 0, 1334, 750));
        var view = new SceneObject("view", Root.Object).Add<ScrollView>();
        view.Panel.ClipSize = new(200, 200);
        view.Effect = DragEffect.None;
        for (var i = 0; i < 10; i++)
        {
            var row = Area($"row{i}", 0, 60 - i * 80, 200, 70, view.Object);
            row.Object.Get<TouchArea>()!.Enabled = false;
            Heard(Area("button", 70, 0, 40, 40, row.Object));
        }
        Frames();
        view.ResetPosition();
        var top = view.Object.LocalPosition.Y;

        InputFeed.Pointer(Pixel(-50, 0));
        InputFeed.Wheel(-1);
        Frames();
        Assert.Equal(top + view.WheelStep, view.Object.LocalPosition.Y, 0);

        InputFeed.FingerDown(1, Pixel(-50, 0));
        Frames();
        InputFeed.FingerMove(1, Pixel(-50, 100));
        Frames();
        InputFeed.FingerUp(1);
        Frames();
        Assert.Equal(top + view.WheelStep + 100, view.Object.LocalPosition.Y, 0);
        Assert.Equal("", Events());
        Tap(70, -15);
        Assert.Equal("button down; button up; button clicked", Events());
    }
}
