using Vyr.Battle.Flow;
using Vyr.Rendering;

namespace Vyr.Battle.Skills;

/// <summary>Steers the battle's indicator for the skill's category while the local player aims.</summary>
public partial class SkillEffectSurface
{
    /// <summary>Borrowed: the battle has one of each kind.</summary>
    private SkillIndicator? indicator;

    public bool isAiming { get; private set; }
    public SkillCatagory CategoryType { get; private set; }

    public void OnActionAimEnter(Vector3 direction)
    {
        CreateIndicator();
        indicator?.Show(true);
        ModifyIndicatorParam(direction);
        isAiming = true;
    }

    /// <summary>A single-target skill takes over the enemy that the indicator has locked.</summary>
    public void OnActionAimExit(Vector3 direction)
    {
        if (!isAiming)
            return;
        StopAiming();
        if (skillData.SkillTargetType != SkillTargetType.Target_Single)
            return;
        if ((indicator as SkillTargetIndicator)?.Target.OrNull()?.agentLogicData is not { } target)
            return;
        skillData.targets.Clear();
        skillData.targets.Add(target);
    }

    /// <summary>Hides the indicator, and with it the marks on enemies.</summary>
    public void StopAiming()
    {
        if (isAiming)
            indicator.OrNull()?.Show(false);
        isAiming = false;
    }

    /// <summary>Skills that are cast by a tap have none.</summary>
    public void CreateIndicator()
    {
        CategoryType = skillData.CategoryType;
        indicator = BattleDataMgr.instance?.cache?.GetSkillIndicatorByType(CategoryType)?.Get<SkillIndicator>();
        InitIndicatorParam(skillData);
    }

    public void InitIndicatorParam(SkillData skill)
    {
        if (indicator == null)
            return;
        indicator.Init(FillSetting(indicator.GetIndicatorSetting(), skill, skill.AimingDir));
        indicator.Detect();
    }

    public void ModifyIndicatorParam(Vector3 direction)
    {
        if (indicator == null)
            return;
        FillSetting(indicator.GetIndicatorSetting(), skillData, direction);
        indicator.Detect();
    }

    private IndicatorSetting FillSetting(IndicatorSetting setting, SkillData skill, Vector3 direction)
    {
        var projectile = skill.IsProjectileSkill ? skill.ProjectileConfig : null;
        setting.agent = caster;
        setting.direction = Utils.IsTooSmall(direction) ? caster.Forward : direction;
        setting.targetRange = skill.TargetRange;
        setting.targetAngle = skill.ConfigData?.TargetAngle ?? 0;
        setting.targetArea = skill.EffectArea;
        // The setting is shared by all skills of a category, so a skill without a projectile must not inherit another's.
        setting.speed = projectile?.Speed ?? 0;
        setting.projectWidth = projectile?.ProjectWidth ?? 0;
        setting.isThrown = projectile is { ProjectLaunchAngle: > 0 };
        setting.hook = CHARACTER_HOOK_TRANSFORM.RightHand;
        return setting;
    }
}
