using System.Globalization;
using Vyr.Battle.Map;
using Vyr.Battle.Skills;
using Vyr.Tables;

namespace Vyr.Tutorial;

// The second tutorial's traps: fire vents, a mine and quicksand. An invisible announcer before each shows its tip.
public sealed partial class PlayerNewbieInputLogic
{
    // Fixed ids of the map's entities.
    internal const uint FireZoneId = 200;
    private const uint FirstVentId = 26, SecondVentId = 27, MineId = 28, SandId = 29;
    private const uint MineAnnouncerId = 201, SandAnnouncerId = 202, FireAnnouncerId = 203;

    private const int MineTriggerId = 850002, VentTriggerId = 850003, SandTriggerId = 852005;
    private const int SlowSkillId = 523008, SlowEffectId = 720012;

    private const int fireHurt = 10, bombHurt = 100;
    private const float bombRadius = 5;
    private const float BurnIntervalSeconds = 0.2f, FuseSeconds = 1, SandSeconds = 12;

    private bool isStayInFireZone;
    private float stayInfireTime;

    /// <summary>Seconds until the vents flare up again.</summary>
    private float triggerInfireTime;

    /// <summary>The mine while its fuse burns.</summary>
    private MapEntity? bombEntity;

    private float stayInBombZoneTime;

    private bool isInSlowZone;
    private bool isSlowTrigger;
    private float slowStartTime;

    private static bool HasTraps => NewbieScene.Instance != null && !NewbieUnitTest.IsFirstTutorial;
    private static NewbieBattleDataMgr Tutorial => NewbieBattleDataMgr.Instance;

    private static float VentIntervalSeconds =>
        float.Parse(TriggersCfgMgr.instance.GetConfig(VentTriggerId)?.CdTime ?? "0", CultureInfo.InvariantCulture) / 1000;

    protected override void WhenTriggerEntered(Collider other)
    {
        if (TrapOf(other) is not { } entity)
            return;
        var tips = NewbieBattleShow.instance;
        if (entity.FixedId is MineId or SandId or FireZoneId or MineAnnouncerId or SandAnnouncerId or FireAnnouncerId)
            tips?.HideNewbieTips();
        switch (entity.FixedId)
        {
            case MineId when bombEntity == null:
                bombEntity = entity;
                entity.Trigger();
                break;
            case SandId when !isInSlowZone:
                SlowDown();
                break;
            case FireZoneId:
                isStayInFireZone = true;
                triggerInfireTime = 0;
                Tutorial.FindEntity(FirstVentId)?.Trigger();
                Tutorial.FindEntity(SecondVentId)?.Trigger();
                break;
            case MineAnnouncerId:
                entity.Destroy();
                tips?.ShowMapEntityTips(MineTriggerId, Tutorial.FindEntity(MineId));
                break;
            case SandAnnouncerId:
                isSlowTrigger = true;
                slowStartTime = 0;
                Tutorial.SpawnEntity(SandId);
                tips?.ShowMapEntityTips(SandTriggerId, Tutorial.FindEntity(SandId));
                entity.Destroy();
                break;
            case FireAnnouncerId:
                entity.Destroy();
                tips?.ShowMapEntityTips(VentTriggerId, Tutorial.FindEntity(FirstVentId));
                tips?.ShowMapEntityTips(VentTriggerId, Tutorial.FindEntity(SecondVentId));
                break;
        }
    }

    protected override void WhenTriggerLeft(Collider other)
    {
        var id = TrapOf(other)?.FixedId;
        if (id == FireZoneId)
            isStayInFireZone = false;
        else if (id == SandId)
            LeaveSand();
    }

    /// <summary>An entity's body box reports too; only its trigger volume counts.</summary>
    private MapEntity? TrapOf(Collider trigger) =>
        HasTraps && Hero != null && trigger.Object.GetInParents<MapEntityCtrl>() is { } view && view.TriggerCollider == trigger
            ? view.logicalEntityData
            : null;

    private void UpdateTraps()
    {
        // A zone that is removed reports no exit.
        if (isStayInFireZone && !Tutorial.IsShown(FireZoneId))
            isStayInFireZone = false;
        if (isInSlowZone && !Tutorial.IsShown(SandId))
            LeaveSand();

        if (isStayInFireZone)
            Burn();
        if (bombEntity != null && (stayInBombZoneTime += Clock.FrameTime) > FuseSeconds)
            Explode(bombEntity);
        if (!isSlowTrigger || (slowStartTime += Clock.FrameTime) <= SandSeconds || !isInSlowZone)
            return;
        isSlowTrigger = false;
        Tutorial.DestroyEntity(SandId);
        LeaveSand();
    }

    private void Burn()
    {
        stayInfireTime += Clock.FrameTime;
        if (stayInfireTime > BurnIntervalSeconds)
        {
            stayInfireTime = 0;
            Suffer(fireHurt);
        }
        triggerInfireTime -= Clock.FrameTime;
        if (triggerInfireTime > 0)
            return;
        triggerInfireTime = VentIntervalSeconds;
        Tutorial.FindEntity(FirstVentId)?.TriggerSkill();
        Tutorial.FindEntity(SecondVentId)?.TriggerSkill();
    }

    private void Explode(MapEntity mine)
    {
        bombEntity = null;
        stayInBombZoneTime = 0;
        if (Vector3.Distance(HumanAgent.Position, mine.position) <= bombRadius)
            Suffer(bombHurt);
        mine.TriggerSkill();
    }

    private void Suffer(int damage)
    {
        if (Hero is not { IsDead: false })
            return;
        HumanAgent.AddInjury(damage, Vector3.Zero);
        Hurt(damage);
    }

    private void SlowDown()
    {
        isInSlowZone = true;
        var slow = new SkillEffectData(SlowEffectId, SlowEffectId, 1) { Owner = new SkillData(SlowSkillId, SlowSkillId, 1) };
        AgentsAttributeManager.UpdateAgentBuffAttribute(null, slow, Hero, null, null);
    }

    private void LeaveSand()
    {
        isInSlowZone = false;
        if (Hero is { } hero && hero.GetBuffById(SlowEffectId) != null)
            AgentsAttributeManager.RemoveAgentBuffAttribute(SlowEffectId, hero, null);
    }
}
