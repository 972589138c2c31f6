namespace Vyr.Ui;

// The rows of the kill feed: they enter one at a time at the bottom and move up out of the clipped container.
public sealed partial class CUIBattleCommonInfo
{
    private const int MAXSHOW = 3, LINESPACE = 30;

    /// <summary>Seconds after which the rows move up by themselves.</summary>
    private const int TIMEOUT = 5;

    private readonly Queue<BattleInfoItemRender> waitingBattleInfoQueue = [], showingBattleInfoQueue = [];
    private SceneObject battleInfoObj = null!;
    private exGameObjectPool battleInfoPool = null!;
    private Vector3 normalInfoInitPos;

    /// <summary>The row that is sliding in.</summary>
    private BattleInfoItemRender? readyShowInfo;
    private float timeout;

    /// <summary>How many slots are free below the newest row.</summary>
    private int curIndex;

    /// <summary>Queues a line. It may hold colour tags and the markup of <see cref="UIEmotionLabel"/>.</summary>
    public void ShowBattleNormalInfo(string showTxt_)
    {
        if (battleInfoPool.Request<BattleInfoItemRender>() is not { } row)
            return;
        row.Object.SetParent(battleInfoObj, keepWorld: false);
        row.Object.SetLocalPose(normalInfoInitPos, Quaternion.Identity, Vector3.One);
        row.ContentTxt = showTxt_;
        row.pool = battleInfoPool;
        row.Object.SetActive(false);
        waitingBattleInfoQueue.Enqueue(row);
    }

    private void CreateNormalPool()
    {
        battleInfoObj = Child("BattleInfo/ChatContainer");
        var normalInfo = Child("BattleInfo/ChatContainer/NormalInfo");
        normalInfoInitPos = normalInfo.LocalPosition;
        battleInfoPool = new() { isAutoIncrease = true };
        battleInfoPool.Init(normalInfo, 1);
    }

    private void ResetFeed()
    {
        foreach (var row in waitingBattleInfoQueue.Concat(showingBattleInfoQueue))
            row.OrNull()?.Return();
        waitingBattleInfoQueue.Clear();
        showingBattleInfoQueue.Clear();
        readyShowInfo = null;
        curIndex = 0;
    }

    private void StepFeed()
    {
        timeout = showingBattleInfoQueue.Count == 0 ? 0 : timeout + Clock.FrameTime;
        if (timeout > TIMEOUT)
            MoveVertical();
        if (readyShowInfo != null || !waitingBattleInfoQueue.TryDequeue(out var row))
            return;

        if (curIndex < 1)
            MoveVertical();
        curIndex = curIndex < MAXSHOW ? curIndex - 1 : 0;
        readyShowInfo = row;
        row.Object.SetActive(true);
        row.PlayTweenHorizonalPosition(normalInfoInitPos + new Vector3(0, LINESPACE * curIndex, 0), OnEnterInfoFinished);
        showingBattleInfoQueue.Enqueue(row);
    }

    private void OnEnterInfoFinished() => readyShowInfo = null;

    private void MoveVertical()
    {
        if (showingBattleInfoQueue.Count >= MAXSHOW)
            showingBattleInfoQueue.Dequeue().Return();
        foreach (var row in showingBattleInfoQueue)
            row.PlayTweenVerticalPosition();
        timeout = 0;
        curIndex++;
    }
}
