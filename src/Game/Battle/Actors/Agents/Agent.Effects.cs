/*
 * Finds the hooks of a model and puts effects on them. InitHookTransform fills the table of hooks,
 * which Agent.Initialize has done before effects are shown. ShowSkillEffect and ShowBuff choose a
 * performance id, get an effect through TakeEffect and pass both to AttachEffectByPerformanceId.
 * That looks up the placement and plays the sound, and AttachEffectByConfig then places, tints,
 * activates and starts the effect.
 */
using Vyr.Battle.Skills;
using Vyr.Rendering;
using Vyr.Tables;
using Hook = Vyr.Rendering.CHARACTER_HOOK_TRANSFORM;

namespace Vyr.Battle.Actors;

/// <summary>The model's attachment points, and the effects that play on them.</summary>
public abstract partial class Agent
{
    [NotAuthored] public TransformSetup? transformSetup;

    /// <summary>The muzzle entries are null until a gun is in hand.</summary>
    public Dictionary<Hook, SceneObject?> hookTransformDic { get; set; } = [];

    /// <summary>
    /// The table copies the references as they stand after FindHooks, so the order matters and
    /// later changes in the setup don't reach it. A model without a TransformSetup gets an empty
    /// table, and FindHook then finds nothing. Bottom and Shadow share one object.
    /// </summary>
    public virtual void InitHookTransform()
    {
        transformSetup = Get<TransformSetup>();
        transformSetup?.FindHooks();
        hookTransformDic = transformSetup is not { } setup ? [] : new()
        {
            [Hook.Chest] = setup.Dummy_Chest,
            [Hook.Head] = setup.Dummy_Head,
            [Hook.LeftHand] = setup.leftHandHook,
            [Hook.RightHand] = setup.rightHandHook,
            [Hook.LeftFoot] = setup.Dummy_L_Foot,
            [Hook.RightFoot] = setup.Dummy_R_Foot,
            [Hook.LeftClavicle] = setup.Dummy_L_Clavice,
            [Hook.RightClavicle] = setup.Dummy_R_Clavice,
            [Hook.LeftCrotch] = setup.Dummy_L_Crotch,
            [Hook.RightCrotch] = setup.Dummy_R_Crotch,
            [Hook.Bottom] = setup.Dummy_Bottom,
            [Hook.WeaponMuzzle] = null,
            [Hook.LeftWeaponMuzzle] = null,
            [Hook.Shadow] = setup.Dummy_Bottom,
            [Hook.Dummy_Shoot_R] = setup.Dummy_Shoot_R,
            [Hook.Dummy_Shoot_L] = setup.Dummy_Shoot_L,
        };
    }

    /// <inheritdoc cref="TransformSetup.HideDummy"/>
    public void HideAllDummy(bool isHide) => transformSetup?.HideDummy(isHide);

    /// <summary>
    /// This agent is its own effector, so the sound, the tint and the anchor all come from it.
    /// </summary>
    public void AttachEffectByPerformanceId(int performanceId, SceneObject effect) =>
        AttachEffectByPerformanceId(performanceId, effect, this);

    /// <summary>Places an effect from the cache as the performance says, and plays the performance's sound.</summary>
    public void AttachEffectByPerformanceId(int performanceId, SceneObject effect, Agent? effector)
    {
        // An id below 1 stands for no performance. Then, or when no placement is found, the effect
        // is left as it came: not placed and not activated.
        if (performanceId < 1 || PrefabHelper.GetPrefabEffectByPerformanceId(performanceId) is not { } placement)
            return;
        if (effector is { IsDestroyed: false })
            PrefabHelper.PlaySound(PerformanceCfgMgr.instance[performanceId]!, effector.Position, struck: effector.Object);
        AttachEffectByConfig(placement, effect, effector);
    }

