namespace Vyr.Tests;

/// <summary>The HUD's real templates and atlases from the content pack, on a staged battle. Errors and warnings fail the test.</summary>
public abstract class HudWorld : IDisposable
{
    protected const int TeamBattle = 801011, LastTeam = 801013, Bomb = 801041, Areas = 801051;
    protected const int FreeForAll = 801101, ThreeCrews = 801131, BossHunt = 801201;

    private const double FrameSeconds = 0.02;

    private readonly World world = new();
    private readonly List<string> complaints = [];
    private readonly Func<int> language = Language.CurrentLanguageId;

    protected HudWorld()
    {
        ComponentNames.Add(typeof(ContentPack).Assembly);
        ContentPack.Open(Path.Combine(SourceTree.Root, "out", "pack"));
        ConfigDataManager.instance.Clear();
        AtOnce.LoadTables();
        Language.CurrentLanguageId = () => Language.DefaultLanguageId;
        EngineLog.Written += Hear;
    }

    private protected HudStage Stage { get; private set; } = null!;

    protected BattleCharacterBase[] Fighters => Stage.Fighters;
    protected BattleHero Hero => Stage.Hero;
    protected static Model Signals => Model.instance();

    public void Dispose()
    {
        Stage.Dispose();
        MyCoroutine.StopAllCoroutines();
        world.Dispose();
        Asset.Destroy();
        Platform.Clear();
        Language.CurrentLanguageId = language;
        Screen.Width = 1334;
        EngineLog.Written -= Hear;
        GC.SuppressFinalize(this);
        Assert.Empty(complaints);
    }

    protected void Begin(int mapRow, uint ownCamp = 1)
    {
        Stage = new(mapRow, ownCamp);
        Run(0.1);
    }

    protected static SceneObject Show<T>() where T : CUIPage, new() => HudStage.Show<T>().gameObject!;

    protected static void Run(double seconds) => World.Run((int)Math.Round(seconds / FrameSeconds), FrameSeconds);

    /// <summary>What a label prints; null while it is hidden.</summary>
    protected static string? Text(SceneObject page, string path) =>
        page.Find(path)!.Get<Label>() is { IsActiveAndEnabled: true } label ? label.PlainText : null;

    protected static bool Shows(SceneObject page, string path) => page.Find(path)!.ActiveInTree;

    protected static void Tell(BattleCharacterBase fighter, AgentAction action) => fighter.ActionHandler.Dispatch(action);

    protected static BloodBarCtrl BarOf(BattleCharacterBase fighter) =>
        fighter.agent!.Get<Health>()!.flyTextBar!.GetInChildren<BloodBarCtrl>(includeInactive: true)!;

    /// <summary>Active rows, top first.</summary>
    protected static T[] Rows<T>(SceneObject page) where T : Component =>
        [.. page.GetAllInChildren<T>().OrderByDescending(row => row.Object.Position.Y)];

    private void Hear(LogKind kind, string text)
    {
        if (kind != LogKind.Info)
            complaints.Add(text);
    }
}
