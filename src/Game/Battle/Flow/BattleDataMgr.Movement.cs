using Vyr.Battle.Actors;
using Vyr.Battle.Net;
using Vyr.Lobby;
using Vyr.Protocol;

namespace Vyr.Battle.Flow;

/// <summary>
/// Remote fighters follow the server. The local one is predicted: when the server sees it elsewhere, the client first reports its
/// own position, and only the answer to that may move it.
/// </summary>
public sealed partial class BattleDataMgr
{
    private const float ToleranceMetres = 2, RemoteSnapMetres = 4, TenthsPerMetre = 10;
    private const int ReportIntervalMs = 200;
    private const int StaleStopMs = 250, StaleCorrectionMs = 200, StaleSnapshotMs = 120, StaleCollisionMs = 100;

    private uint lastReportTime;
    private uint unansweredReports;

    private static float DelaySeconds => RakNetManager.recievDelayTime / 1000f;

    public void UpdatePlayerMove(OutMove data)
    {
        if (BattleHero == null)
            return;
        if (IsLocal(data.playerId))
        {
            if (data.indexId != 0)
                lastApplyIndex = data.indexId;
            return;
        }
        if (FindRemote(data.playerId) is not { } fighter)
            return;
        var dir = Direction(data.angle);
        fighter.CurrentMoveVec = Utils.toVec3(dir);
        fighter.colliderMoveRatio = 1;
        GiveInput(fighter, CHARACTER_ACTION.ACTION_WALK, Ground(data.locX, data.locY), dir);
    }

    public void UpdatePlayerStop(OutMoveStop data)
    {
        if (BattleHero == null)
            return;
        if (!IsLocal(data.playerId))
        {
            GiveInput(FindRemote(data.playerId), CHARACTER_ACTION.ACTION_STAND, Ground(data.locX, data.locY));
            return;
        }
        if (data.indexId == 0)
            return;
        lastApplyIndex = data.indexId;
        onPlayerPosHandler(Ground(data.locX, data.locY), default, data.delayTime);
    }

    public void UpdateMoveCollide(OutMoveCollide data)
    {
        if (BattleHero == null || FindRemote(data.playerId) is not { } fighter)
            return;
        var pos = Ground(data.locX, data.locY);
        var speed = Ground(data.speedX, data.speedY);
        if (RakNetManager.recievDelayTime < StaleCollisionMs)
            pos += speed * DelaySeconds;
        fighter.colliderMoveRatio = Vector3.Dot(Mathx.Normalize(speed), fighter.CurrentMoveVec);
        fighter.position = pos;
        fighter.Acctime = RakNetManager.currentTime;
    }

    public void UpdateCharacterServerPos(OutLocSync data)
    {
        if (BattleHero == null)
            return;
        if (IsLocal(data.playerId) && (unansweredReports == 0 || --unansweredReports > 0))
            return;
        if (FindFighter(data.playerId) is not { AgentHumanCtrl: { IsDestroyed: false } agent } fighter)
            return;
        if (RakNetManager.recievDelayTime > StaleCorrectionMs)
            return;

        var server = Ground(data.locX, data.locY);
        var gap = Vector3.Distance(Utils.NewY(agent.Position, 0), server);
        if (gap <= ToleranceMetres)
            return;
        var target = server + Utils.NewY(fighter.MoveDir, 0) * DelaySeconds;
        fighter.position = target;
        Log.Write("Fix Character {0} Pos with server magnitude {1}, new pos {2}!", data.playerId, gap, target);
    }

    public void UpdatePlayerSimpleInfo(OutPlayerSimpleInfo data)
    {
        if (BattleHero == null)
            return;
        var isLocal = IsLocal(data.playerId);
        if (isLocal)
            Model.instance().DelayTime.Raise();
        if (RakNetManager.recievDelayTime > StaleSnapshotMs || FindFighter(data.playerId) is not { IsRolling: false } fighter)
            return;

        var pos = Ground(data.locX, data.locY) / TenthsPerMetre + fighter.MoveDir * Math.Max(DelaySeconds, 0);
        if (!isLocal)
            fixOtherCharacterPosTorlerance(pos, fighter);
        else if (data.indexId == changeStateIndex)
            fixPlayerPosTorlerance(pos);
    }

    private void onPlayerPosHandler(Vector3 newPos, Vector2 moveDir, int sendDelayTime)
    {
        var lagMs = sendDelayTime + RakNetManager.recievDelayTime;

        // The counter wraps.
        if (lagMs > StaleStopMs || (short)(changeStateIndex - lastApplyIndex) >= 2)
        {
            Log.Write("discard lag package!");
            return;
        }
        fixPlayerPosTorlerance(newPos + Utils.toVec3(moveDir) * (lagMs / 1000f * BattleHero!.CSpd));
    }

    private void fixPlayerPosTorlerance(Vector3 newPos)
    {
        if (BattleHero is not { IsRolling: false, model: { IsDestroyed: false } model })
            return;
        var local = Utils.NewY(model.Position, 0);
        if (Vector3.Distance(newPos, local) <= ToleranceMetres)
            return;
        if (unansweredReports != 0 && RakNetManager.currentTime - lastReportTime <= ReportIntervalMs)
            return;
        unansweredReports++;
        lastReportTime = RakNetManager.currentTime;
        Send(new InLocSync { locX = local.X, locY = local.Z });
        Log.Write("send In location sync, local pos {0}, isRolling: {1}!", local, BattleHero.IsRolling);
    }

    private static void fixOtherCharacterPosTorlerance(Vector3 newPos, BattleCharacterBase charData)
    {
        if (!charData.agent.IsAlive())
            return;
        var gapSquared = Utils.NewY(newPos - charData.agent.Position, 0).LengthSquared();
        if (gapSquared <= RemoteSnapMetres * RemoteSnapMetres)
            return;
        charData.position = newPos;
        Log.Write("Character {0} fix pos from outupdate with {1}!", charData.unitId, gapSquared);
    }
}
