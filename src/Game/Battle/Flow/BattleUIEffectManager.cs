namespace Vyr.Battle.Flow;

/// <summary>Plays the particle effects inside the battle's interface, at most one instance per template path.</summary>
public sealed class BattleUIEffectManager
{
    /// <summary>Interface units per world unit, for an effect that was authored at world scale.</summary>
    private static readonly Vector3 scaleVec = new(375.4687f);

    private readonly Dictionary<string, SceneObject> UIEffectDictionary = [];
    private readonly List<ParticleSystem> systems = [];

    public static void Play(ResBattleUIEffectConst.BattleUIEffectEnum effect, SceneObject parent)
    {
        if (BattleDataMgr.instance is not { } battle)
            return;
        var path = battle.resBattleUIEffectConst.battleUIEffect[effect];
        battle.battleUIEffectMgr.UIEffectPlay(path, Vector3.Zero, parent, isScale: true);
    }

    public static void Stop(ResBattleUIEffectConst.BattleUIEffectEnum effect)
    {
        if (BattleDataMgr.instance is { } battle)
            battle.battleUIEffectMgr.UIEffectStop(battle.resBattleUIEffectConst.battleUIEffect[effect]);
    }

    /// <summary>An effect that still runs is moved and goes on, so callers may repeat this every frame.</summary>
    public void UIEffectPlay(string uiEffectName, Vector3 pos, SceneObject? parent, bool isScale)
    {
        if ((Held(uiEffectName) ?? GetUIEffect(uiEffectName)) is not { } effect)
            return;
        UIEffectDictionary[uiEffectName] = effect;
        if (effect.Parent != parent)
            effect.SetParent(parent, keepWorld: false);
        effect.LocalPosition = pos;
        effect.LocalScale = isScale ? Vector3.One : scaleVec;
        effect.SetActive(true);
        foreach (var system in SystemsOf(effect))
            system.Play(withChildren: false);
    }

    public void UIEffectStop(string uiEffectName)
    {
        if (!UIEffectDictionary.Remove(uiEffectName, out var effect) || !effect.IsAlive())
            return;
        effect.GetInChildren<ParticleSystem>()?.Stop();
        effect.SetActive(false);
        BattleDataMgr.instance?.cache?.ReturnWithPath(uiEffectName, effect);
    }

    public SceneObject? GetUIEffect(string uiEffectName) => BattleDataMgr.instance?.cache?.GetUIEffect(uiEffectName);

    /// <summary>In seconds; 0 for an effect that isn't held.</summary>
    public float ParticleSystemLength(string uiEffectName)
    {
        if (Held(uiEffectName) is not { } effect)
            return 0;
        float longest = 0;
        foreach (var system in SystemsOf(effect))
        {
            if (!system.Emits)
                continue;
            var lifetime = Math.Max(system.LifeTime.X, system.LifeTime.Y);
            longest = Math.Max(longest, system.Delay + (system.Rate > 0 ? Math.Max(system.Duration, lifetime) : lifetime));
        }
        return longest;
    }

    private SceneObject? Held(string uiEffectName) => UIEffectDictionary.GetValueOrDefault(uiEffectName).OrNull();

    private List<ParticleSystem> SystemsOf(SceneObject effect)
    {
        systems.Clear();
        effect.GetAllInChildren(systems);
        return systems;
    }
}
