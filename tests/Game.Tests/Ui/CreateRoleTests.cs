namespace Vyr.Tests;

public sealed class CreateRoleTests : IDisposable
{
    private readonly UiWorld world = new();

    public CreateRoleTests()
    {
        foreach (var shape in (string[])["Players/nova_D", "Players/rook_D", "Weapons/rifle_rail_D"])
            Assets.Add("UIs/" + shape, new Template(shape, $"object {shape[8..]}\n  Animator\n  TransformSetup\n  object rightHandHook\n"));
        UiWorld.LoadTables();
        GlobalVarCfgMgr.instance.GetConfig("INIT_HEROS")!.VString = "300000,999,,x,300001";
        UiRoot.Create(layer: SceneLayer.UI);
        CreateRole.ShowFrame();
        UiWorld.Run(0.4);
    }

    public void Dispose()
    {
        ConfigDataManager.instance.Clear();
        world.Dispose();
    }

    private static CreateRole Screen => CreateRole.instance!;
    private static string Shown =>
        string.Join(' ', Screen.modelPrant.Children.Where(model => model.ActiveSelf).Select(model => model.Name));

    private static void Choose(int row)
    {
        Screen.gridObj.Children[row].Send("OnClick");
        World.Run(1);
    }

    [Fact]
    public void EveryHeroIsMadeOnceAndHoldsTheFirstGun()
    {
        Assert.Equal(2, Screen.gridObj.ChildCount);
        Assert.Equal("nova_D", Shown);
        Choose(1);
        Assert.Equal("rook_D", Shown);
        Choose(0);
        Assert.Equal(("nova_D", 2), (Shown, Screen.modelPrant.ChildCount));
        Assert.Equal("rifle_rail_D", Screen.modelPrant.Children[0].Find("rightHandHook")!.Children[0].Name);
    }

    [Fact]
    public void WhoeverClicksAHeroWhileTypingGoesOnTyping()
    {
        InputFeed.Type("Ma");
        UiWorld.Run(0.1);
        InputFeed.FingerDown(Finger.Mouse, UiCamera.CentreOf(Screen.gridObj.Children[1])!.Value);
        UiWorld.Run(0.1);
        InputFeed.FingerUp(Finger.Mouse);
        UiWorld.Run(0.1);
        InputFeed.Type("ra");
        UiWorld.Run(0.1);
        Assert.Equal(("rook_D", "Mara"), (Shown, Screen.inputName.Value));
    }

    [Fact]
    public void TheWrongAccountLeadsBackToTheLogin()
    {
        InputFeed.Press(Key.Escape);
        UiWorld.Run(0.4);
        Assert.True(PopupM.IsBoolDialogShowing());
        PopupM.CloseBoolDialog();
        UiWorld.Run(0.4);
        Assert.False(PopupM.IsBoolDialogShowing());
        Assert.True(Screen.inputName.IsSelected);
        Screen.backBtn.Send("OnClick");
        UiWorld.Run(0.4);
        Assert.True(PopupM.IsBoolDialogShowing());
    }

    [Fact]
    public void ANameIsNeededAndCanBeDrawn()
    {
        Assert.True(Screen.inputName.IsSelected);
        InputFeed.Press(Key.Enter);
        UiWorld.Run(0.3);
        Assert.True(PopupM.IsMessageDialogShowing());
        Screen.randomBtn.Send("OnClick");
        Assert.NotEqual("", Screen.inputName.Value);
        Screen.startBtn.Send("OnClick");

        CreateRole.ShowFrame();
        Screen.StartEndAnimation();
        UiWorld.Run(0.4);
        Assert.False(CreateRole.IsShowing());
    }
}
