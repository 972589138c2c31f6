namespace Vyr.Ui;

/// <summary>One row of the kill feed. Its root widget's width is how far it slides in, its height how far it moves up.</summary>
public sealed class BattleInfoItemRender : Component
{
    private const float MoveSeconds = 0.2f, ColumnX = -220;
    private const int BackgroundMargin = 15;

    public PlayTween playTween = null!;
    [NotAuthored] public exGameObjectPool? pool;

    /// <summary>Where the row starts, and where it rests once its present move has ended.</summary>
    private Vector3 normalInfoInitPos, nowPosition;

    public string ContentTxt
    {
        get;
        set
        {
            field = value;
            normalInfoInitPos = Object.LocalPosition;
            ShowContent();
        }
    } = "";

    private Widget widget => field ??= Get<Widget>()!;
    private TweenPosition tp => field ??= Get<TweenPosition>()!;
    private UIEmotionLabel Content => field ??= Object.Find("Content")!.Get<UIEmotionLabel>()!;

    private int offsetX => widget.Width;
    private int offsetY => widget.Height;

    public void PlayTweenHorizonalPosition(Vector3 startPos, Action onFinish)
    {
        playTween.Play();
        Move(normalInfoInitPos, startPos + new Vector3(offsetX, 0, 0));
        tp.Then(onFinish);
    }

    // From its resting place, not from wherever a running move has got to: the rows would drift apart.
    public void PlayTweenVerticalPosition() => Move(nowPosition with { X = ColumnX }, OneRowUp());

    public void MoveVerticalPosition()
    {
        tp.Enabled = false;
        Object.LocalPosition = nowPosition = OneRowUp();
    }

    public void Return()
    {
        foreach (var icon in Content.Object.Children)
            icon.SetActive(false);
        tp.Enabled = false;
        tp.SetFinished(null);
        Object.LocalPosition = normalInfoInitPos;
        widget.Alpha = 1;
        if (pool != null)
            pool.Return(Object);
        else
            SceneObject.Destroy(Object);
    }

    private void ShowContent()
    {
        Content.Text = ContentTxt;
        Content.MultipleScale = 1;
        Content.ShowEmotionLabel();
        Object.Find("Bg")!.Get<Sprite>()!.Width = Content.Width + BackgroundMargin;
    }

    private Vector3 OneRowUp() => new(ColumnX, nowPosition.Y + offsetY, nowPosition.Z);

    private void Move(Vector3 from, Vector3 to)
    {
        nowPosition = to;
        tp.From = from;
        tp.To = to;
        tp.Duration = MoveSeconds;
        tp.Delay = 0;
        tp.Restart();
    }
}
