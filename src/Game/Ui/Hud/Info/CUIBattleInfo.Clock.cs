using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Battle.Net;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Ui;

// The round clock, which shows the bomb's countdown while one is planted. Times are milliseconds of the transport clock.
public sealed partial class CUIBattleInfo
{
    /// <summary>Seconds below which the bomb's time turns red.</summary>
    private const int almostExplodedTime = 10;

    /// <summary>In a free-for-all's last minute the tip shows from this second down, and once briefly when the minute begins.</summary>
    private const int EndTipSecond = 30, LastMinuteTipSecond = 57;

    /// <summary>The second of each minute at which a free-for-all asks the server for the time.</summary>
    private const int ResyncSecond = 30;

    private Label time = null!, roomBombTimeTxt = null!;
    private SceneObject roomBombBuff = null!;
    private float totalRoundTime, currentRoundTime, roomBombTime;
    private uint lastRoundCountTime, lastBombCountTime;

    /// <summary>The count-down before a round holds the clock still.</summary>
    private bool isNormalCountDown;

    /// <summary>The bomb's countdown runs in place of the round clock.</summary>
    private bool isCalRoomBombTime;

    /// <summary>The countdown's start has been read from the bomb in this round.</summary>
    private bool isInitBombTime;

    public void ShowBattleInfo(int _num, CountDownType countDownType_)
    {
        if (countDownType_ == CountDownType.normalCountDown)
            isNormalCountDown = _num != 0;
        if (_num == 0 || countDownType_ == CountDownType.battleendCountDown)
            return;
        roundResultObj.SetActive(false);
        isNormalCountDown = countDownType_ == CountDownType.normalCountDown;
        if (!isNormalCountDown)
            return;
        currentRoundTime = totalRoundTime;
        time.Text = HudText.Clock(totalRoundTime);
        ShowKills(0, 0);
    }

    public void SaveRealBattleTime()
    {
        lastRoundCountTime = RakNetManager.currentTime;
        currentRoundTime = totalRoundTime - HudRoom.RoundElapsedMs;
        if (!isNormalCountDown && !isCalRoomBombTime)
            time.Text = HudText.Clock(currentRoundTime);
    }

    public void ShowRoomBombTime(RoomBombData? roomBombData)
    {
        isCalRoomBombTime = roomBombData?.Status == E_RoomBombStatus.Put;
        roomBombBuff.SetActive(isCalRoomBombTime);
        if (roomBombData?.Status is E_RoomBombStatus.Exploded or E_RoomBombStatus.Failure)
            currentRoundTime = 0;
        if (!isCalRoomBombTime)
            return;
        // Every attempt to defuse reports the status again; the countdown goes on.
        if (!isInitBombTime)
        {
            isInitBombTime = true;
            roomBombTime = roomBombData!.RoomBombTime;
            lastBombCountTime = RakNetManager.currentTime;
        }
        UpdateRoomBombTime();
    }

    public static void GetRoomRoundTime() => RakNetManager.instance.SendServerPackage(new InGetRoomRoundTime());

    private void FindClockWidgets()
    {
        time = Child<Label>("RoundTime/Time");
        roomBombBuff = Child("RoomBombMode/RoomBombBuff");
        roomBombTimeTxt = Child<Label>("RoomBombMode/RoomBombBuff/RoomBombTime");
        totalRoundTime = HudRoom.RoundLengthMs;
    }

    private void StepClock()
    {
        if (isNormalCountDown || isRoundOver)
            return;
        if (isCalRoomBombTime)
        {
            if (Tick(ref roomBombTime, ref lastBombCountTime))
                UpdateRoomBombTime();
        }
        else if (Tick(ref currentRoundTime, ref lastRoundCountTime))
        {
            updateRoundTime();
        }
    }

    /// <summary>The last step may be up to a second old, and a round that ran out of time has to end at 00:00.</summary>
    private void StopClock()
    {
        if (isCalRoomBombTime)
            return; // the clock shows the bomb's time
        currentRoundTime = Math.Max(currentRoundTime - (RakNetManager.currentTime - lastRoundCountTime), 0);
        time.Text = HudText.Clock(currentRoundTime);
    }

    /// <summary>Once a second has passed, takes all the time that has passed off a countdown, so that it does not drift.</summary>
    private static bool Tick(ref float timeLeft, ref uint lastTick)
    {
        var elapsed = RakNetManager.currentTime - lastTick;
        if (elapsed < 1000)
            return false;
        timeLeft = Math.Max(timeLeft - elapsed, 0);
        lastTick += elapsed;
        return true;
    }

    private void updateRoundTime()
    {
        time.Text = HudText.Clock(currentRoundTime);
        if (!HudRoom.IsFreeForAll)
            return;
        var seconds = (int)(currentRoundTime / 1000);
        if (seconds is > 0 and < 60 && !isTriggerWarnTime)
        {
            ShowTip(Language.GetValue("CUIBattleInfo_BattleEndTips") + time.Text);
            battleEndTipsObj.SetActive(seconds is <= EndTipSecond or >= LastMinuteTipSecond);
        }
        if (seconds % 60 == ResyncSecond)
            GetRoomRoundTime();
    }

    private void UpdateRoomBombTime()
    {
        time.Text = HudText.Clock(roomBombTime);
        var isUrgent = roomBombTime < almostExplodedTime * 1000;
        roomBombTimeTxt.Text = (isUrgent ? HudText.Enemy : HudText.Gray) + time.Text + HudText.End;
        ShowTip(Language.GetValue("CUIBattleInfo_AlmostExplodeRoomBombStr") + time.Text, isUrgent);
    }
}
