using static Vyr.Ui.gLisk;

namespace Showcase.Scenes;

public sealed class Motions : IShowcaseScene
{
    private const int Columns = 7, Width = 184, Height = 142;

    private static readonly Vector3[] Round = [new(-55, -30, 0), new(-20, 25, 0), new(20, -25, 0), new(55, 30, 0)];

    private static readonly (string Name, Action<SceneObject> Play)[] Recipes =
    [
        ("PopupFrame", ob => GliskUtils.PopupFrame(ob, ob, nameof(Actor.Fade), null, null, null)),
        ("PopupFrameEnd", ob => GliskUtils.PopupFrameEnd(ob, ob, nameof(Actor.Fade), null, null, null)),
        ("PopupSmallFrame", ob => GliskUtils.PopupSmallFrame(ob, ob, nameof(Actor.Fade), null, null, null)),
        ("PullDownFrame", ob =>
        {
            ob.LocalPosition += new Vector3(0, Screen.Height, 0);
            GliskUtils.PullDownFrame(ob, ob, nameof(Actor.Fade), null, null, null);
        }),
        ("PullDownFrameEnd", ob => GliskUtils.PullDownFrameEnd(ob, ob, nameof(Actor.Fade), null, null, null)),
        ("PullLeftFrame", ob =>
        {
            ob.LocalPosition = new(Screen.Width, 0, 0);
            GliskUtils.PullLeftFrame(ob, ob, Vector3.Zero, nameof(Actor.Fade), null, null, null);
        }),
        ("PullLeftFrameEnd", ob => GliskUtils.PullLeftFrameEnd(ob, ob, Vector3.Zero, nameof(Actor.Fade), null, null, null)),

        ("Extend", ob =>
        {
            ob.LocalScale = new(0.3f);
            GliskUtils.Extend(ob, EaseType.easeOutElastic, 1);
        }),
        ("HorizontalExtend", ob =>
        {
            ob.LocalScale = new(0.05f, 1, 1);
            GliskUtils.HorizontalExtend(ob, EaseType.easeOutBounce, 0.8f);
        }),
        ("VerticalExtend", ob =>
        {
            ob.LocalScale = new(1, 0.05f, 1);
            GliskUtils.VerticalExtend(ob, EaseType.easeOutBounce, 0.8f);
        }),
        ("Shrink", ob => GliskUtils.Shrink(ob, EaseType.easeInBack, 0.8f, 0.3f)),
        ("ScalePingPong", ob => GliskUtils.ScalePingPong(ob, new(1.3f), EaseType.easeInOutSine, 0.4f)),
        ("PunchScale", ob => PunchScale(ob, new(0.5f, 0.5f, 0), 1)),
        ("PunchRotation", ob => PunchRotation(ob, new(0, 0, 40), 1)),

        ("MoveTo", ob =>
        {
            ob.LocalPosition = new(-50, 0, 0);
            GliskUtils.MoveTo(ob, new(50, 0, 0), EaseType.easeOutBack, 0.8f);
        }),
        ("MoveTo a path", ob =>
        {
            ob.LocalPosition = Round[0];
            GliskUtils.MoveTo(ob, Round, true, EaseType.easeInOutSine, 1.5f);
        }),
        ("MoveToPingPong", ob =>
        {
            ob.LocalPosition = new(-50, 0, 0);
            GliskUtils.MoveToPingPong(ob, new(50, 0, 0), EaseType.easeInOutQuad, 0.5f);
        }),
        ("MoveToSpeedLoop", ob => GliskUtils.MoveToSpeedLoop(ob, [.. Round, Round[0]], true, EaseType.linear, 500)),
        ("ShakePositionLoop", ob => GliskUtils.ShakePositionLoop(ob, 0.02f, 0.02f, 0, 0.5f)),
        ("ShakeRotation", ob => GliskUtils.ShakeRotation(ob, 15, 0.4f, 0.3f)),
        ("Rotate", ob => GliskUtils.Rotate(ob, 0.25f, EaseType.easeOutBack, 0.8f)),

        ("RotateLoop", ob => GliskUtils.RotateLoop(ob, 1, 1)),
        ("RotateTo", ob => GliskUtils.RotateTo(ob, new(0, 0, 135), 1)),
        ("Turn", ob => GliskUtils.Turn(ob, 1, 1.5f, EaseType.easeInOutCubic)),
        ("ValueTo", ob => GliskUtils.ValueTo(ob, 200, 50, 1.5f, nameof(Actor.Write))),
        ("ValueToPingPong", ob => GliskUtils.ValueToPingPong(ob, 0, 100, EaseType.easeInOutSine, 0.6f, nameof(Actor.Write))),
        ("ValueToColor", ob => GliskUtils.ValueToColor(ob, UiTheme.Ours, UiTheme.Theirs, 1.5f, nameof(Actor.Dye))),
        ("FadeTo", ob => FadeTo(ob, 0, 1.5f)),
    ];

