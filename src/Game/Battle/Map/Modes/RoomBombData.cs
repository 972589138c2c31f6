using System.Globalization;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>Planting (put) and defusing (dig): under way, or broken off.</summary>
public enum E_Operate
{
    Init,
    PutEnter,
    PutLeave,
    DigEnter,
    DigLeave,
}

/// <summary>
/// The client's picture of the bomb that one camp plants and the other defuses. The room server decides everything; each change
/// is announced by <see cref="Model.RoomBombStatusUpdate"/>.
/// </summary>
public sealed class RoomBombData : MapEntity
{
    /// <summary>Where the model waits, out of sight, while the bomb is carried or gone.</summary>
    public static readonly Vector3 Parked = new(0, 99, 0);

    public readonly OnVoidHandler BombCampChangeTrigger = new();

    private bool isInitModel;
    private E_RoomBombStatus status;
    private E_Operate operateStatus;

    public RoomBombData(uint id, TriggersVo? data, Vector3 pos) : base(id, data, pos) => RoomBombTime = GlobalVarCfgMgr.BOMB_TIME;

    /// <summary>Sent with the status; the first value is how many milliseconds a planted bomb has already run.</summary>
    public List<int>? StatusValue { get; set; }

    /// <summary>The fighter that carries, plants or defuses it.</summary>
    public BattleCharacterBase? Owner { get; set; }

    /// <summary>Milliseconds left to the explosion when the bomb was reported as planted.</summary>
    public float RoomBombTime { get; set; }

    // Seconds that planting and defusing take, and how many of them had passed when the progress bar appeared.
    public float PutRoomBombTime { get; set; }
    public float DigRoomBombTime { get; set; }
    public float CurrentPutBombTime { get; set; }
    public float CurrentDigBombTime { get; set; }

    /// <summary>The camp that plants.</summary>
    public int BombCamp
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            BombCampChangeTrigger.Raise();
        }
    }

    public E_RoomBombStatus Status
    {
        get => status;
        set
        {
            // An idle bomb may have moved, so its listeners hear of it again.
            if (status == value && status != E_RoomBombStatus.Idle)
                return;
            status = value;
            RefreshStatus();
        }
    }

    public E_Operate OperateStatus
    {
        get => operateStatus;
        set
        {
            if (operateStatus == value)
                return;
            operateStatus = value;
            if (value != E_Operate.Init)
                RefreshStatus();
        }
    }

    public override Vector3 position
    {
        set
        {
            position_ = value;
            MoveModel();
        }
    }

    public override void InitModel()
    {
        if (isInitModel || InstantiateModel() is not { } triggerCollider)
            return;
        BindAgent<CFourBombCtrl>(triggerCollider);
        isInitModel = true;
    }

    /// <summary>Back to the start of a round.</summary>
    public void ResetBombData()
    {
        Owner = null;
        CurrentPutBombTime = 0;
        CurrentDigBombTime = 0;
        RoomBombTime = GlobalVarCfgMgr.BOMB_TIME;
        StatusValue = null;
        if (StartPosition() is { } start)
            position = start;
        status = E_RoomBombStatus.Idle;
        operateStatus = E_Operate.Init;
        RefreshStatus();
    }

    private static Vector3? StartPosition()
    {
        var text = BattleDataMgr.battleRoomData?.MapConfigData?.BombArea ?? "";
        if (text.Split(',') is [var x, var y, var z, ..])
            return new(Read(x), Read(y), Read(z));
        Log.Write(LogLevel.ERROR, "The map's bomb area \"{0}\" is no position!", text);
        return null;

        static float Read(string number) => float.Parse(number, CultureInfo.InvariantCulture);
    }

    private void RefreshStatus()
    {
        switch (status)
        {
            case E_RoomBombStatus.Exploded when position != Parked:
                renderCtrl?.PlayDestroyEffect();
                position = Parked;
                break;
            case E_RoomBombStatus.Equip when position != Parked:
                Trigger();
                position = Parked;
                break;
            case E_RoomBombStatus.Put when StatusValue is [var elapsedMs, ..]:
                RoomBombTime = GlobalVarCfgMgr.BOMB_TIME - elapsedMs;
                break;
        }
        Model.instance().RoomBombStatusUpdate.Dispatch(this);
    }
}
