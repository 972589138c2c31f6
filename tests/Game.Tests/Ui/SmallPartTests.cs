namespace Vyr.Tests;

public sealed class SmallPartTests : IDisposable
{
    private readonly UiWorld world = new();

    public void Dispose() => world.Dispose();

    private static SymbolInput MakeInput()
    {
        Assets.Add("Emoji", new Font("Emoji", "atlas Atlas/Emoji\n|smile| smile\n"));
        var field = new SceneObject("Field", UiRoot.Create().Object);
        field.SetActive(false);
        field.Add<Widget>();
        new SceneObject("Label", field).Add<SymbolLabel>().emojiFont = Assets.Find<Font>("Emoji");
        var input = field.Add<SymbolInput>();
        field.SetActive(true);
        return input;
    }

    [Fact]
    public void PicturesAreTypedAndRemovedAsOneCharacter()
    {
        var input = MakeInput();
        input.CharacterLimit = 12;
        input.value = "hey ";
        input.Append("|smile|");
        input.Append("|smile|"); // half of it would be letters
        Assert.Equal("hey |smile|", input.value);
        Assert.Equal("hey |smile|", input.newLabel!.text);
        Assert.Equal(11, input.cursorPosition);
        input.cursorPosition = 0;
        input.isSelected = true;
        World.Run(2);
        InputFeed.Type("!");
        World.Run(1);
        InputFeed.Press(Key.Backspace);
        World.Run(1);
        InputFeed.Release(Key.Backspace);
        World.Run(1);
        InputFeed.Press(Key.Backspace);
        World.Run(1);
        Assert.Equal("hey ", input.value);
    }

    [Fact]
    public void PicturesStandInTheMiddleOfTheirPlace()
    {
        Assets.Add("Atlas/Emoji", new Atlas("Emoji", Texture.White, "smile 0 0 20 10"));
        var text = MakeInput().newLabel!;
        text.fontSize = 20;
        text.symbolSize = 10;
        text.labelText.FontSize = 20;
        text.text = "a b|smile| |smi";
        var pictures = new List<(float Left, float Width, float Height)>();
        text.labelText.Built.Add((_, geometry) =>
        {
            foreach (var corners in geometry.Vertices.ToArray().Chunk(4).Where(corners => corners[0].Sheet == 1))
                pictures.Add((corners[0].Position.X,
                    corners[3].Position.X - corners[0].Position.X, corners[1].Position.Y - corners[0].Position.Y));
        });
        World.Run(1);
        Assert.Equal((2, 3), (text.GetIndex(3), text.GetIndex(11)));
        Assert.Equal([(text.labelText.PositionOf(3).X + 10, 20, 10)], pictures);
    }

    [Fact]
    public void PasswordsAreNeverWrittenDown()
    {
        var input = MakeInput();
        input.SavedAs = "Secret";
        input.IsPassword = true;
        input.value = "secret1";
        input.Submit();
        Assert.False(Preferences.Has("Secret"));
    }

    [Theory]
    [InlineData("""{"key":"ScreenBroadcast","recordState":1}""", "UI_Main_Video_3", true)]
    [InlineData("""{"key":"ScreenBroadcast","recordState":"2"}""", "UI_Main_Video_1", false)]
    [InlineData("""{"key":"ScreenBroadcast","broadcastState":2}""", "UI_Main_Video_2", false)]
    [InlineData("""{"key":"ScreenBroadcast","broadcastState":9}""", "UI_Main_Video_1", false)]
    [InlineData("""{"key":"Other","recordState":1}""", "before", false)]
    [InlineData("no json", "before", false)]
    [InlineData("[1]", "before", false)]
    [InlineData(null, "before", false)]
    public void TheRecordingButtonShowsWhatThePhoneReports(string? report, string picture, bool counts)
    {
        var video = Asset.Instantiate("UIs/VideoUI/ui_Video", LoadPanel.instance!.Object)!.Get<VideoUI>()!;
        video.btnState.SpriteName = "before";
        video.suspensionBtn.Send("OnClick");
        video.ChangeVideoState("", report);
        Assert.Equal(picture, video.btnState.SpriteName);
        Assert.Equal(counts, video.timeObj.ActiveSelf);
        Assert.Equal(picture == "before", video.videoPanel.ActiveSelf);
        for (var i = 0; counts && i < 65 * 2; i++)
            Host.Frame(0.5);
        if (counts)
            Assert.StartsWith("01 : 0", video.timeLabel.Text);
    }

    [Fact]
    public void RowsOfSkinsStayWhereTheyAreLeftUntilToldOtherwise()
    {
        var rows = new SceneObject("Rows", UiRoot.Create().Object).Add<SkinUIScrollView>();
        rows.Panel.ClipSize = new(100, 100);
        rows.Effect = DragEffect.MomentumAndSpring;
        new SceneObject("Row", rows.Object).Add<Widget>().Size = new(100, 100);
        World.Run(1);
        rows.MoveBy(new(0, 60));
        Assert.True(rows.RestrictWithinBounds(false));
        World.Run(30);
        Assert.Equal(60, rows.Object.LocalPosition.Y, 0.5f);
        rows.RestrictWithinBounds(true);
        Assert.Equal(0, rows.Object.LocalPosition.Y, 0.5f);
    }
}
