using System.Collections;
using Vyr.App;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Weapons;
using Vyr.Tables;

namespace Vyr.Rendering;

/// <summary>A fighter's body. Its second body part, its guns and its blob shadow follow every change of look.</summary>
public sealed class ComponentHumanRenderer : ComponentRootRenderer
{
    private const float SpawnFadeSeconds = 2;
    private const float RespawnFadeSeconds = 1;

    private static readonly WaitSeconds LosingGrip = new(0.2f);
    private static readonly WaitSeconds WreckStays = new(0.5f);

    public ComponentSubRenderer? subRenderer;

    private BlobShadow? blobShadow;

    // The agent keeps asking to show the dead; a body that has faded must not get its shadow and guns back from that.
    private bool hasFadedAway;

    public AgentHuman? HumanOwner => Owner as AgentHuman;

    private ComponentWeapons? Guns => HumanOwner?.WeaponComponent;

    private bool IsMecha => HumanOwner?.logicalData is { IsMecha: true };

    public override void Activate()
    {
        base.Activate();
        subRenderer?.Activate();
        hasFadedAway = false;
        CastShadow(true);
        if (GameSettings.ShadowQuality == E_ShadowQuality.Low)
            blobShadow ??= SceneShadowManager.Instance?.GetBlobShadow(Object);
    }

    public override void Recycle()
    {
        base.Recycle();
        if (blobShadow == null || SceneShadowManager.Instance is not { } shadows)
            return;
        shadows.Return(blobShadow);
        blobShadow = null;
    }

    /// <summary>The entrance. A mecha stood there before, so it shows at once.</summary>
    public void FadeInRenderer()
    {
        if (IsMecha)
            DefaultStatus(Owner.IsAlpha);
        else
            StartFadeIn(SpawnFadeSeconds);
    }

    public override void Show(bool show)
    {
        base.Show(show);
        subRenderer?.Show(show);
        ShowShadow(show);
        Guns?.ShowWeaponModel(show && !hasFadedAway);
    }

    public override void Fadeout(float timeOffs, float invert, float duration)
    {
        base.Fadeout(timeOffs, invert, duration);
        subRenderer?.Fadeout(timeOffs, invert, duration);
        Guns?.FadeOutCurrentWeapon(timeOffs, invert, duration);
    }

    public override void SetSemivisible(bool on)
    {
        base.SetSemivisible(on);
        subRenderer?.SetSemivisible(on);
        ShowShadow(!on);
        Guns?.SemivisibleCurrentWeapon(on);
    }

    /// <summary>Guns are never highlighted.</summary>
    public override bool Highlight(bool on)
    {
        if (!base.Highlight(on))
            return false;
        subRenderer?.Highlight(on);
        Guns?.HighlightCurrentWeapon(false);
        return true;
    }

    public override void DefaultStatus(bool isSemivisible)
    {
        base.DefaultStatus(isSemivisible);
        subRenderer?.DefaultStatus(isSemivisible);
        Guns?.ShowWeaponModel(true);
        Guns?.DefaultStatus(isSemivisible);
        ShowShadow(!isSemivisible);
    }

    public override void OnActionHandler(AgentAction action)
    {
        switch (action)
        {
            case AgentActionDeath:
                StartDying(Die());
                break;
            case AgentActionReborn or AgentActionResetStatus:
                // The dropped guns are back in hand from the first moment: the fighter may fire before the fade is over.
                hasFadedAway = false;
                CastShadow(true);
                DefaultStatus(Owner.IsAlpha);
                StartFadeIn(RespawnFadeSeconds);
                break;
            case AgentActionLevelUpdate:
                ShowLevelUp();
                break;
        }
    }

    protected override void WhenCreated() => Renderer = Object.GetInChildren<SkinnedRenderer>();

    // The shadow of a hidden enemy would give it away.
    private void ShowShadow(bool show) => blobShadow.OrNull()?.Show(show && !hasFadedAway && Renderer is { Enabled: true });

    // The sun's shadow pass ignores the fade, so a faded body would leave its shadow on the ground.
    private void CastShadow(bool casts)
    {
        Renderer?.CastsShadow = casts;
        subRenderer?.Renderer?.CastsShadow = casts;
    }

    private IEnumerator Die()
    {
        yield return LosingGrip;
        Guns?.DropWeapon();
        yield return Lying;
        hasFadedAway = true;
        ShowShadow(false);
        CastShadow(IsMecha);
        if (!IsMecha)
            FadeAway();
        Guns?.ShowWeaponModel(false);
        if (!IsMecha)
            yield break;
        yield return WreckStays;
        HumanOwner?.logicalData?.RecycleModel();
    }

    private void ShowLevelUp()
    {
        var performanceId = (int)GlobalVarCfgMgr.BATTLE_LEVELUP_EFFECTID;
        if (BattleDataMgr.instance?.cache?.GetSceneEffectByPerformanceId(performanceId) is not { } effect)
            return;
        effect.GetOrAdd<PoolableParticleRecycle>();
        Owner.AttachEffectByPerformanceId(performanceId, effect);
    }
}
