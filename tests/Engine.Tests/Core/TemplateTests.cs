namespace Engine.Tests;

public class TemplateTests : World
{
    public enum Mood { Calm, Angry }

    [Authored]
    public sealed class Drop
    {
        public string Item = "";
        public int Count;
    }

    public sealed class Gadget : Component
    {
        public int number;
        public float Speed;
        public string Text = "";
        public Mood Mood;
        public Vector3 Offset;
        public Color Tint;
        public Curve Curve = Curve.Constant(0);
        public List<int> Numbers = [];
        public SceneObject? Target;
        public Gadget[] Friends = [];
        public AudioClip?[] Sounds = [];
        public Drop[] Drops = [];
        public string SeenWhenCreated = "";

        protected internal override void WhenCreated() => SeenWhenCreated = $"{Text} {Friends.Length} {Object.Find("Arm/Hand") != null}";
    }

    private const string Text = """
        # A robot.
        object Robot
          tag Machine
          position 1 2 3
          rotation 0 90 0
          Gadget
            number 7
            speed 1.5              # either case
            text "two\nlines, # and a comma"
            mood angry
            offset 1 0 0
            tint FFB826
            curve 0 0, 1 10
            numbers [1, 2, 3]
            target Arm/Hand
            friends Arm/Hand, Robot
            drops
              - 
                item coin
                count 3
              -
                item gem
          object Arm
            object Hand
              active no
              Gadget
        """;

    [Fact]
    public void ATemplateSetsEveryKindOfFieldBeforeAnyHookRuns()
    {
        var robot = new Template("robot", Text).Instantiate();
        Assert.Empty(Log);
        var gadget = robot.Get<Gadget>()!;
        var hand = robot.Find("Arm/Hand")!;
        Assert.Equal("Robot(Clone)", robot.Name);
        Assert.Equal(new Vector3(1, 2, 3), robot.Position);
        Assert.True(Vector3.Distance(Vector3.UnitX, robot.Forward) < 1e-5);
        Assert.Equal(7, gadget.number);
        Assert.Equal(1.5f, gadget.Speed);
        Assert.Equal("two\nlines, # and a comma", gadget.Text);
        Assert.Equal(Mood.Angry, gadget.Mood);
        Assert.Equal(Color.Hex("FFB826"), gadget.Tint);
        Assert.Equal(5, gadget.Curve.Evaluate(0.5f), 3);
        Assert.Equal([1, 2, 3], gadget.Numbers);
        Assert.Same(hand, gadget.Target);
        Assert.Equal([hand.Get<Gadget>()!, gadget], gadget.Friends);
        Assert.Equal(["coin 3", "gem 0"], gadget.Drops.Select(drop => $"{drop.Item} {drop.Count}"));
        Assert.Equal("two\nlines, # and a comma 2 True", gadget.SeenWhenCreated);
        Assert.False(hand.ActiveInTree);
        Assert.Equal("", hand.Get<Gadget>()!.SeenWhenCreated);
    }

    [Fact]
    public void ACopyPointsIntoItselfAndSharesNothingThatChanges()
    {
        var robot = new Template("robot", Text).Instantiate();
        var copy = robot.Clone();
        var first = robot.Get<Gadget>()!;
        var second = copy.Get<Gadget>()!;
        Assert.Same(copy.Find("Arm/Hand"), second.Target);
        Assert.Same(second, second.Friends[1]);
        Assert.NotSame(first.Numbers, second.Numbers);
        Assert.Equal(first.Numbers, second.Numbers);
        Assert.NotSame(first.Drops[0], second.Drops[0]);
        Assert.Equal("gem", second.Drops[1].Item);
        Assert.False(copy.Find("Arm/Hand")!.ActiveSelf);
    }

