namespace Engine.Tests;

public class InputFieldTests : UiWorld
{
    private readonly InputField _field;
    private readonly Label _label;
    private readonly List<string> _submitted = [];

    public InputFieldTests()
    {
        var ground = Area("Field", 0, 0, 200, 40);
        _label = new SceneObject("Label", ground.Object).Add<Label>();
        (_label.Size, _label.Text) = (new(180, 30), "Your name");
        _field = ground.Object.Add<InputField>();
        _field.Submitted.Add(_submitted.Add);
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
        Assert.Equal(("", "Your name"), (_field.Value, _label.Text));
        Tap(0, 0);
        Assert.True(_field.IsSelected);
        Type("Nva", Key.Left, Key.Left);
        _field.CaretPosition = 1;
        Type("o");
        Type("", Key.End);
        Type("ก่", Key.Enter); // text and the key that ends it in one frame
        Assert.Equal(("Novaก่", "Novaก่"), (_field.Value, _label.Text));
        Assert.Equal(["Novaก่"], _submitted);
        Type("", Key.Backspace);
        Assert.Equal("Nova", _field.Value);
        Type("", Key.Escape);
        Type("x");
        Assert.Equal("Nova", _field.Value);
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
        Type("", Key.Enter); // the input method's own key
        Assert.Equal(("新", "新shou"), (_field.Value, _label.Text));
        Assert.Empty(_submitted);
        InputFeed.Compose("");
        Type("手");
        Assert.Equal(("新手", "新手"), (_field.Value, _label.Text));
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

        (_field.Rule, _field.Value) = (TextRule.Alphanumeric, "");
        Type("a\U0001F600b");
        Assert.Equal("ab", _field.Value);
        (_field.Rule, _field.CharacterLimit) = (TextRule.Name, 0);
        _field.Value = "anna  o'NEIL 7";
        Assert.Equal("Anna O'Neil ", _field.Value);
        (_field.Rule, _field.IsPassword) = (TextRule.None, true);
        _field.Value = "secret";
        Assert.Equal("******", _label.Text);
    }

    [Theory]
    [InlineData(false, false, "a\n")]
    [InlineData(false, true, "a")]
    [InlineData(true, false, "a")]
    [InlineData(true, true, "a\n")]
    public void EnterBeginsALineOrEndsTheText(bool submits, bool withControl, string text)
    {
        (_field.IsMultiLine, _field.EnterSubmits, _field.IsSelected) = (true, submits, true);
        Frames();
        Type("a");
        if (withControl)
            InputFeed.Press(Key.LeftControl);
        Type("", Key.Enter);
        InputFeed.Release(Key.LeftControl);
        Assert.Equal((text, text == "a" ? 1 : 0), (_field.Value, _submitted.Count));
    }

    [Fact]
    public void ALongTextScrollsWithItsCaret()
    {
        _field.IsSelected = true;
        Frames();
        Type("a long text that never fits into its narrow field");
        Assert.EndsWith("narrow field", _label.Text);
        Assert.True(_label.PrintedSize.X <= _label.Width);
        Type("", Key.Home);
        Assert.StartsWith("a long", _label.Text);
    }
}