    public string About => "The ready-made tweens of screens and scripts, side by side";

    public void Open()
    {
        var root = UiRoot.Create();
        var camera = root.Object.GetInChildren<Camera>()!;
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Hex("1B2740");
        for (var i = 0; i < Recipes.Length; i++)
        {
            var (column, row) = (i % Columns, i / Columns);
            var cell = new SceneObject(Recipes[i].Name, root.Object)
            {
                LocalPosition = new((column - 3) * (Width + 5), 276 - row * (Height + 42), 0),
            };
            Cell(cell, Recipes[i].Play);
        }
    }

    private static void Cell(SceneObject cell, Action<SceneObject> play)
    {
        // What leaves the cell is cut off, as by the edges of a screen.
        var panel = cell.Add<Panel>();
        panel.Depth = 1;
        panel.Clips = true;
        panel.ClipSize = new(Width, Height + 30);
        panel.ClipCenter = new(0, -15);
        var ground = new SceneObject("Ground", cell).Add<Sprite>();
        ground.SpriteName = "PanelSmall";
        ground.Type = SpriteType.Sliced;
        ground.Size = new(Width, Height);
        var name = new SceneObject("Name", cell) { LocalPosition = new(0, -Height / 2 - 14, 0) }.Add<Label>();
        name.Text = cell.Name;
        name.FontSize = 15;
        name.Overflow = TextOverflow.Shrink;
        name.Width = Width;
        name.Color = UiTheme.Text;

        var actor = new SceneObject("Actor", cell).Add<Actor>();
        actor.Play = play;
    }

    /// <summary>A small window that does the same again and again.</summary>
    private sealed class Actor : Component
    {
        private const float Interval = 2;

        private Sprite window = null!;
        private Label text = null!;
        private float next;

        public Action<SceneObject> Play = null!;

        public void Fade(float alpha) => window.Alpha = alpha;
        public void Write(float value) => text.Text = $"{value:0}";
        public void Dye(Color color)
        {
            window.SpriteName = "White";
            window.Color = color;
        }

        protected override void WhenStarted()
        {
            window = Object.Add<Sprite>();
            window.Type = SpriteType.Sliced;
            window.Size = new(70, 44);
            window.Depth = 2;
            text = new SceneObject("Text", Object).Add<Label>();
            text.FontSize = 18;
            text.Bold = true;
            text.Depth = 3;
        }

        protected override void EachFrame()
        {
            if (Clock.GameTime < next)
                return;
            next = Clock.GameTime + Interval;
            Stop(Object, includechildren: true);
            Object.SetLocalPose(Vector3.Zero, Quaternion.Identity, Vector3.One);
            window.SpriteName = "ButtonBlue";
            window.Alpha = 1;
            window.Color = Color.White;
            text.Text = "Vyr";
            text.Color = UiTheme.DarkText;
            Play(Object);
        }
    }
}
