using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Ui;

namespace Vyr.Controls;

/// <summary>
/// The aim stick, and the drag stick of every skill button. While it is held it reports every frame, and decides by itself when the gun
/// fires and when the aim counts as cancelled.
/// </summary>
public sealed partial class RightJoystick : ScreenStick
{
    /// <summary>The <see cref="joyStickType"/> of the aim stick.</summary>
    public const int AimType = 1;

    /// <summary>The <see cref="joyStickType"/> of a skill stick that takes its radius from its range picture.</summary>
    public const int SkillType = 2;

    private const float RangePictureReach = 0.8f;
    private const float SkillCancelRadius = 5;
    private const float ScopeCancelRadius = 40;

    /// <summary>Holds the base; at rest it lies at the origin of the knob's parent.</summary>
    public SceneObject thumbObj = null!;

    /// <summary>The base, shown while the stick is held.</summary>
    public SceneObject thumb = null!;

    /// <summary>The idle ring.</summary>
    public SceneObject circle = null!;

    /// <summary>The knob.</summary>
    public SceneObject circling = null!;

    public Sprite skillRangeObj = null!;
    public float circleRadius = 200;

    /// <summary>A knob nearer to the base has not been dragged.</summary>
    public float shootRadius = 10;

    /// <summary>The base is placed under the finger and follows it.</summary>
    public bool switchFree;

    public int joyStickType;

    /// <summary>Fire starts after <see cref="NewbieFireDelayTime"/>, wherever the knob is.</summary>
    public bool IsNewBieMode;

    // Seconds from the press until fire starts.
    public float PressFireDelayTime = 0.5f;
    public float DragFireDelayTime = 0.2f;
    public float NewbieFireDelayTime;

    /// <summary>Fire starts without a drag too, and lasts until the release.</summary>
    public bool IsPressAutoShoot = true;

    public string aimSprite = "Main_icon_fightaim";
    public string fightingSprite = "Main_icon_fighting";

    /// <summary>While it is off a press shows nothing, but still reports.</summary>
    private bool isEnabled = true;

    private bool isShowSkillTips;
    private Sprite? joyStickSprite;
    private Vector2 direction;
    private Vector3 thumbLerpTarget;
    private Vector3 thumbLocalPos;
    private Vector3 circleLocalPos;
    private float m_PressBeginTime;

    public OnVoidHandler<Vector2> onStartFire { get; } = new();
    public OnVoidHandler<Vector2> onStopFire { get; } = new();

    /// <summary>True at the press; false at every drag and at the release.</summary>
    public OnVoidHandler<bool> onSkillTips { get; } = new();