    /// <param name="effector">The effect follows this agent, unless the row names a hook: those are always our own.</param>
    public void AttachEffectByConfig(PrefabEffectVo prefabEffect, SceneObject effect, Agent? effector)
    {
        // Leaves before the effect is touched, so it stays inactive when the effector is null or
        // destroyed.
        if (effector is not { IsDestroyed: false })
            return;
        // AttachPart 0 anchors to the effector's own object; from 1 on, the number is cast to a
        // Hook and looked up on this agent.
        var isOnHook = prefabEffect.AttachPart >= 1;
        var anchor = isOnHook ? FindHook((Hook)prefabEffect.AttachPart, effector) : effector.Object;
        // Must come before the placing, which builds on the result: the parented effect keeps its
        // local pose, and the one without a hook keeps its own rotation.
        Utils.ResetTransformation(effect);
        if (anchor != null)
        {
            // A parented effect moves with the anchor. Otherwise it gets the anchor's position
            // once and stays there when the anchor moves on.
            if (prefabEffect.FollowPosition >= 1)
                effect.SetParent(anchor, keepWorld: false);
            else
                effect.SetPose(anchor.Position, isOnHook ? anchor.Rotation : effect.Rotation);
        }
        effect.Get<HostileTint>()?.Apply(effector.LooksHostile);
        effect.SetActive(true);

        // The level of detail goes by the agent whose anchor is used: this one for a hook, else
        // the effector.
        var isOwn = isOnHook ? IsOwner : effector.IsOwner;
        if (effect.Get<PoolableParticleRecycle>() is not { } player)
        {
            effect.Get<EccentricLODFilter>()?.SetLOD(isOwn);
            return;
        }
        // The player is set up fully before StartToPlay, and OriginRotation is read after the
        // placing so that it holds the final rotation.
        player.isFollowParentRot = prefabEffect.FollowRotation > 0;
        player.path = PrefabHelper.EffectPath(prefabEffect.PrefabName);
        player.OriginRotation = effect.Rotation;
        player.SetLOD(isOwn);
        player.StartToPlay();
    }

    /// <summary>Plays what belongs to one act of a skill effect. Null when there is nothing to show.</summary>
    protected SceneObject? ShowSkillEffect(SkillEffectData skillEffect)
    {
        // An effect with 3 acts uses the single performance for each act. With one act, or without
        // ConfigData, the comparison is false and the act performance is used.
        var performanceId =
            skillEffect.ConfigData?.EffectActtimes > 1 ? skillEffect.EffectSinglePerformance : skillEffect.EffectActPerformance;
        if (TakeEffect(performanceId) is not { } effect)
            return null;
        AttachEffectByPerformanceId(performanceId, effect);
        return effect;
    }

    /// <summary>The buff keeps the effect, so that it can stop it when it ends.</summary>
    protected void ShowBuff(SkillEffectData buff)
    {
        if (TakeEffect(buff.EffectActPerformance) is not { } effect)
            return;
        // Stays null if the effect has no PoolableParticleRecycle, so whoever ends the buff must
        // allow for that.
        buff.renderCtrl = effect.Get<PoolableParticleRecycle>();
        AttachEffectByPerformanceId(buff.EffectActPerformance, effect);
    }

    /// <summary>
    /// Null for an id below 1, without a cache, or when the cache has no such effect; both callers
    /// then show nothing.
    /// </summary>
    private static SceneObject? TakeEffect(int performanceId) =>
        performanceId < 1 ? null : SkillEffectCache.Instance?.GetEffectByPerformanceId(performanceId, true);

    /// <summary>
    /// Searches this agent's own table; the effector only lends its name to the log.
    /// </summary>
    private SceneObject? FindHook(Hook hook, Agent effector)
    {
        if (!hookTransformDic.TryGetValue(hook, out var place))
        {
            foreach (var (key, value) in hookTransformDic)
                EngineLog.Info($"key == {key}, value == {value}");
            Log.Write(LogLevel.ERROR, "{0} has no hook {1} among its {2}", effector.Name, (int)hook, hookTransformDic.Count);
        }
        // A hook can be listed and still be null, as the muzzles are without a gun. That case
        // skips the dump of the table above and logs just the error below.
        if (place.IsAlive())
            return place;
        Log.Write(LogLevel.ERROR, "Can not Find Attach Part Transform {0} on effector {1}!", (int)hook, effector.Name);
        return null;
    }
}
