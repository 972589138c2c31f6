/*
 * Puts the developer tools over the street world and gives them something to report: a beam that
 * moves along four points. The reporter and the speed window sit on the beam's own object, because
 * they get its mover from there. The speed can be changed from the window and from a console
 * command, and both write to the same field.
 */
namespace Showcase.Scenes;

/// <summary>Texts for developers over a world: rate, time scale, prints of a frame, logs, and marks on things.</summary>
public sealed class DeveloperOverlay : IShowcaseScene
{
    public string About => "frame rate, prints and fading logs; - and = change the time scale, ` opens the console";

    public void Open()
    {
        Backdrop.Street();
        // Switched on before the tools below are created.
        DeveloperTools.AreOn = true;
        var overlay = new SceneObject("Overlay").Add<DevHelper>();
        overlay.showScreenDebugText = true;
        overlay.logStyle.alignment = Pivot.BottomLeft;
        overlay.logStyle.color = Color.Hex("FFE08A");

        var mover = new SceneObject("Beam").Add<BezierMover>();
        mover.speed = 3;
        // Four empty objects serve as the points of the path; the mover takes objects, not plain
        // positions.
        mover.tangentLengths = 1;
        mover.points = [.. new Vector3[] { new(-5, 1, 12), new(-5, 1, 22), new(5, 1, 22), new(5, 1, 12) }
            .Select(place => new SceneObject("Point") { Position = place })];
        mover.Object.Add<Reporter>();
        mover.Object.Add<SpeedWindow>();
        mover.Object.Add<ConsoleWindow>();
        var rate = new SceneObject("Frame rate", UiRoot.Create("Readings", SceneLayer.UI, cameraDepth: 10).Object)
        {
            Layer = SceneLayer.UI,
        };
        rate.LocalPosition = new(0, 340, 0);
        rate.Add<Label>().Overflow = TextOverflow.Free;
        rate.Add<UpdatePingValue>();
        // The holes are filled from left to right, so the first reads the old speed before the
        // second assigns the new one: "speed 5" at the start answers "was 3, is 5".
        DeveloperConsole.Register("speed", words => $"was {mover.speed}, is {mover.speed = float.Parse(words[0])}");
    }

    private sealed class SpeedWindow : ToolWindow
    {
        /// <summary>
        /// Holds what is being typed between draws; it starts as the mover's first speed and
        /// reaches the mover only through the Set button.
        /// </summary>
        private string speed = "3";

        protected override void Draw()
        {
            Window(new(Screen.Width - 300, 20, 280, 120), "Beam");
            Label(new(12, 40, 80, 30), "Speed:");
            speed = Field(new(80, 40, 80, 30), speed);
            if (Button(new(170, 40, 98, 30), "Set"))
                Get<BezierMover>()!.speed = float.Parse(speed);
            // Removes just this component, so the beam and its other tools go on.
            if (Button(new(12, 78, 100, 30), "Close"))
                SceneObject.Destroy(this);
        }
    }

    private sealed class Reporter : Component
    {
        /// <summary>
        /// Logs stay for a while and fade, so they come on a timer; the prints below last one frame
        /// and are renewed in each.
        /// </summary>
        protected override void WhenCreated() => CallEvery(0, 0.4f, () => exDebugHelper.ScreenLog($"second {Clock.GameTime:F1}"));

        protected override void EachFrame()
        {
            exDebugHelper.ScreenPrint($"beam on stretch {Get<BezierMover>()!.pt}");
            // The beam's place is projected anew each frame, so the word keeps to it on the
            // screen.
            var place = Camera.Main!.WorldToScreen(Object.Position);
            exDebugHelper.ScreenPrint(new(place.X, place.Y), "beam");
        }
    }
}
