namespace Engine.Tests;

public class ControlTests : UiWorld
{
    private static void Press(Key key)
    {
        InputFeed.Press(key);
        InputFeed.Release(key);
        Frames(2);
    }

    [Fact]
    public void AChoiceOpensAndClosesByTaps()
    {
        var list = Area("Choice", 0, 100, 200, 40).Object.Add<PopupList>();
        var label = new SceneObject("Label", list.Object).Add<Label>();
        var chosen = new List<string>();
        list.Changed.Add(chosen.Add);
        list.Items = ["one", "two", "three"];
        list.Value = "one";
        Assert.Equal("one", label.Text);
        Tap(0, 100);
        Assert.True(list.IsOpen);
        Tap(0, 76 - 44 * 1.5f); // the second row
        Assert.False(list.IsOpen);
        Assert.Equal("two", list.Value);
        Assert.Equal("two", label.Text);
        Tap(0, 100);
        Tap(500, 300); // anywhere else
        Assert.Equal((false, "two"), (list.IsOpen, list.Value));
        list.Object.Add<KeyNavigation>();
        UiCamera.Selected = list.Object;
        Press(Key.Down);
        Assert.Equal(["one", "two", "three"], chosen);
    }

    [Fact]
    public void TabGoesRoundThePageAndEnterPresses()
    {
        var clicks = "";
        foreach (var name in "abc")
        {
            var button = Area(name.ToString(), (name - 'b') * 200, 0, 100, 50).Object.Add<Button>();
            button.Clicked.Add(() => clicks += name);
            button.Object.Add<KeyNavigation>().StartsSelected = name == 'a';
        }
        Frames();
        Press(Key.Enter);
        Press(Key.Tab);
        Press(Key.Enter);
        Press(Key.Tab);
        Press(Key.Tab);
        Press(Key.Enter);
        InputFeed.Press(Key.Enter);
        Frames();
        InputFeed.Repeat(Key.Enter); // auto-repeat of the held key
        Frames();
        Assert.Equal("abaa", clicks);
    }

    [Fact]
    public void OfAGroupOneIsOn()
    {
        var toggles = Enumerable.Range(0, 3).Select(i => Area($"{i}", i * 150 - 150, 0, 100, 50).Object.Add<Toggle>()).ToArray();
        foreach (var toggle in toggles)
            toggle.Group = 4;
        toggles[0].Value = true;
        Tap(0, 0);
        Tap(0, 0);
        Assert.False(toggles[0].Value);
        Assert.True(toggles[1].Value);
        Assert.False(toggles[2].Value);
        Assert.Same(toggles[1], Toggle.Chosen(4));
        toggles[1].MayBeNone = true;
        Tap(0, 0);
        Assert.Null(Toggle.Chosen(4));
    }

    [Fact]
    public void ABarAndItsListMoveEachOther()
    {
        var view = new SceneObject("view", Root.Object).Add<ScrollView>();
        view.Panel.ClipSize = new(200, 200);
        for (var i = 0; i < 8; i++)
            Area($"row{i}", 0, 50 - i * 100, 200, 100, view.Object).Object.Add<CenterOnClick>();
        var bar = Area("bar", 200, 0, 20, 200).Object.Add<ScrollBar>();
        var grip = new SceneObject("grip", bar.Object).Add<Sprite>();
        bar.Grip = grip.Object;
        view.VerticalBar = bar;
        Frames(2);
        Assert.Equal(0.25f, bar.Shown);
        Assert.Equal(0f, bar.Value);
        Assert.Equal(50, grip.Height);
        Assert.Equal(75, (int)grip.Object.LocalPosition.Y);
        Tap(200, -90);
        Assert.Equal((1f, 600f), (bar.Value, view.Object.LocalPosition.Y));
        view.ResetPosition();
        Assert.Equal(0, bar.Value);
        Tap(0, -50); // the second row comes to the middle
        Frames(60);
        Assert.Equal(50, view.Object.LocalPosition.Y, 0);
        Assert.Equal(50 / 600f, bar.Value, 2);
    }

    [Fact]
    public void AGroupOfTweensPlaysTogether()
    {
        var o = Area("page", 0, 0, 10, 10).Object;
        var alpha = o.Add<TweenAlpha>();
        alpha.From = 0;
        alpha.To = 1;
        alpha.Duration = 0.1f;
        alpha.Group = 2;
        alpha.Enabled = false;
        var move = o.Add<TweenPosition>();
        move.To = new(100, 0, 0);
        move.Duration = 0.2f;
        move.Group = 2;
        move.Enabled = false;
        var play = o.Add<PlayTween>();
        play.Group = 2;
        var done = 0;
        play.Finished.Add(() => done++);
        play.Play();
        Frames(7);
        Assert.Equal(1f, o.Get<Widget>()!.Alpha);
        Assert.Equal(0, done);
        Assert.True(play.IsPlaying);
        Frames(5);
        Assert.Equal((new Vector3(100, 0, 0), 1), (o.LocalPosition, done));
        play.Play(forward: false);
        Frames(12);
        Assert.Equal(Vector3.Zero, o.LocalPosition);
        Assert.Equal(0f, o.Get<Widget>()!.Alpha);
        Assert.Equal(2, done);

        // Reversed midway: the last tween to finish still raises the signal.
        play.Play();
        Frames(3);
        play.Play(forward: false);
        Frames(2);
        play.Play();
        Frames(7);
        Assert.Equal((true, 2), (play.IsPlaying, done));
        Frames(10);
        Assert.Equal((false, 3), (play.IsPlaying, done));
    }

    [Fact]
    public void LettersAppearOneAfterTheOtherAndChatsKeepTheirEnd()
    {
        var label = new SceneObject("Label", Root.Object).Add<Label>();
        label.Text = "[FF0000]Hello.[-] World";
        var typewriter = label.Object.Add<Typewriter>();
        typewriter.LettersPerSecond = 50;
        Frames(4);
        Assert.InRange(label.Geometry.Vertices.Length / 4, 2, 5);
        Frames(30);
        Assert.Equal((false, 11), (typewriter.IsTyping, label.Geometry.Vertices.Length / 4));

        var chat = new SceneObject("Chat", Root.Object).Add<Label>();
        chat.FontSize = 20;
        chat.Size = new(300, 80);
        var list = chat.Object.Add<TextList>();
        foreach (var i in Enumerable.Range(1, 9))
            list.Add($"line {i}");
        Assert.Equal("line 7\nline 8\nline 9", chat.Text);
        list.Clear();
        Assert.Equal("", chat.Text);
    }

    [Fact]
    public void AModelTurnsWithTheFinger()
    {
        var model = new SceneObject("model", Root.Object);
        var spin = Area("ground", 0, 0, 300, 300).Object.Add<SpinByDrag>();
        spin.Target = model;
        spin.Speed = 1;
        InputFeed.FingerDown(1, Pixel(0, 0));
        InputFeed.FingerMove(1, Pixel(-90, 0));
        Frames(2);
        Assert.Equal(90, model.LocalEuler.Y, 1);
    }
}
