namespace Vyr.Tests;

public class ToolWindowTests
{
    private sealed class Counter : ToolWindow
    {
        public string Typed = "a";
        public int Count;
        public bool IsWide, Breaks;

        protected override void Draw()
        {
            Window(new(100, 100, 300, 200), "Counter");
            if (Button(new(10, 40, 100, 40), $"Count {Count}"))
                Count++;
            Typed = Field(new(10, 100, 100, 30), Typed);
            if (IsWide)
                Label(new(10, 140, 100, 30), "wide");
            if (Breaks)
                throw new InvalidOperationException("broken");
        }
    }

    private static void Tap(float x, float y)
    {
        var place = new Vector2(x, Screen.Height - y);
        InputFeed.FingerDown(1, place);
        World.Run(1);
        InputFeed.FingerUp(1);
        World.Run(3);
    }

    private static string[] Texts() => [.. Scene.All<Label>().Where(label => label.Text != "").Select(label => label.Text).Order()];

    [Fact]
    [Logs("broken")]
    public void AWindowAnswersWhileItIsDrawn()
    {
        using var world = new World();
        using var log = new LoggedLines();
        Screen.Width = 1334;
        Screen.Height = 750;
        var counter = new SceneObject("tool").Add<Counter>();
        World.Run(2);
        Assert.Equal(["Count 0", "Counter", "a"], Texts());

        Tap(150, 160);
        Assert.Equal(1, counter.Count);
        Tap(150, 215);
        InputFeed.Type("b");
        World.Run(2);
        Assert.Equal("ab", counter.Typed);
        counter.Typed = "c";
        counter.IsWide = true;
        World.Run(2);
        Assert.Equal(["Count 1", "Counter", "c", "wide"], Texts());

        counter.IsWide = false;
        counter.Breaks = true;
        World.Run(2);
        Assert.Equal(["Count 1", "Counter", "c"], Texts());
        SceneObject.Destroy(counter);
        World.Run(2);
        Assert.Empty(Texts());
    }

    [Fact]
    public void TheConsoleSplitsAtEverySpaceAndShowsWhatWasAnswered()
    {
        DeveloperConsole.Register("test", words => string.Join('|', words));
        DeveloperConsole.Register("clear", _ => DeveloperConsole.LogText = "");
        DeveloperConsole.Submit("clear");
        DeveloperConsole.Submit("test a  b");
        DeveloperConsole.Submit("Test");
        Assert.Equal("\n> test a  b\na||b\n> Test\nCommand Test not found", DeveloperConsole.LogText);
    }
}