    [Fact]
    public void AUsedTemplateCanBeOpenedUpAndAddedTo()
    {
        Assets.Add("Parts/Button", new Template("Parts/Button", """
            object Button
              Gadget
                text plain
                number 1
              object Label
                Gadget
            """));
        var page = new Template("page", """
            object Page
              use Parts/Button
                name Ok
                Gadget
                  text changed
                object Label
                  Gadget
                    number 5
                  object Badge
              object Label
            """).Instantiate();
        Assert.Empty(Log);
        Assert.Equal(["Ok", "Label"], page.Children.Select(child => child.Name));
        var ok = page.Find("Ok")!;
        Assert.Equal((1, "changed"), (ok.Components.Count, ok.Get<Gadget>()!.Text));
        Assert.Equal(1, ok.Get<Gadget>()!.number);
        Assert.Equal(5, ok.Find("Label")!.Get<Gadget>()!.number);
        Assert.NotNull(ok.Find("Label/Badge"));
    }

    [Theory]
    [InlineData("object A\n  Gadget\n    speed fast", "line 3")]
    [InlineData("object A\n  Gadget\n    colour red", "Gadget has no 'colour'")]
    [InlineData("object A\n  Gizmo", "there is no component 'Gizmo'")]
    [InlineData("object A\n  Gadget\n    target B/C", "no SceneObject at 'B/C'")]
    [InlineData("object A\n  layer Attic", "there is no layer 'Attic'")]
    [Logs("bad, line")]
    public void ABadLineIsNamedAndCostsNothingElse(string text, string message)
    {
        Assert.NotNull(new Template("bad", text).Instantiate());
        Assert.Contains(message, Assert.Single(Errors));
    }

    [Theory]
    [InlineData("  Gadget\n    speed fast", "'fast'")]
    [InlineData("  Gadget\n    speed 0,5", "'0,5'")]
    [InlineData("  Gadget\n    colour red", "Gadget has no 'colour'")]
    [InlineData("  Gadget\n    drops\n      -\n        itme coin", "Drop has no 'itme'", 5)]
    [InlineData("  Gizmo", "there is no component 'Gizmo'", 2)]
    [InlineData("  layer Attic", "there is no layer 'Attic'", 2)]
    [InlineData("  use Parts/Buton\n    name Ok", "there is no 'Parts/Buton'", 2)]
    [InlineData("  Gadget\n    sounds Beep, Parts/Buton", "there is no 'Parts/Buton'")]
    public void ToolsFindABadLineInTheTextAlone(string lines, string message, int line = 3)
    {
        var fault = Assert.Single(new Template("bad", "object A\n" + lines).FindFaults(path => path == "Parts/Buton"));
        Assert.Equal(line, fault.Line);
        Assert.Contains(message, fault.Fault);
    }

    [Fact]
    public void ToolsFindNothingWrongWithEveryKindOfField() => Assert.Empty(new Template("robot", Text).FindFaults());

    [Theory]
    [InlineData("Empty", "bad, line 2: 'Empty' holds no object")]
    [InlineData("Nowhere", "There is no Template 'Nowhere'")]
    [InlineData("Circle", "Circle, line 2: 'Circle' uses itself")]
    [Logs("bad, line", "There is no Template 'Nowhere'", "Circle, line 2: 'Circle' uses itself")]
    public void AUsedTemplateThatGivesNothingIsNamed(string used, string message)
    {
        Assets.Add("Empty", new Template("Empty", "# nothing yet"));
        Assets.Add("Circle", new Template("Circle", "object C\n  use Circle"));
        Assert.NotNull(new Template("bad", $"object A\n  use {used}").Instantiate());
        Assert.Contains(message, Assert.Single(Errors));
    }

    [Fact]
    [Logs("Inner, line 2: there is no component 'Gizmo'", "Outer, line 3: no Gadget at 'Nobody'")]
    public void ABadLineIsNamedOnceByTheFileThatItStandsIn()
    {
        Assets.Add("Inner", new Template("Inner", "object B\n  Gizmo"));
        var outer = new Template("Outer", "object A\n  Gadget\n    friends [Nobody]\n  use Inner");
        outer.Instantiate();
        outer.Instantiate();
        Assert.Equal(2, Errors.Count());
        Assert.Contains(Errors, line => line.Contains("Inner, line 2"));
        Assert.Contains(Errors, line => line.Contains("Outer, line 3"));
    }
}