    public bool isShootRange
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            updateInShootRange();
        }
    }

    private float KnobDistance => Vector3.Distance(circling.LocalPosition, thumb.LocalPosition);

    public void StartInput() => isEnabled = true;
    public void StopInput() => isEnabled = false;

    /// <summary>The stick is frozen while the skill's tips are open.</summary>
    public void SkillTipsShow(bool isShow)
    {
        isShowSkillTips = isShow;
        if (isShow)
            ReleaseThumb();
    }

    /// <summary>Listeners hear a cancel before the stop, so that a skill is dropped rather than cast.</summary>
    public void ReleaseThumb()
    {
        if (!isCancel)
            onCancel.Raise(isCancel = true);
        FadeOut();
    }

    /// <summary>The reports follow in the next frame update.</summary>
    public void MoveThumb(Vector2 screenPoint)
    {
        var touch = ScreenToWorld(screenPoint);
        if (switchFree)
        {
            circling.Position = touch;
            PullRing(thumb, circling, circleRadius);
            thumbLerpTarget = thumb.ToLocal(touch);
        }
        else
        {
            circling.LocalPosition = thumbLerpTarget = Clamp(circling.Parent!.ToLocal(touch), circleRadius);
        }
    }

    protected override void WhenCreated()
    {
        thumbLocalPos = thumbObj.LocalPosition;
        circleLocalPos = circle.LocalPosition;
        joyStickSprite = circling.Get<Sprite>();
        if (joyStickType == SkillType)
            circleRadius = skillRangeObj.Width / 2 * RangePictureReach;
        if (joyStickType == AimType)
            return;
        dragCircle ??= circle.Get<Sprite>();
        dragCircling ??= circle.Find("SkillDragIcon")?.Get<Sprite>();
    }

    /// <summary>By now the page has had the chance to choose other pictures.</summary>
    protected override void WhenStarted() => ShowKnob();

    protected override void EachFrame()
    {
        if (isShowSkillTips || !isPressed)
            return;
        direction = thumbLerpTarget.AsVector2() / circleRadius;
        var isDraggedOut = KnobDistance >= shootRadius;
        UpdateFiring(isDraggedOut);
        UpdateCancel();
        onMove.Raise(joyStickType == AimType && !isDraggedOut ? default : direction);
    }

    private void UpdateFiring(bool isDraggedOut)
    {
        var elapsed = Clock.RealTime - m_PressBeginTime;
        if (IsNewBieMode)
            isShootRange |= elapsed >= NewbieFireDelayTime;
        else if (IsPressAutoShoot)
            isShootRange |= elapsed > (isDraggedOut ? DragFireDelayTime : PressFireDelayTime);
        else
            isShootRange = isDraggedOut && (isShootRange || elapsed > DragFireDelayTime);
    }

    internal void OnPress(bool pressed)
    {
        isPressed = pressed;
        onSkillTips.Raise(pressed);
        if (!pressed)
        {
            FadeOut();
            return;
        }
        m_PressBeginTime = Clock.RealTime;
        if (isEnabled)
            FadeIn();
        direction = thumbLerpTarget.AsVector2() / circleRadius;
        if (IsCancelAreaActive)
            IsCancelAreaNeedActive();
        if (!isDraged)
            onStart.Raise(direction);
        onMove.Raise(direction);
    }

    internal void OnDragStart() => isDraged = true;

    internal void OnDragEnd() => FadeOut();

    internal void OnDrag()
    {
        if (isShowSkillTips)
            return;
        onSkillTips.Raise(false);
        MoveThumb(TouchPosition);
        if (IsCancelAreaActive)
            IsCancelAreaNeedActive();
    }

    private void FadeIn()
    {
        if (joyStickType != AimType)
        {
            skillRangeObj.Object.SetActive(true);
            cancelRadius = SkillCancelRadius;
        }
        else if (BattleDataMgr.GetBattleHero()?.GetGunInfo() is { WeaponType: WeaponType.Lens })
        {
            cancelRadius = ScopeCancelRadius;
        }
        if (switchFree)
        {
            thumb.Position = thumbObj.Position = ScreenToWorld(TouchPosition);
            circle.SetActive(false);
        }
        thumb.SetActive(true);
        circling.SetActive(true);
    }

    private void FadeOut()
    {
        if (joyStickType != AimType)
            skillRangeObj.OrNull()?.Object.SetActive(false);
        // A cancelled skill's button would stay red until its next press.
        if (isCancel && isPressed)
            Tint(UIColors.WHITE_COLOR);
        isDraged = isCancel = isPressed = isInCancelArea = false;
        isShootRange = false;
        CancelAreaActive(false);
        onStop.Raise(direction);
        thumbLerpTarget = circling.LocalPosition = default;
        thumb.LocalPosition = thumbObj.LocalPosition = thumbLocalPos;
        circle.LocalPosition = circleLocalPos;
        thumb.SetActive(false);
        circling.SetActive(false);
        if (switchFree)
            circle.SetActive(true);
    }

    private void updateInShootRange()
    {
        (isShootRange ? onStartFire : onStopFire).Raise(direction);
        ShowKnob();
    }

    private void ShowKnob()
    {
        if (joyStickType == AimType && joyStickSprite != null)
            joyStickSprite.SpriteName = isShootRange ? fightingSprite : aimSprite;
    }
}
