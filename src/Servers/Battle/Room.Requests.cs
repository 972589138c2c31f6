using Vyr.Battle;
using Vyr.Protocol;

namespace Vyr.Servers.Battle;

/// <summary>Turns the clients' requests into calls of the rules, which check them as they check a bot's.</summary>
internal sealed partial class Room
{
    private void Serve(RoomConnection client)
    {
        while (client.Requests.TryDequeue(out var request))
        {
            if (request is not (InPing or InLocSync))
                client.Fighter.LastActMs = NowMs;
            var isUnderstood = ServeSession(client, request)
                || client.Stage >= ClientStage.Informed && Mode.Serve(client, request)
                || client.Stage == ClientStage.Playing && ServeFighter(client, client.Fighter, request);
            if (!isUnderstood)
                client.Complain($"an unexpected {request.GetType().Name}");
        }
    }

    private bool ServeSession(RoomConnection client, BaseMessage request)
    {
        switch (request)
        {
            case InPing:
                client.Send(new OutPong());
                break;
            case InGetRoomDetailInfo when client.Stage == ClientStage.LoggedIn:
                Inform(client);
                break;
            case InClientInit when client.Stage == ClientStage.Informed:
                Initialize(client);
                break;
            case InGetSkillActionInfo when client.Stage == ClientStage.Initialized:
                HandOver(client);
                break;
            case InGetRoomStatistInfo when client.Stage >= ClientStage.Informed:
                client.Send(DescribeStatistics());
                break;
            case InGetRoomRoundTime:
                client.Send(new OutGetRoomRoundTime { roundTime = (uint)RoundTimeMs });
                break;
            case InGMRunScript command:
                client.Send(new OutGMRunScript { result = AnswerScript(client, command.script) });
                break;
            case InLogout:
                Leave(client);
                break;
            default:
                return false;
        }
        return true;
    }

    /// <returns>False for what no honest client asks, such as a skill that its fighter lacks.</returns>
    private bool ServeFighter(RoomConnection client, Fighter fighter, BaseMessage request)
    {
        switch (request)
        {
            case InMove move:
                fighter.MoveIndex = move.indexId;
                Movement.Adopt(fighter, new(move.locX, move.locY));
                Movement.Walk(fighter, move.angle);
                break;
            case InMoveStop stop:
                fighter.MoveIndex = stop.indexId;
                Movement.Adopt(fighter, new(stop.locX, stop.locY));
                Movement.Stop(fighter, isReported: true);
                break;
            case InLocSync sync:
                Movement.Adopt(fighter, new(sync.locX, sync.locY));
                client.Send(new OutLocSync { playerId = fighter.Id, locX = fighter.Position.X, locY = fighter.Position.Y });
                break;
            case InWeaponLiftUp lift:
                Guns.Aim(fighter, lift.angle);
                break;
            case InWeaponMove turn:
                if (fighter.IsAiming)
                    Guns.Aim(fighter, turn.angle);
                break;
            case InWeaponPutDown:
                Guns.Lower(fighter);
                break;
            case InDoShoot shot:
                if (!Guns.Shoot(fighter, shot.angle, new Vector2(shot.fixX, shot.fixY) / 10))
                    Guns.CorrectMagazine(fighter);
                break;
            case InReloadGun:
                Guns.Reload(fighter);
                break;
            case InChangeWeapon change:
                return Guns.Switch(fighter, change.weaponId);
            case InCastSkillAction cast:
                return Casts.Request(fighter, cast.skillId, comboStep: 1, cast.args);
            case InCastSkillActionCombo combo:
                return Casts.Request(fighter, combo.skillId, combo.comboIndex, combo.args);
            case InCastSkillActionNextExt next:
                Casts.ReportDash(fighter, next.id, new(next.args[1], next.args[2]));
                break;
            case InDoActionProcessExt { process: (byte)E_SkillActionPhase.Cancel } cancel:
                Casts.RequestCancel(fighter, cancel.modelId);
                break;
            case InDriveMecha ride:
                Mechas.Board(fighter, ride.triggerId);
                break;
            case InDiscardMecha:
                Mechas.RequestLeave(fighter);
                break;
            case InChoiceGrowAltTalent choice:
                return Talents.Choose(fighter, choice.expLv, choice.talentIndex);
            case InChangeHero change:
                if (!Respawns.ChooseHero(fighter, (int)change.heroId, (int)change.skinId))
                    client.Send(new OutChangeHeroFail());
                break;
            default:
                return false;
        }
        return true;
    }
}
