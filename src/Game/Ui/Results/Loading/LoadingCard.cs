using System.Collections;
using Vyr.App;
using Vyr.Battle.Flow;
using Vyr.Content;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>
/// One seat on a loading screen. The local player's bar follows the scene. Other clients report only when they are done, so their bars
/// are simulated: they climb to just below the end and wait there.
/// </summary>
public abstract class LoadingCard : Component
{
    protected const string heroBgPath = "Textures/Skins/";
    private const int Complete = 100, LowestStop = 88, HighestStop = 97;

    public TextureWidget? heroBg;
    public Label? playerName;
    public ProgressBar loadingSlider = null!;
    public Label loadingContent = null!;
    [NotAuthored] public int toProgress;
    [NotAuthored] public bool IsDone;

    private readonly List<string> loadedPictures = [];
    private int m_CurrentProcess;
    private BattleRoomData.SeatData? data_;
    private Routine? startLoadingCoroutine;
    private Routine? m_OtherLoadingCoroutine;
    private NScene? scene;

    public BattleRoomData.SeatData? data
    {
        get => data_;
        set
        {
            data_ = value;
            commitData();
        }
    }

    public bool IsHero => data?.Player?.Id is { } id && id == Model.instance().player?.fightId;

    /// <summary>What a routine yields between two steps of the bar.</summary>
    protected abstract object? StepWait { get; }

    public abstract void commitData();

    public void SetLoader(NScene scene)
    {
        this.scene = scene;
        StartLoading();
    }

    public void StartLoading()
    {
        StopRoutine(startLoadingCoroutine);
        startLoadingCoroutine = StartRoutine(startLoading());
    }

    public void StartOtherLoading()
    {
        toProgress = Rand.Range(LowestStop, HighestStop + 1);
        if (data?.Player is { IsRobot: true, IsMatch: false })
        {
            Finish();
            return;
        }
        StopRoutine(m_OtherLoadingCoroutine);
        m_OtherLoadingCoroutine = StartRoutine(startOtherLoading());
    }

    public void SetToLoadComplete() => toProgress = Complete;

    public void SetLoadingProcess(int process)
    {
        loadingSlider.Value = process / (float)Complete;
        loadingContent.Text = $"{process}%";
    }

    /// <summary>The picture outlives the scene switch, and is released with the card.</summary>
    protected Texture? LoadPicture(string path)
    {
        loadedPictures.Add(path);
        return Asset.Load<Texture>(path, dontDestroy: true);
    }

    /// <summary>The name is written into the room record, so that the HUD shows the same one.</summary>
    protected static void NameAfterHero(BattleRoomData.PlayerData player, string? heroName)
    {
        if (string.IsNullOrEmpty(player.Name))
            player.Name = heroName + Language.GetValue("NewTeamRoomView_16");
    }

    protected override void WhenDisabled()
    {
        foreach (var path in loadedPictures)
            Asset.Unload(path, forceUnload: true);
        loadedPictures.Clear();
    }

    private IEnumerator startLoading()
    {
        while (toProgress < Complete)
        {
            toProgress = (int)(scene?.Progress ?? 0);
            SetLoadingProcess(toProgress);
            yield return StepWait;
        }
        Finish();
        scene = null;
    }

    private IEnumerator startOtherLoading()
    {
        var isRobot = data?.Player?.IsRobot == true;
        while (toProgress < Complete)
        {
            m_CurrentProcess += isRobot ? Rand.Range(2, 5) : Rand.Range(1, 4);
            if (isRobot && m_CurrentProcess > toProgress)
            {
                toProgress = Complete;
                break;
            }
            m_CurrentProcess = Math.Min(m_CurrentProcess, toProgress);
            SetLoadingProcess(m_CurrentProcess);
            yield return StepWait;
        }
        Finish();
    }

    private void Finish()
    {
        SetLoadingProcess(Complete);
        IsDone = true;
    }
}
