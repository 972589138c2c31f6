using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>
/// An area that the camps capture. Fixed ones stay for the whole battle; temporary ones open for a while and close once taken.
/// The server sends the progress, and the status follows from it.
/// </summary>
public sealed class OccupyAreaData : MapEntity
{
    private readonly int captureChangePercent;

    public OccupyAreaData(uint id, TriggersVo? data, Vector3 pos) : base(id, data, pos)
    {
        isNetObject = false;
        var rules = BattleDataMgr.instance?.ResourceModeData?.ConfigData;
        captureChangePercent = rules?.CaptureChangePercent ?? 0;
        TotalPointsNeedToOccupy = rules?.CaptureValue ?? 0;
    }

    public enum E_OccupyAreaStatus
    {
        /// <summary>The progress is exactly 0.</summary>
        None,

        Neutral,

        /// <summary>The player's own camp holds it.</summary>
        LeftSide,

        RightSide,
    }

    public int TotalPointsNeedToOccupy { get; }
    public float NeutralPercent => captureChangePercent / 100f;

    /// <summary>How far the progress may be from 0 while the area belongs to neither camp.</summary>
    public int NeutralPoints => IsTemporary ? captureChangePercent : captureChangePercent * TotalPointsNeedToOccupy / 100;

    public bool IsTemporary { get; set; }

    /// <summary>Open, and shown.</summary>
    public bool IsActive
    {
        get;
        set
        {
            field = value;
            if (View != null)
                View.IsActive = value;
        }
    } = true;

    /// <summary>Above 0 towards camp 1, below 0 towards camp 2.</summary>
    public int CurrentProcess
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OccupyStatus = StatusAt(SeenProgress);
        }
    }

    /// <summary>Above 0 towards the player's own camp, below 0 towards the enemy.</summary>
    public int SeenProgress => BattleDataMgr.SeenCamp((uint)CAMP_ENUM.CAMP_ATTACK) == BattleDataMgr.OwnSide ? CurrentProcess : -CurrentProcess;

    public E_OccupyAreaStatus OccupyStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (View == null)
                return;
            View.Status = value;
            Model.instance().ChangeCurrentAreaStatus.Dispatch(Id);
        }
    }

    /// <summary>A temporary area may open in another place each time.</summary>
    public override Vector3 position
    {
        set
        {
            position_ = value;
            MoveModel();
        }
    }

    private OccupyAreaCtrl? View => renderCtrl as OccupyAreaCtrl;

    /// <summary>A camp has taken it.</summary>
    public void Occupied() => View?.Occupied();

    public override void InitModel()
    {
        if (InstantiateModel() is { } triggerCollider)
            BindAgent<OccupyAreaCtrl>(triggerCollider);
    }

    private E_OccupyAreaStatus StatusAt(int progress)
    {
        if (progress == 0)
            return E_OccupyAreaStatus.None;
        if (Math.Abs(progress) < (IsTemporary ? ModeResourcemodeVo.TemporaryAreaPoints : NeutralPoints))
            return E_OccupyAreaStatus.Neutral;
        var leftFrom = IsTemporary ? 0 : TotalPointsNeedToOccupy - NeutralPoints;
        return progress >= leftFrom ? E_OccupyAreaStatus.LeftSide : E_OccupyAreaStatus.RightSide;
    }
}
