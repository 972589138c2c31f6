namespace Vyr.Ui;

/// <summary>The mark of one round under the score. The right side's marks are the left side's mirror image.</summary>
public sealed class RoundItemRender : Component
{
    private static readonly Vector3 HalfTurn = new(0, 180, 0);

    public SceneObject roundItem = null!, redRound = null!, blueRound = null!;

    /// <summary>The round was won.</summary>
    public bool IsScore { get; set; }

    public uint CampId
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value != HudRoom.BlueCamp)
                Object.Rotate(HalfTurn);
        }
    }

    public void ChangeCampSprite()
    {
        if (!IsScore)
            return;
        var isBlue = CampId == HudRoom.BlueCamp;
        blueRound.SetActive(isBlue);
        redRound.SetActive(!isBlue);
        roundItem.LocalEuler = isBlue ? Vector3.Zero : HalfTurn;
    }
}
