namespace Vyr.Tests;

public sealed class PageTests : IDisposable
{
    private static readonly List<string> calls = [];

    private readonly UiWorld world = new();

    public PageTests()
    {
        calls.Clear();
        CUIPage.ClearPages();
        CUIPage.ClearNodes();
        CUIRoot.InitRoot();
        CUIPage.delegateSyncLoadUI = path => new SceneObject(path + "(Clone)");
    }

    public void Dispose()
    {
        CUIPage.ClearPages();
        CUIPage.ClearNodes();
        CUIPage.delegateSyncLoadUI = null;
        CUIPage.delegateAsyncLoadUI = null;
        world.Dispose();
    }

    private abstract class Traced(UIType type, UIMode mode) : CUIPage(type, mode, UICollider.None)
    {
        public override void Awake(SceneObject go) => calls.Add(name + " made");
        public override void Refresh() => calls.Add($"{name} {data}");
    }

    private sealed class Bag : Traced
    {
        public Bag() : base(UIType.Normal, UIMode.NeedBack) => uiPath = "Bag";
    }

    private sealed class Shop : Traced
    {
        public Shop() : base(UIType.Normal, UIMode.HideOther) => uiPath = "Shop";
    }

    private sealed class Stick : Traced
    {
        public Stick() : base(UIType.Fixed, UIMode.NoNeedBack) => uiPath = "Stick";

        // What a fighter's death sets off while all controls come back.
        public override void Active()
        {
            base.Active();
            if (allPages.Count < 4)
                ShowPage<Map>();
        }
    }

    private sealed class Map : Traced
    {
        public Map() : base(UIType.PopUp, UIMode.DoNothing) => uiPath = "Map";
    }

    private static string Shown =>
        string.Join(' ', CUIPage.allPages.Values.Where(page => page.gameObject is { ActiveInTree: true }).Select(page => page.name));

    [Fact]
    public void PagesLeadBackToTheOneBefore()
    {
        CUIPage.ShowPage<Bag>("first");
        CUIPage.ShowPage<Bag>("second");
        Assert.Equal(["Bag made", "Bag first", "Bag second"], calls);
        CUIPage.ClosePage();
        Assert.Equal("Bag", Shown);

        CUIPage.ShowPage<Map>();
        CUIPage.ShowPage<Shop>();
        Assert.Equal("Map Shop", Shown);
        CUIPage.ClosePage();
        Assert.Equal(("Bag Map", "Bag"), (Shown, string.Join(' ', CUIPage.currentPageNodes.Select(page => page.name))));

        var bag = CUIPage.allPages["Bag"];
        Assert.Equal("/BattleUI Root/NormalRoot/Bag(Clone)", bag.gameObject!.Path);
        Assert.Equal(">Name:Bag,ID:-1,Type:Normal,ShowMode:NeedBack,Collider:None", bag.ToString());
        CUIPage.CloseAllPage();
        Assert.Equal("", Shown);
        Assert.Empty(CUIPage.allPages);
        Assert.Single(CUIPage.currentPageNodes);
        Assert.Null(bag.data);
        SceneObject.DestroyNow(CUIRoot.instance!.Object);
        Assert.Empty(CUIPage.currentPageNodes);
        Assert.Empty(world.Lines);
    }

    [Fact]
    public void ControlsGoAndComeBackTogether()
    {
        CUIPage.ShowPage<Stick>();
        CUIPage.ShowPage<Bag>();
        CUIPage.HideNoNeedPage();
        Assert.DoesNotContain("Stick", Shown);
        CUIPage.ActiveNoNeedBackPage();
        Assert.Contains("Stick", Shown);
    }

    [Fact]
    public void APageMayBeClosedWhileItOpens()
    {
        Action<SceneObject?>? loaded = null;
        CUIPage.delegateAsyncLoadUI = (_, done) => loaded = done;
        var told = 0;
        CUIPage.ShowPage<Bag>(() => told++);
        CUIPage.ClosePage<Bag>();
        loaded!(new SceneObject("Bag(Clone)"));
        Assert.Equal("", Shown);
        Assert.Equal(0, told);
        Assert.Empty(CUIPage.currentPageNodes);

        CUIPage.ShowPage<Bag>(() => told++);
        Assert.Equal(("Bag", 1), (Shown, told));
    }

    [Fact]
    public void APageThatIsAskedForTwiceWhileItOpensIsThereOnce()
    {
        List<Action<SceneObject?>> loads = [];
        CUIPage.delegateAsyncLoadUI = (_, done) => loads.Add(done);
        var told = 0;
        CUIPage.ShowPage<Bag>(() => told++, "first");
        CUIPage.ShowPage<Bag>(() => told++, "second");
        SceneObject[] made = [new("Bag(Clone)"), new("Bag(Clone)")];
        loads[0](made[0]);
        loads[1](made[1]);
        World.Run(1);
        Assert.True(made[0].IsAlive());
        Assert.False(made[1].IsAlive());
        Assert.Equal(2, told);
        Assert.Equal(["Bag made", "Bag second", "Bag second"], calls);
    }

    [Fact]
    public void TheMaskTakesAllFingersUntilTheBattleBegins()
    {
        var pressed = 0;
        CUIPage.delegateSyncLoadUI = path => Assets.Find<Template>("UIs/Common/Button")!.Instantiate();
        CUIPage.ShowPage<Bag>();
        var button = CUIPage.allPages["Bag"].gameObject!;
        button.Get<Button>()!.Clicked.Add(() => pressed++);
        Tap();
        CUIRoot.instance!.SetTouchEnable(true);
        Tap();
        Assert.Equal(1, pressed);

        static void Tap()
        {
            World.Run(1);
            InputFeed.FingerDown(7, new(Screen.Width / 2f, Screen.Height / 2f));
            World.Run(1, 0.02);
            InputFeed.FingerUp(7);
            World.Run(1, 0.02);
        }
    }
}
