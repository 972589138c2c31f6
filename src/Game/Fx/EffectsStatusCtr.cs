using Vyr.App;
using Vyr.Tables;

namespace Vyr.Rendering;

/// <summary>When an effect around a lobby hero plays.</summary>
public enum UI_EffectType { UI_RoleIdle = 1, UI_RoleShow, UI_Other }

/// <summary>
/// The hero model on show in the lobby: it stands, or shows off at a touch, each with the effects and sounds of its hero and skin.
/// </summary>
public sealed class EffectsStatusCtr : Component
{
    public const string UI_ANIM_IDLE = "UI_Idle", UI_ANIM_LEISURE = "UI_Leisure", UI_ANIM_TRIGGER = "playerEffect";

    private const string MissingHook =
        "Can not Find hook transform dic on effector {0}, attach part id {1}, (hookTransformDic's count = {2})";

    private readonly Dictionary<UI_EffectType, List<SceneObject>> m_RolePerformances = [];
    private readonly Dictionary<UI_EffectType, List<string>> m_RoleSoundName = [];
    private Dictionary<CHARACTER_HOOK_TRANSFORM, SceneObject?>? hookTransformDic;
    private Animator? m_RoleAnimator;
    private CapsuleCollider? m_Collider;
    private UI_EffectType currentStatue;

    protected override void WhenCreated()
    {
        m_Collider = Get<CapsuleCollider>();
        m_RoleAnimator = Object.GetInChildren<Animator>(includeInactive: true);
    }

    /// <summary>Takes the hero's effects from the lobby's cache and attaches them to the model.</summary>
    public void Init(int heroId, int skinId, SceneObject? weapon)
    {
        if (UiModelEffectCfgMgr.instance.GetEffectsBySkinIdNHeroId(heroId, skinId) is not { } rows)
        {
            Log.Write(LogLevel.WARN, "There are no lobby effects for skin {0}", skinId);
            return;
        }
        if (hookTransformDic == null)
            initTransformSetupInfo();
        hookTransformDic!.TryAdd(CHARACTER_HOOK_TRANSFORM.WeaponShell, weapon);
        foreach (var row in rows)
        {
            var effect = PrefabHelper.GetPrefabEffectByPerformanceId(row.PerformanceId);
            AddRoleSoundNameList(row);
            if (string.IsNullOrEmpty(effect?.PrefabName))
                continue;
            if ((NScene.GetCurrentScene() as MainScene)?.cache?.GetInstanceByPath("UIs/Effects/" + effect.PrefabName) is not { } made)
                continue;
            AttachEffectByConfig(effect, made);
            ListOf(m_RolePerformances, row.Type).Add(made);
        }
    }

    public void AddRoleSoundNameList(UiModelEffectVo uiEffectConfig)
    {
        // Idle effects have no sound, which is nothing to warn of.
        if (PerformanceCfgMgr.instance.GetConfig(uiEffectConfig.PerformanceId) is { SoundId: 0 })
            return;
        if (PrefabHelper.GetSoundNameByPerformanceId(uiEffectConfig.PerformanceId) is { Length: > 0 } sound)
            ListOf(m_RoleSoundName, uiEffectConfig.Type).Add(sound);
    }

    private static List<T> ListOf<T>(Dictionary<UI_EffectType, List<T>> lists, int type)
    {
        if (!lists.TryGetValue((UI_EffectType)type, out var list))
            lists[(UI_EffectType)type] = list = [];
        return list;
    }

    public void initTransformSetupInfo()
    {
        hookTransformDic = [];
        if (Get<TransformSetup>() is not { } setup)
            return;
        foreach (var (hook, node) in (ReadOnlySpan<(CHARACTER_HOOK_TRANSFORM, SceneObject?)>)
        [
            (CHARACTER_HOOK_TRANSFORM.None, Object),
            (CHARACTER_HOOK_TRANSFORM.Head, setup.Dummy_Head),
            (CHARACTER_HOOK_TRANSFORM.LeftHand, setup.leftHandHook),
            (CHARACTER_HOOK_TRANSFORM.RightHand, setup.rightHandHook),
            (CHARACTER_HOOK_TRANSFORM.LeftFoot, setup.Dummy_L_Foot),
            (CHARACTER_HOOK_TRANSFORM.RightFoot, setup.Dummy_R_Foot),
            (CHARACTER_HOOK_TRANSFORM.LeftClavicle, setup.Dummy_L_Clavice),
            (CHARACTER_HOOK_TRANSFORM.RightClavicle, setup.Dummy_R_Clavice),
            (CHARACTER_HOOK_TRANSFORM.RightCrotch, setup.Dummy_R_Crotch),
            (CHARACTER_HOOK_TRANSFORM.LeftCrotch, setup.Dummy_L_Crotch),
            (CHARACTER_HOOK_TRANSFORM.Chest, setup.Dummy_Chest),
            (CHARACTER_HOOK_TRANSFORM.Dummy_Shoot_R, setup.Dummy_Shoot_R),
            (CHARACTER_HOOK_TRANSFORM.Dummy_Shoot_L, setup.Dummy_Shoot_L),
        ])
            hookTransformDic[hook] = node;
    }

