using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Content;
using Vyr.Controls;
using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>A boss: it enters with a camera of its own, and warns, turns and strikes as the server says.</summary>
public sealed class AgentBoss : AgentMachine
{
    private const string EntranceCamera = "SceneEntities/Scene_Boss_Brush_SceneCamera";

    // Metres. The capsule reaches this far beyond the boss's height.
    private const float CapsuleOverhang = 4.5f;
    private const float ChestOffset = 1.5f;

    public ComponentBossAnimator bossAnimator { get; set; } = null!;

    public ComponentBossInputLogic inputLogic { get; set; } = null!;

    /// <summary>The HP bar.</summary>
    public IHealthBar? health { get; set; }

    public ComponentBossRenderer? Renderer { get; set; }

    public override Vector3 ChestPosition => Position + (Forward + Object.Up) * ChestOffset;

    protected override ComponentRootRenderer? Body => Renderer;

    protected override int max_frame => 5;

    public override bool IsEnemy(Agent? target) => target is not { IsDestroyed: false } || (target is AgentHuman && target.Camp != Camp);

    /// <summary>A boss can't hide. The frustum test would miss it for its size, and while the entrance camera looks at it.</summary>
    public override bool checkVisibility() => true;

    /// <summary>A boss is never drawn as a ghost.</summary>
    public override void SetSemivisible(bool on) { }

    public override Color GetRimColor() => ENEMY_SEE_THROUGH;

    public override void ExecuteInput(ServerCharacterInput input)
    {
        var cast = input.data as SkillActionData;
        if (cast != null && input.actionId == CHARACTER_ACTION.ACTION_ABILITYSTART)
            bossAnimator.DoAbilityAction(cast);
        else if (cast != null && input.actionId == CHARACTER_ACTION.ACTION_ABILITYWARN)
            Warn(cast);
        else
            base.ExecuteInput(input);
    }

    /// <summary>A player who rejoins has seen the entrance. The camera gives the input back when it ends.</summary>
    public override void ShowBrushEffect()
    {
        bossAnimator.SkipBrush(BattleDataMgr.isRecoverBattle);
        if (BattleDataMgr.isRecoverBattle || GetLogicData()?.NpcConfigData is not { BrushPerformance: > 0 } row)
            return;
        if (Asset.Instantiate(EntranceCamera, null) != null)
            PlayerInputAdapter.GetInstance().Pause(true);
        Perform(row.BrushPerformance); // Its siren is heard only if a camera sees the boss.
    }

    public override void ShowDeathEffect() => Perform(GetLogicData()?.NpcConfigData?.DiePerformance);

    protected override void FindParts()
    {
        AgentHeight = (Get<CapsuleCollider>()?.Height ?? CapsuleOverhang) - CapsuleOverhang;
        bossAnimator = Object.GetOrAdd<ComponentBossAnimator>();
        inputLogic = Object.GetOrAdd<ComponentBossInputLogic>();
        health = IBattleScreen.Current.AddHealthBar(Object);
        Renderer = Get<ComponentBossRenderer>();
    }

    private void Warn(SkillActionData cast)
    {
        var warning = AgentActionFactory.Create<AgentActionAbilityWarn>();
        warning.skillData = cast.SkillOwner;
        warning.CurrentSkillAction = cast;
        warning.Data = ShowWarning(cast);
        ActionAdd(warning);
    }

    /// <summary>Marks the ground, and answers where the attack will go; null for a skill that gives no warning.</summary>
    private Vector3? ShowWarning(SkillActionData cast)
    {
        if (cast.SkillOwner is not { SkillPerformance: { WarningPerformace: > 0 and var performanceId } } skill)
            return null;
        if (skill.SkillTargetType != SkillTargetType.Target_Area)
        {
            // The mark shows where the boss will face, not where it faces while it still turns.
            if (PrefabHelper.instance.CastPerformanceEffect(performanceId, skill.Owner, true)?.Get<PoolableParticleRecycle>() is { } mark)
            {
                mark.isFollowParentRot = false;
                mark.Object.Rotation = mark.OriginRotation = Mathx.LookRotation(startDir);
            }
            return startDir;
        }
        PrefabHelper.instance.CastPerformanceEffect(performanceId, cast.DestPos, false);
        return cast.DestPos - (skill.Owner?.position ?? Position);
    }
}

/// <summary>Stands where a fighter has its input logic. A boss takes its orders from the server, so it has none.</summary>
public sealed class ComponentBossInputLogic : CBehaviourBase;
