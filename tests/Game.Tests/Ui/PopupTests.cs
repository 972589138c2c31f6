namespace Vyr.Tests;

public sealed class PopupTests : IDisposable
{
    private readonly UiWorld world = new();
    private readonly List<string> answers = [];

    public void Dispose() => world.Dispose();

    private static SceneObject? Question => PopupPanelUI.instance.OrNull()?.Object;
    private static SceneObject? Message => PopupMessageUI.instance.OrNull()?.Object;
    private static string? Asked => UiWorld.Text(Question, "Panel/Content");
    private static string? Told => UiWorld.Text(Message, "Panel/Content");

    private Action Say(string answer) => () => answers.Add(answer);

    private static void Answer(SceneObject? window, string button)
    {
        UiWorld.Press(window, "Panel/" + button);
        UiWorld.Run(0.4);
    }

    [Fact]
    public void WindowsOfOneKindTakeTurnsAndDifferentOnesShowTogether()
    {
        PopupM.ShowMessageDialog("one");
        PopupM.ShowMessageDialog("two");
        PopupM.ShowBoolDialog("", "really?", Say("yes"), Say("no"));
        UiWorld.Run(0.4);
        Assert.Equal("one", Told);
        Assert.Equal("really?", Asked);
        Assert.Equal("Notice", UiWorld.Text(Question, "Panel/Title"));

        Answer(Message, "ConfirmBtn");
        Assert.Equal("two", Told);
        Answer(Question, "ConfirmBtn_2");
        Assert.Equal(["yes"], answers);
        Answer(Message, "ConfirmBtn");
        Assert.False(PopupM.IsMessageDialogShowing() || PopupM.IsBoolDialogShowing());
        Assert.Empty(world.Lines);
    }

    [Fact]
    public void TheBackButtonClosesMessagesButNotThoseThatTheStartWaitsFor()
    {
        PopupM.ShowMessageDialog("news");
        UiWorld.Run(0.4);
        GameRoot.Instance!.OnSystemEscapeClick();
        UiWorld.Run(0.4);
        Assert.Null(Message);
        PopupMessageUI.ShowBuildinFrame("no network", "again", Say("again"));
        UiWorld.Run(0.4);
        GameRoot.Instance.OnSystemEscapeClick();
        UiWorld.Run(0.4);
        Answer(Message, "ConfirmBtn");
        Assert.Equal(["again"], answers);
    }

    [Fact]
    public void ADoubleClickLeavesTheWindowThatItOpens()
    {
        var button = new SceneObject("Delete", UiRoot.Create().Object) { LocalPosition = new(-500, 300, 0) };
        button.Add<Sprite>().Size = new(100, 50);
        button.Add<Button>().Clicked.Add(() => PopupM.ShowMessageDialog("sure?"));
        World.Run(1);
        var place = UiCamera.CentreOf(button)!.Value;
        Click();
        UiWorld.Run(0.15);
        Click();
        UiWorld.Run(0.5);
        Assert.Equal("sure?", Told);
        Click();
        UiWorld.Run(0.5);
        Assert.Null(Message);

        void Click()
        {
            InputFeed.FingerDown(Finger.Mouse, place);
            World.Run(1);
            InputFeed.FingerUp(Finger.Mouse);
            World.Run(1);
        }
    }

    [Fact]
    public void TheKeyboardWaitsWhileAServerIsAwaited()
    {
        var button = new SceneObject("Buy", UiRoot.Create().Object);
        button.Add<Button>().Clicked.Add(Say("bought"));
        UiCamera.Selected = button;
        foreach (var waits in (bool[])[true, false])
        {
            if (waits)
                LoadingUI.Show();
            else
                LoadingUI.Close();
            World.Run(1);
            InputFeed.Press(Key.Enter);
            World.Run(1);
            InputFeed.Release(Key.Enter);
            World.Run(1);
            Assert.Equal(waits ? 0 : 1, answers.Count);
        }
    }

    [Fact]
    public void AnErrorPushesEverythingAsideUntilItIsAnswered()
    {
        SceneDirector.Instance!.isHanding = true;
        foreach (var text in (string[])["a", "b", "c"])
            PopupM.ShowBoolDialog("", text);
        PopupM.ShowOneButtonPopup("lost", PopupLevel.Error, Say("ok"));
        UiWorld.Run(0.1);
        Assert.False(PopupM.IsMessageDialogShowing());

        SceneDirector.Instance.isHanding = false;
        PopupM.UpdatePopUp();
        UiWorld.Run(0.3);
        PopupM.ShowOneButtonPopup("again", PopupLevel.Error, null);
        PopupM.ShowBoolDialog("", "d");
        UiWorld.Press(Message, "BtnBg");
        UiWorld.Run(0.4);
        Assert.Equal(("lost", false), (Told, PopupM.IsBoolDialogShowing()));

        Answer(Message, "ConfirmBtn");
        PopupM.ShowBoolDialog("", "e");
        UiWorld.Run(0.1);
        Assert.Equal(("e", false), (Asked, PopupM.IsMessageDialogShowing()));
    }

    [Fact]
    [Logs("There is no window for the message 'nobody")]
    public void AnErrorWithoutAWindowDoesNotBlockTheQueue()
    {
        var layer = LoadPanel.instance!.PopUpLayer;
        LoadPanel.instance.PopUpLayer = null;
        PopupM.ShowOneButtonPopup("nobody sees this", PopupLevel.Error, null);
        Assert.Contains("nobody sees this", Assert.Single(world.Lines));
        LoadPanel.instance.PopUpLayer = layer;
        PopupM.ShowMessageDialog("next");
        UiWorld.Run(0.1);
        Assert.Equal("next", Told);
    }

