namespace Showcase.Scenes;

public sealed class WidgetsPage : IShowcaseScene
{
    public string About => "Every widget, and two fingers at work on them";

    public void Open()
    {
        Backdrop.Hall();
        var page = UiKit.Page("Widgets", UiKit.Open());
        page.Find("Buttons/Off")!.Get<Button>()!.IsUsable = false;

        var sensitivity = page.Find("Values/Sensitivity")!.Get<Slider>()!;
        var shown = page.Find("Values/Shown")!.Get<Label>()!;
        sensitivity.Changed.Add(value => shown.Text = $"{value * 100:0}");

        var rows = page.Find("Friends/List/Rows")!;
        for (var i = 0; i < 24; i++)
            Friend(rows, i);
        rows.Get<Grid>()!.Reposition();

        var model = page.Find("Hero/Model")!.Add<MeshRenderer>();
        model.Mesh = new(Shapes.Box(new(1.2f, 1.6f, 1.2f), Color.Hex("4C8BE0")));
        model.SharedMaterial = Assets.Find<Material>("Materials/Solid");

        page.Add<Hands>();
    }

    private static void Friend(SceneObject rows, int i)
    {
        var row = new SceneObject($"Row{i}", rows);
        var ground = row.Add<Sprite>();
        ground.SpriteName = "ButtonQuiet";
        ground.Type = SpriteType.Sliced;
        ground.Size = new(372, 70);
        row.Add<Button>();
        var name = new SceneObject("Name", row) { LocalPosition = new(-166, 0, 0) }.Add<Label>();
        name.Pivot = Pivot.Left;
        name.Size = new(220, 30);
        name.FontSize = 18;
        name.Bold = true;
        name.Text = new[] { "Nova", "[57BEFF]Rook[-]", "洛云", "ใบเตย", "Đặng Linh", "Cahaya" }[i % 6];
        var level = new SceneObject("Level", row) { LocalPosition = new(166, 0, 0) }.Add<Label>();
        level.Pivot = Pivot.Right;
        level.Size = new(120, 24);
        level.FontSize = 14;
        level.Color = UiTheme.QuietText;
        level.Text = $"Level {60 - i * 2}";
    }

    /// <summary>One finger circles on the stick while the other drags the slider and throws the list.</summary>
    private sealed class Hands : Component
    {
        private int left, right;
        private Widget stick = null!, slider = null!, list = null!;
        private SceneObject knob = null!;
        private Sprite clock = null!;
        private ProgressBar bar = null!;
        private TextList chat = null!;

        protected override void WhenStarted()
        {
            left = Input.NewFingerId();
            right = Input.NewFingerId();
            stick = Object.Find("Fight/Stick")!.Get<Widget>()!;
            knob = stick.Object.Find("Knob")!;
            slider = Object.Find("Values/Sensitivity")!.Get<Widget>()!;
            list = Object.Find("Friends")!.Get<Widget>()!;
            clock = Object.Find("Fight/Skill/Clock")!.Get<Sprite>()!;
            bar = Object.Find("Values/Bar")!.Get<ProgressBar>()!;
            chat = Object.Find("Fight/Chat")!.Get<TextList>()!;
            var events = UiEvents.Of(stick.Object);
            events.Drag.Add((_, _) => knob.Position = UiCamera.Current!.ScreenToWorld(UiCamera.CurrentTouch!.Position));
            events.Press.Add((_, down) => Say(down ? "[6EE28C]stick held[-]" : "[96A4BC]stick free[-]"));
            slider.Get<Slider>()!.DragFinished.Add(() => Say("slider set"));
            InputFeed.FingerDown(left, At(stick, 0, 0));
        }

        private void Say(string text) => chat.Add(text);

        protected override void EachFrame()
        {
            var time = Clock.RealTime + 3.5f;
            clock.FillAmount = 1 - time / 4 % 1;
            bar.Value = 0.5f + 0.5f * MathF.Sin(time);
            InputFeed.FingerMove(left, At(stick, MathF.Cos(time * 3) * 42, MathF.Sin(time * 3) * 42));

            var part = time % 4;
            var before = part - Clock.RealFrameTime;
            if (before < 0)
                InputFeed.FingerDown(right, At(slider, -80, 0));
            else if (part < 1.5f)
                InputFeed.FingerMove(right, At(slider, -80 + part * 120, 0));
            else if (before < 1.5f)
                InputFeed.FingerUp(right);
            else if (part >= 2 && before < 2)
                InputFeed.FingerDown(right, At(list, 0, -200));
            else if (part is > 2 and < 2.3f)
                InputFeed.FingerMove(right, At(list, 0, -200 + (part - 2) * 900));
            else if (part >= 2.3f && before < 2.3f)
                InputFeed.FingerUp(right);
        }

        private static Vector2 At(Widget widget, float x, float y) =>
            UiCamera.For(widget.Object.Layer)!.WorldToScreen(widget.Object.ToWorld(new(x, y, 0)));
    }
}
