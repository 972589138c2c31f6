using Vyr.Battle.Flow;
using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>Whether the local player sees the agent: plainly, as a ghost, or not at all.</summary>
public abstract partial class Agent
{
    // Metres around the agent that count for the frustum test.
    private const float ViewMargin = 3;

    /// <summary>Raised with the new value of <see cref="IsInHideZone"/>.</summary>
    public readonly OnVoidHandler<bool> OnHideEvent = new();

    private Crosshair? crossIndicator;
    private bool isHidden;

    public bool IsInHideZone
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnHideEvent.Raise(value);
        }
    }

    /// <summary>The number of hide zones that it stands in.</summary>
    public int HideCount
    {
        get;
        set
        {
            field = value;
            IsInHideZone = value > 0;
        }
    }

    /// <summary>Seen although it stands in a hide zone.</summary>
    public bool IsExposed { get; set; }

    /// <summary>Seconds of real time.</summary>
    public float LastExposedTime { get; set; }

    /// <summary>Drawn as a ghost.</summary>
    public bool IsAlpha { get; set; }

    private static Agent? HeroAgent => BattleDataMgr.instance?.BattleHero?.agent.OrNull();

    private bool HasInvisibility => agentLogicData is BattleCharacterBase { IsInvisible: true };

    private bool IsUnderCover => IsInHideZone && !IsExposed;

    public abstract void ShowModel(bool show);

    public abstract void SetSemivisible(bool on);

    public abstract void Highlight(bool on);

    /// <summary>The colour of its silhouette behind walls.</summary>
    public abstract Color GetRimColor();

    /// <summary>Its shots and effects wear the enemy's colour.</summary>
    public bool LooksHostile => GetRimColor() == ENEMY_SEE_THROUGH;

    public virtual bool checkVisibility()
    {
        if (IsOwner || !IsAlive)
            return true;
        if (GameCamera.Instance is not { } camera || HeroAgent is not { } hero)
            return false;
        Frustum.SetupCamera(camera, Frustum.CameraFar);
        if (Frustum.SquareInFrustumFast(Position, ViewMargin) == Frustum.E_Location.Outside)
            return false;
        return !IsEnemy(hero) || !(HasInvisibility || IsUnderCover);
    }

    public virtual bool checkRenderAlpha()
    {
        if (HeroAgent is not { } hero)
            return false;
        return IsEnemy(hero) ? IsInHideZone && IsExposed : IsInHideZone || HasInvisibility;
    }

    public void AlphaAgent()
    {
        if (IsAlpha)
            return;
        IsAlpha = true;
        SetSemivisible(true);
    }

    public void CancelAlphaAgent()
    {
        IsAlpha = false;
        SetSemivisible(false);
    }

    /// <summary>The lock-on crosshair that marks this agent as the local player's target.</summary>
    public virtual void SetTargetIndicator(bool isShow)
    {
        if (!isShow)
        {
            crossIndicator.OrNull()?.Show(false);
            return;
        }
        if (agentLogicData is not { health: > 0 } || IsUnderCover)
            return;
        crossIndicator = crossIndicator.OrNull()
            ?? BattleDataMgr.instance?.cache?.GetInstanceByPath("Effects/IndicatorTarget")?.Get<Crosshair>();
        crossIndicator?.Focusing(hookTransformDic.GetValueOrDefault(CHARACTER_HOOK_TRANSFORM.Chest));
    }

    /// <summary>A model from the pool must not bring the cover of its last fighter.</summary>
    protected void ForgetVisibility()
    {
        SetTargetIndicator(false);
        CancelAlphaAgent();
        IsExposed = false;
    }

    private void UpdateVisibility()
    {
        if (checkVisibility())
        {
            if (isHidden || !IsVisible)
                SetShown(true);
            if (checkRenderAlpha())
                AlphaAgent();
            else
                CancelAlphaAgent();
        }
        // A concealed enemy is also switched off outside the view, or it would flash up for a frame as it comes in.
        else if (IsVisible || (!isHidden && (HasInvisibility || IsUnderCover)))
        {
            SetShown(false);
        }
    }

    private void SetShown(bool shown)
    {
        isHidden = !shown;
        ShowModel(shown);
        HideAllDummy(shown);
    }
}