    [Fact]
    public void AWindowMayStayOpenAfterItsAnswer()
    {
        PopupM.ShowTwoButtonsPopup("", "allow?", PopupLevel.Error, Say("allowed"), Say("no"), isConfirmClosePanel: false);
        UiWorld.Run(0.3);
        Answer(Question, "ConfirmBtn_2");
        Assert.Equal(("allow?", 1), (Asked, answers.Count));
        PopupPanelUI.CloseFrameWithoutCallBack();
        UiWorld.Run(0.4);
        Assert.Equal((false, 1), (PopupM.IsBoolDialogShowing(), answers.Count));
    }

    [Fact]
    [Logs("broken")]
    public void AnAnswerCountsOnceAndTheWindowGoesEvenIfItFails()
    {
        PopupM.ShowBoolDialog("", "sure?", () => throw new InvalidOperationException("broken"), Say("no"));
        PopupM.ShowBoolDialog("", "next");
        UiWorld.Run(0.3);
        UiWorld.Press(Question, "Panel/ConfirmBtn_2");
        UiWorld.Run(0.1);
        UiWorld.Press(Question, "Panel/ConfirmBtn_1");
        UiWorld.Run(0.3);
        Assert.Equal(("next", 0), (Asked, answers.Count));
        Assert.Contains("broken", Assert.Single(world.Lines));
    }

    [Fact]
    public void ButtonsShowWhatTheyCost()
    {
        PopupM.ShowBoolDialog("Box", "Buy?", "Buy\n100\n2", "No", null, null);
        UiWorld.Run(0.1);
        var buy = Question!.Find("Panel/ConfirmBtn_2")!;
        var currency = buy.Find("price/priceType")!.Get<Sprite>()!.SpriteName;
        Assert.Equal("Buy", UiWorld.Text(buy, "Label"));
        Assert.Equal("100", UiWorld.Text(buy, "price/Cost"));
        Assert.Equal("UI_diamondicon", currency);
        Assert.Equal((true, false), (buy.Find("price")!.ActiveInTree, Question.Find("Panel/ConfirmBtn_1/price")!.ActiveInTree));
        Assert.Equal(["", "UI_goldicon", ""], ((int[])[0, 1, 5]).Select(PopupM.GetPriceImage));
    }

    [Fact]
    public void TheWindowGrowsWithItsText()
    {
        PopupM.ShowMessageDialog("short");
        UiWorld.Run(0.3);
        var small = Message!.Find("Panel/Ground")!.Get<Widget>()!.Height;
        PopupMessageUI.instance!.ShowContent(string.Join(' ', Enumerable.Repeat("a long word and [broken tags", 300)));
        UiWorld.Run(0.1);
        Assert.InRange(Message.Find("Panel/Ground")!.Get<Widget>()!.Height, small + 100, 700);
    }

    [Fact]
    public void TheKeyboardAnswersAndGoesBackToWhereItWas()
    {
        var field = new SceneObject("Field", LoadPanel.instance!.Object);
        field.Add<Widget>();
        UiCamera.Selected = field;
        PopupM.ShowBoolDialog("", "leave?", Say("yes"), Say("no"));
        UiWorld.Run(0.4);
        foreach (var key in (Key[])[Key.Tab, Key.Enter])
        {
            InputFeed.Press(key);
            Host.Frame(0.01);
            InputFeed.Release(key);
            Host.Frame(0.01);
            Assert.NotNull(Question!.Find("Panel/ConfirmBtn_1/Focus"));
        }
        UiWorld.Run(0.4);
        Assert.Equal(["no"], answers);
        Assert.Equal(field, UiCamera.Selected);
    }

    [Fact]
    public void ScriptsAskWithAList()
    {
        using var scripts = new ScriptState();
        scripts.Register("", typeof(PopupM));
        scripts.Register("PopupM", typeof(Action), "Callback");
        scripts.Run("""
            count = 0
            local add = PopupM.Callback(function() count = count + 1 end)
            PopupM.ShowBoolDialog({"Title", "Text", "Yes", "No", add, nil, "Note"})
            PopupM.ShowBoolDialog({"Title", "Other", "Yes", "No", function() count = count + 10 end, "no callback"}, add)
            PopupM.ShowPriceDialog("Pay", {500, 30}, "OK", add)
            """, "test");
        UiWorld.Run(0.4);
        Assert.Equal(("Text", "Note"), (Asked, UiWorld.Text(Question, "Panel/Tips")));
        Answer(Question, "ConfirmBtn_2");
        Assert.Equal("Other", Asked);
        Answer(Question, "ConfirmBtn_2");

        var prices = PopupPriceMessageUI.instance!.Object;
        Assert.Equal(["500 UI_goldicon", "30 UI_diamondicon"],
            prices.Find("Panel/Grid")!.Children
                .Select(row => $"{UiWorld.Text(row, "price")} {row.Find("priceType")!.Get<Sprite>()!.SpriteName}"));
        InputFeed.Press(Key.Enter);
        UiWorld.Run(0.4);
        Assert.False(PopupPriceMessageUI.IsShowing());
        scripts.Run("assert(count == 13, count)", "test");
        Assert.ThrowsAny<Exception>(() => scripts.Run("PopupM.ShowBoolDialog({1, 'Text'})", "test"));
    }
}
