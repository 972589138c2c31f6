using Vyr.Battle.Flow;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>One quick-chat message that waits for its bubble.</summary>
public sealed class FastCommandInfo
{
    public SceneObject? fastCommandObj { get; set; }
    public string? senderFightId { get; set; }

    /// <summary>A row of the quick-chat table.</summary>
    public int fastCommandInfoTxtId { get; set; }
}

/// <summary>Shows team mates' quick-chat messages as bubbles. A new one makes the one before fade out.</summary>
public sealed class CUIFastCommand : Component
{
    private const int BubbleCount = 5;
    private const float ShowSeconds = 1;

    public SceneObject mParentObj = null!, ItemObj = null!;

    private readonly Queue<FastCommandInfo> showList = [];

    /// <summary>Free bubbles. A released one goes to the back, so it can finish fading.</summary>
    private readonly Queue<SceneObject> showItemList = [];

    private FastCommandInfo? currentPlayItem_;
    private DelayedCall? fadeOut;

    protected override void WhenCreated()
    {
        for (var i = 0; i < BubbleCount; i++)
        {
            var bubble = GridTools.GetNewItemObj(null, mParentObj, ItemObj)!;
            bubble.Get<Widget>()!.Alpha = 0;
            showItemList.Enqueue(bubble);
        }
    }

    protected override void EachFrame()
    {
        if (showList.TryDequeue(out var next))
            playNextItem(next);
    }

    public void AddToShow(FastCommandInfo item)
    {
        if (!showList.Contains(item))
            showList.Enqueue(item);
    }

    /// <summary>Drops the messages that still wait.</summary>
    public void RemoveData() => showList.Clear();

    private void playNextItem(FastCommandInfo next)
    {
        DestroyItem();
        if (BattleDataMgr.GetCharacterStats(next.senderFightId) == null)
            return;
        var bubble = showItemList.Dequeue();
        foreach (var tween in TweensOf(bubble))
        {
            tween.Enabled = false;
            tween.ResetToBeginning();
        }
        next.fastCommandObj = bubble;
        currentPlayItem_ = next;
        bubble.Get<FastCommandItem>()!.SetInfo(next);
        fadeOut = CallLater(ShowSeconds, DestroyItem);
    }

    private void DestroyItem()
    {
        fadeOut?.Cancel();
        if (currentPlayItem_?.fastCommandObj is not { } bubble)
            return;
        currentPlayItem_ = null;
        showItemList.Enqueue(bubble);
        foreach (var tween in TweensOf(bubble))
            tween.PlayForward();
    }

    private static Tween[] TweensOf(SceneObject bubble) => [bubble.Get<TweenPosition>()!, bubble.Get<TweenAlpha>()!];
}

/// <summary>A quick-chat bubble: the sender's head and name, and the message.</summary>
public sealed class FastCommandItem : Component
{
    public Sprite senderIcon = null!;
    public Label senderName = null!, fastCommandInfoContent = null!;

    public void SetInfo(FastCommandInfo _info)
    {
        if (BattleDataMgr.GetCharacterStats(_info.senderFightId) is not { } sender)
            return;
        senderIcon.SpriteName = $"Head_{sender.heroId}";
        senderName.Text = (sender.IsEnemy ? UIColors.RED_STR : UIColors.BLUE_STR) + HudText.Name(sender.playerName) + HudText.End;
        fastCommandInfoContent.Text = FastCommandCfgMgr.instance.GetConfig(_info.fastCommandInfoTxtId)?.FastCommand ?? "";
    }
}
