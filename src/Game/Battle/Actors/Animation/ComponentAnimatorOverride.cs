using Vyr.Battle.Skills;
using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>
/// All fighters share one controller, written for a rifle. This part swaps in the clips of the fighter's own body and gun.
/// </summary>
public sealed class ComponentAnimatorOverride : CBehaviourBase
{
    private const string BasePrefix = "Rifles";

    private Animator? animator;
    private SimActor? m_SimActor;
    private AnimationClipOverrides? m_ClipOverrides;

    private OverrideController? m_OverrideController => animator?.Controller as OverrideController;

    public void ReplaceWeaponClip(IReadOnlyDictionary<string, AnimationClip> clips, string newAnimPrefix)
    {
        if (ReadOverrides() is not { } overrides)
            return;
        foreach (var clip in clips.Values)
            overrides[clip.Name.Replace(newAnimPrefix, BasePrefix)] = clip;
        m_OverrideController?.ApplyOverrides(overrides);
    }

    /// <summary>Each clip replaces the controller's clip of the same name.</summary>
    public void ReplaceClip(AnimationClip?[] clips)
    {
        if (clips.Length == 0 || ReadOverrides() is not { } overrides)
            return;
        foreach (var clip in clips)
        {
            if (clip.IsAlive())
                overrides[clip.Name] = clip;
            else
                Log.Write(LogLevel.ERROR, "Try to Replace null Clip!");
        }
        m_OverrideController?.ApplyOverrides(overrides);
    }

    public AnimationClip? getClip(SkillActionData? action, int performanceId) =>
        PrefabHelper.GetPrefabActionByPerformanceId(performanceId) is { } row
            ? m_SimActor?.GetClipByName(row.Name, row.WeaponAnimation > 0)
            : null;

    public override void Recycle() => m_ClipOverrides = null;

    protected override void WhenCreated()
    {
        animator = Get<Animator>();
        m_SimActor = Get<SimActor>();
    }

    private AnimationClipOverrides? ReadOverrides()
    {
        if (m_OverrideController is not { } controller)
            return null;
        if (m_ClipOverrides == null)
            controller.GetOverrides(m_ClipOverrides = new(controller.OverrideCount));
        return m_ClipOverrides;
    }
}

/// <summary>A controller's clips with their replacements, by the name of the base clip. Unknown names are ignored.</summary>
public sealed class AnimationClipOverrides(int capacity) : List<(AnimationClip Base, AnimationClip? Replacement)>(capacity)
{
    public AnimationClip? this[string name]
    {
        get => IndexOf(name) is >= 0 and var index ? this[index].Replacement : null;
        set
        {
            if (IndexOf(name) is >= 0 and var index)
                this[index] = (this[index].Base, value);
        }
    }

    private int IndexOf(string name) => FindIndex(pair => pair.Base.Name == name);
}