    public void AttachEffectByConfig(PrefabEffectVo config, SceneObject effect)
    {
        Utils.ResetTransformation(effect);
        var part = config.AttachPart;
        SceneObject? hook = Object;
        if (part >= 1 && !(hookTransformDic ?? []).TryGetValue((CHARACTER_HOOK_TRANSFORM)part, out hook))
            Log.Write(LogLevel.ERROR, MissingHook, Object.Name, part, hookTransformDic?.Count ?? 0);
        if (!hook.IsAlive())
            Log.Write(LogLevel.ERROR, "Can not Find Attach Part Transform {0} on effector {1}!", part, Object.Name);
        else if (config.FollowPosition >= 1)
            effect.SetParent(hook, keepWorld: false);
        else if (part >= 1)
            effect.SetPose(hook.Position, hook.Rotation);
        else
            effect.Position = hook.Position;
        effect.SetActive(true);
    }

    /// <summary>Does nothing when the model is already in that state.</summary>
    public void Play(UI_EffectType effectType, string trigger)
    {
        if (effectType == currentStatue)
            return;
        // Set first: the cross-fade calls the old state's exit callback at once, which calls back here.
        currentStatue = effectType;
        if (m_RoleAnimator.IsAlive() && effectType is (UI_EffectType.UI_RoleShow or UI_EffectType.UI_RoleIdle))
        {
            // While it shows off it can't be turned or touched again.
            var isIdle = effectType == UI_EffectType.UI_RoleIdle;
            if (m_Collider.IsAlive())
                m_Collider.Enabled = isIdle;
            if (Get<TouchArea>() is { } area)
                area.Enabled = isIdle;
            m_RoleAnimator.CrossFade(isIdle ? UI_ANIM_IDLE : UI_ANIM_LEISURE, 0);
        }
        if (!m_RolePerformances.TryGetValue(effectType, out var effects))
            return;
        Stop();
        foreach (var sound in m_RoleSoundName.GetValueOrDefault(effectType) ?? [])
            UIAudioManager.Instance?.PlaySound(sound, 1, false);
        foreach (var effect in effects)
            effect.OrNull()?.Get<Animator>()?.SetTrigger(trigger);
    }

    public void Stop()
    {
        foreach (var effects in m_RolePerformances.Values)
        {
            foreach (var effect in effects)
            {
                if (effect.OrNull()?.Get<Animator>() is not { } animator)
                    continue;
                animator.CrossFade("null", 0);
                animator.ResetTrigger(UI_ANIM_TRIGGER);
            }
        }
        // Only its own: the click that has changed the hero still sounds.
        foreach (var sound in m_RoleSoundName.Values.SelectMany(sounds => sounds))
            UIAudioManager.Instance?.StopSound(sound);
    }

    /// <summary>The animator sends this when the show-off clip ends.</summary>
    public void OnExitLeisureAnim() => Play(UI_EffectType.UI_RoleIdle, UI_ANIM_TRIGGER);
}

/// <summary>Reports the end of the show-off state to the lobby hero.</summary>
public sealed class UILeisureAnimState : StateCallback
{
    protected override void WhenLeft(Animator animator, in StateInfo state, int layer) =>
        animator.Object.SendUp<object?>(nameof(EffectsStatusCtr.OnExitLeisureAnim), null);
}

/// <summary>Starts the particles of an effect around a lobby hero.</summary>
internal sealed class EffectPlayState : StateCallback
{
    protected override void WhenEntered(Animator animator, in StateInfo state, int layer) =>
        animator.Object.GetAllInChildren<ParticleSystem>().ForEach(particles => particles.Play(withChildren: false));
}
