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
        (ground.SpriteName, ground.Type, ground.Size) = ("ButtonQuiet", SpriteType.Sliced, new(372, 70));
        row.Add<Button>();
        var name = new SceneObject("Name", row) { LocalPosition = new(-166, 0, 0) }.Add<Label>();
        (name.Pivot, name.Size, name.FontSize, name.Bold) = (Pivot.Left, new(220, 30), 18, true);
        name.Text = new[] { "Nova", "[57BEFF]Rook[-]", "洛云", "ใบเตย", "Đặng Linh", "Cahaya" }[i % 6];
        var level = new SceneObject("Level", row) { LocalPosition = new(166, 0, 0) }.Add<Label>();
        (level.Pivot, level.Size, level.FontSize, level.Color) = (Pivot.Right, new(120, 24), 14, UiTheme.QuietText);
        level.Text = $"Level {60 - i * 2}";
    }

    /// <summary>One finger circles on the stick while the other drags the slider and throws the list.</summary>
    private sealed class Hands : Component
    {
        private int _left, _right;
        private Widget _stick = null!, _slider = null!, _list = null!;
        private SceneObject _knob = null!;
        private Sprite _clock = null!;
        private ProgressBar _bar = null!;
        private TextList _chat = null!;

        protected override void WhenStarted()
        {
            (_left, _right) = (Input.NewFingerId(), Input.NewFingerId());
            _stick = Object.Find("Fight/Stick")!.Get<Widget>()!;
            _knob = _stick.Object.Find("Knob")!;
            _slider = Object.Find("Values/Sensitivity")!.Get<Widget>()!;
            _list = Object.Find("Friends")!.Get<Widget>()!;
            _clock = Object.Find("Fight/Skill/Clock")!.Get<Sprite>()!;
            _bar = Object.Find("Values/Bar")!.Get<ProgressBar>()!;
            _chat = Object.Find("Fight/Chat")!.Get<TextList>()!;
            var events = UiEvents.Of(_stick.Object);
            events.Drag.Add((_, _) => _knob.Position = UiCamera.Current!.ScreenToWorld(UiCamera.CurrentTouch!.Position));
            events.Press.Add((_, down) => Say(down ? "[6EE28C]stick held[-]" : "[96A4BC]stick free[-]"));
            _slider.Get<Slider>()!.DragFinished.Add(() => Say("slider set"));
            InputFeed.FingerDown(_left, At(_stick, 0, 0));
        }

        private void Say(string text) => _chat.Add(text);

        protected override void EachFrame()
        {
            var time = Clock.RealTime + 3.5f;
            _clock.FillAmount = 1 - time / 4 % 1;
            _bar.Value = 0.5f + 0.5f * MathF.Sin(time);
            InputFeed.FingerMove(_left, At(_stick, MathF.Cos(time * 3) * 42, MathF.Sin(time * 3) * 42));

            var part = time % 4;
            var before = part - Clock.RealFrameTime;
            if (before < 0)
                InputFeed.FingerDown(_right, At(_slider, -80, 0));
            else if (part < 1.5f)
                InputFeed.FingerMove(_right, At(_slider, -80 + part * 120, 0));
            else if (before < 1.5f)
                InputFeed.FingerUp(_right);
            else if (part >= 2 && before < 2)
                InputFeed.FingerDown(_right, At(_list, 0, -200));
            else if (part is > 2 and < 2.3f)
                InputFeed.FingerMove(_right, At(_list, 0, -200 + (part - 2) * 900));
            else if (part >= 2.3f && before < 2.3f)
                InputFeed.FingerUp(_right);
        }

        private static Vector2 At(Widget widget, float x, float y) => UiCamera.For(widget.Object.Layer)!.WorldToScreen(widget.Object.ToWorld(new(x, y, 0)));
    }
}
