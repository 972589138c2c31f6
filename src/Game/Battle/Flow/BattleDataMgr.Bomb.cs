/*
 * Keeps roomBombData in step with the server's messages. InitBombModeEntities creates the bomb,
 * and until then the other methods do nothing. Picking up, throwing and dropping change its owner,
 * place and status directly, while planting and defusing arrive as skill phases through
 * OperateBomb. In these methods the owner and place are set before the status, so that a change of
 * status finds them up to date.
 */
using System.Globalization;
using Vyr.Battle.Actors;
using Vyr.Battle.Map;
using Vyr.Battle.Skills;
using Vyr.Protocol;
using Vyr.Tables;
using static Vyr.Battle.Flow.ChatItemRenderData;

namespace Vyr.Battle.Flow;

/// <summary>The bomb: carried, thrown, dropped, planted, defused or blown up.</summary>
public sealed partial class BattleDataMgr
{
    public void InitBombModeEntities(OutRoomBombInfo data)
    {
        var place = Ground(data.locX, data.locY);
        // The bomb is created once; a later message updates the same object. Without a valid
        // trigger row there is no bomb, and the method ends below.
        if (roomBombData == null && BombRow() is { } row)
            roomBombData = new(data.bombId, row, place);
        if (roomBombData is not { } bomb)
            return;
        bomb.position = place;
        // Player 0 means that nobody carries the bomb. The owner is left as it was then, and also
        // when the fighter isn't known.
        if (data.playerId != 0 && FindFighter(data.playerId) is { } carrier)
            bomb.Owner = carrier;

        // The message's own list is emptied after the frame, and must not count for a later planting.
        bomb.StatusValue = data.value;
        bomb.BombCamp = data.bombCampId;
        bomb.InitModel();
        // Status is set while StatusValue still holds the message's values, which are emptied
        // right after.
        bomb.Status = (E_RoomBombStatus)data.status;
        bomb.StatusValue = [];
    }

    public void UpdateBuryBombCamp(OutChangeBombCampId data) => roomBombData?.BombCamp = data.bombCampId;

    public void ObtainRoomBomb(OutObtainRoomBomb data)
    {
        if (roomBombData is not { } bomb)
            return;
        if (FindFighter(data.playerId) is { } carrier)
            bomb.Owner = carrier;
        bomb.Status = E_RoomBombStatus.Equip;
        // If the carrier wasn't found, the message goes out with the previous owner, who may be
        // null.
        dispatchBattleMessage(ChatType.BombPickUp, 0, bomb.Owner);
    }

    public void ThrowRoomBomb(OutThrowRoomBomb data)
    {
        if (roomBombData is not { } bomb)
            return;
        // Has to come before DropBomb, which clears the owner that the message names.
        dispatchBattleMessage(ChatType.BombThrow, 0, bomb.Owner);
        DropBomb(bomb, Ground(data.locX, data.locY));
        GiveInput(FindFighter(data.playerId), CHARACTER_ACTION.ACTION_THROWBOMB);
    }

    public void DropRoomBomb(OutDropRoomBomb data)
    {
        // Unlike a throw, a drop sends no chat message and gives the fighter no input.
        if (roomBombData is { } bomb)
            DropBomb(bomb, Ground(data.locX, data.locY));
    }

    public void RoomBombExploded(OutRoomBombExplode data) => roomBombData?.Status = E_RoomBombStatus.Exploded;

    /// <summary>Planting and defusing are skills, and the bomb follows their phases.</summary>
    private void OperateBomb(SkillActionData action, E_SkillActionPhase phase, List<float> args)
    {
        // Skills whose mode type is None have nothing to do with the bomb.
        if (roomBombData is not { } bomb || action.SkillOwner is not { MapModeSkillType: not E_MapModeSkillType.None } skill)
            return;
        // Any other mode skill that gets here is treated as defusing.
        var plants = skill.MapModeSkillType == E_MapModeSkillType.PutCFourBomb;
        // The fighter who starts or breaks off the work becomes the owner before OperateStatus
        // changes.
        if (phase is E_SkillActionPhase.Active or E_SkillActionPhase.Cancel && skill.Owner is BattleCharacterBase fighter)
            bomb.Owner = fighter;
        switch (phase)
        {
            case E_SkillActionPhase.Active when plants:
                // The table has milliseconds and the bomb takes seconds: 3500 becomes 3.5.
                bomb.PutRoomBombTime = action.ConfigData.ActiveTime / 1000f;
                bomb.OperateStatus = E_Operate.PutEnter;
                break;
            case E_SkillActionPhase.Active:
                bomb.DigRoomBombTime = action.ConfigData.ActiveTime / 1000f;
                bomb.OperateStatus = E_Operate.DigEnter;
                break;
            case E_SkillActionPhase.Cancel:
                bomb.OperateStatus = plants ? E_Operate.PutLeave : E_Operate.DigLeave;
                break;
            // Recover means that the work was completed. A planted bomb takes its place from the
            // first two arguments, x and z; with fewer it stays where it was. A defused bomb isn't
            // moved.
            case E_SkillActionPhase.Recover:
                if (plants && args is [var x, var z, ..])
                    bomb.position = Ground(x, z);
                bomb.OperateStatus = E_Operate.Init;
                bomb.Status = plants ? E_RoomBombStatus.Put : E_RoomBombStatus.Failure;
                dispatchBattleMessage(plants ? ChatType.BombSetDone : ChatType.BombDefuseDone, 0, skill.Owner);
                break;
        }
    }

    private static void DropBomb(RoomBombData bomb, Vector3 place)
    {
        bomb.Owner = null;
        bomb.position = place;
        bomb.Status = E_RoomBombStatus.Idle;
    }

    /// <summary>
    /// The trigger id is stored as text among the global values. A missing, non-numeric or
    /// non-positive one gives null, and then no bomb is created.
    /// </summary>
    public static TriggersVo? BombRow() =>
        int.TryParse(GlobalVarCfgMgr.instance.GetConfig("BOMB_TRIGGER")?.VString, CultureInfo.InvariantCulture, out var id) && id >= 1
            ? TriggersCfgMgr.instance.GetConfig(id)
            : null;
}
