namespace Engine.Tests;

public class InputFieldTests : UiWorld
{
    private readonly InputField _field;
    private readonly Label label;
    private readonly List<string> submitted = [];

    public InputFieldTests()
    {
        var ground = Area("Field", 0, 0, 200, 40);
        label = new SceneObject("Label", ground.Object).Add<Label>();
        label.Size = new(180, 30);
        label.Text = "Your name";
        _field = ground.Object.Add<InputField>();
        _field.Submitted.Add(submitted.Add);
    }

    private static void Type(string text, params Key[] keys)
    {
        InputFeed.Type(text);
        foreach (var key in keys)
            InputFeed.Press(key);
        Frames();
        foreach (var key in keys)
            InputFeed.Release(key);
        Frames();
    }

    [Fact]
    public void TypedTextGoesInAtTheCaret()
    {
        Type("lost");
        Assert.Equal(("", "Your name"), (_field.Value, label.Text));
        Tap(0, 0);
        Assert.True(_field.IsSelected);
        Type("Nva", Key.Left, Key.Left);
        _field.CaretPosition = 1;
        Type("o");
        Type("", Key.End);
        Type("ก่", Key.Enter); // text and the key that ends it in one frame
        Assert.Equal(("Novaก่", "Novaก่"), (_field.Value, label.Text));
        Assert.Equal(["Novaก่"], submitted);
        Type("", Key.Backspace);
        Assert.Equal("Nova", _field.Value);
        Type("", Key.Escape);
        Type("x");
        Assert.Equal("Nova", _field.Value);
    }

    [Fact]
    public void AFieldThatSelectsAllIsTypedOverUntilItsSecondClick()
    {
        _field.SelectsAllOnFocus = true;
        _field.Value = "old";
        Tap(0, 0);
        Type("new");
        Assert.Equal("new", _field.Value);
        Frames(60); // or it would be a double-click
        Tap(90, 0);
        Type("er");
        Assert.Equal("newer", _field.Value);
    }

    [Fact]
    public void OnlyAFieldThatShowsIsTypedInto()
    {
        _field.IsSelected = true;
        _field.Object.SetActive(false);
        Assert.Null(InputField.Selected);
        _field.Object.SetActive(true);
        Assert.Same(_field, InputField.Selected);
        SceneObject.DestroyNow(_field.Object);
        Assert.Null(InputField.Selected);
    }

    [Fact]
    public void ACompositionShowsBeforeItCounts()
    {
        _field.IsSelected = true;
        Frames();
        Type("新");
        InputFeed.Compose("shou");
        Type("", Key.Enter); // commits the IME's text
        Assert.Equal(("新", "新shou"), (_field.Value, label.Text));
        Assert.Empty(submitted);
        InputFeed.Compose("");
        Type("手");
        Assert.Equal(("新手", "新手"), (_field.Value, label.Text));
    }

    [Fact]
    public void APasswordIsHiddenWhileItIsComposed()
    {
        _field.IsPassword = true;
        _field.IsSelected = true;
        Frames();
        Type("新");
        InputFeed.Compose("shou");
        Frames();
        Assert.Equal("*****", label.Text);
    }

    [Fact]
    public void LimitsRulesAndTheClipboardHold()
    {
        _field.CharacterLimit = 5;
        _field.IsSelected = true;
        Frames();
        Type("ab\tcdefg");
        Assert.Equal("abcde", _field.Value);
        Type("", Key.LeftControl, Key.A);
        InputFeed.Press(Key.LeftControl);
        Type("", Key.X);
        Assert.Equal(("", "abcde"), (_field.Value, Input.Clipboard));
        Type("", Key.V);
        Type("", Key.V);
        Assert.Equal("abcde", _field.Value);
        InputFeed.Release(Key.LeftControl);

        _field.Rule = TextRule.Alphanumeric;
        _field.Value = "";
        Type("a\U0001F600b");
        Assert.Equal("ab", _field.Value);
        _field.Rule = TextRule.Name;
        _field.CharacterLimit = 0;
        _field.Value = "anna  o'NEIL 7";
        Assert.Equal("Anna O'Neil ", _field.Value);
        _field.Rule = TextRule.None;
        _field.IsPassword = true;
        _field.Value = "secret";
        Assert.Equal("******", label.Text);
    }

    [Fact]
    public void ShortCutsFollowTheLettersOfTheLayout()
    {
        InputFeed.Layout(Input.Layout.Replace('A', '?').Replace('Q', 'A').Replace('?', 'Q'));
        _field.IsSelected = true;
        Frames();
        Type("gone");
        InputFeed.Press(Key.LeftControl);
        Type("", Key.Q);
        InputFeed.Release(Key.LeftControl);
        Assert.Equal("gone", _field.Selection);
    }

    [Theory]
    [InlineData(Key.Backspace, "one  three")]
    [InlineData(Key.Delete, "one two ")]
    public void WithControlAWholeWordIsDeleted(Key key, string left)
    {
        _field.IsSelected = true;
        Frames();
        Type("one two three");
        _field.CaretPosition = key == Key.Backspace ? "one two".Length : "one two ".Length;
        InputFeed.Press(Key.LeftControl);
        Type("", key);
        InputFeed.Release(Key.LeftControl);
        Assert.Equal(left, _field.Value);
    }

    [Theory]
    [InlineData(false, false, "a\n")]
    [InlineData(false, true, "a")]
    [InlineData(true, false, "a")]
    [InlineData(true, true, "a\n")]
    public void EnterBeginsALineOrEndsTheText(bool submits, bool withControl, string text)
    {
        _field.IsMultiLine = true;
        _field.EnterSubmits = submits;
        _field.IsSelected = true;
        Frames();
        Type("a");
        if (withControl)
            InputFeed.Press(Key.LeftControl);
        Type("", Key.Enter);
        InputFeed.Release(Key.LeftControl);
        Assert.Equal((text, text == "a" ? 1 : 0), (_field.Value, submitted.Count));
    }

    [Fact]
    public void ALongTextScrollsWithItsCaret()
    {
        _field.IsSelected = true;
        Frames();
        Type("a long text that never fits into its narrow field");
        Assert.EndsWith("narrow field", label.Text);
        Assert.True(label.PrintedSize.X <= label.Width);
        Type("", Key.Home);
        Assert.StartsWith("a long", label.Text);
    }
}
