using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Controls;
using Vyr.Lobby;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Actors;

/// <summary>The base of the parts that steer a fighter: the player, the room server or a lesson's script.</summary>
public class ComponentPlayer : CBehaviourBase;

/// <summary>Ties the local fighter to the player's input, and reports the map triggers that it walks into.</summary>
public class ComponentPlayerOwner : ComponentPlayer
{
    /// <summary>For the collision tests of the player's skills.</summary>
    public readonly RaycastHits RayCaster = new();

    public PlayerInputLogic? Logic { get; set; }

    public AgentHuman Owner { get; set; } = null!;

    public void SetLogic(PlayerInputLogic logic)
    {
        Logic = logic;
        logic.Initialize();
    }

    /// <summary>Turns a stick direction (x right, z up the screen) into the world.</summary>
    public Vector3 CaclInputDirection(Vector3 dir) =>
        GameCamera.Instance is { } camera ? Mathx.LookRotation(Utils.NewY(camera.CameraForward, 0)).Rotate(dir) : dir;

    protected override void WhenCreated() => Owner = Get<AgentHuman>()!;

    // The tip only informs: the server decides about the pick-up.
    protected override void WhenTriggerEntered(Collider other)
    {
        if (EntityOf(other) is not { } entity)
            return;
        if (ReasonToLeave(entity) is { } tip)
            Model.instance().BattleHeroTipsUpdate.Dispatch(Object, E_FlyTextType.tips, Language.GetValue(tip), Vector3.Zero);
        Owner.EnterTrigger(entity);
    }

    protected override void WhenTriggerLeft(Collider other)
    {
        if (EntityOf(other) is { } entity)
            Owner.LeaveTrigger(entity);
    }

    private static MapEntityCtrl? EntityOf(Collider trigger) => trigger.Object.Parent?.Get<MapEntityCtrl>();

    private static bool IsGrenadeSupply(MapEntityCtrl entity) => (MapEntityType)entity.modelId
        is MapEntityType.smallFlashBox or MapEntityType.smallGrenadeBox or MapEntityType.smallNapalmBox;

    private static bool IsHealthSupply(MapEntityCtrl entity) => (MapEntityType)entity.modelId
        is MapEntityType.smallMedicalBox or MapEntityType.midMedicalBox or MapEntityType.bigMedicalBox;

    /// <summary>The text that says why a supply is of no use now, or null.</summary>
    private string? ReasonToLeave(MapEntityCtrl entity)
    {
        var grenades = Owner.logicalData?.owner?.GetBombInfo((int)GlobalVarCfgMgr.GRENADE_ITEMID)?.remained ?? 0;
        if (IsGrenadeSupply(entity) && grenades >= (int)GlobalVarCfgMgr.MAX_CARRY_GRENADE_NUM)
            return "FlyTextTips_CarryEnuough";
        if (IsHealthSupply(entity) && Owner.HealthComponent is { IsFull: true })
            return "FlyTextTips_BloodEnuough";
        return null;
    }
}
