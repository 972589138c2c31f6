using Vyr.Lobby;

namespace Vyr.Tutorial;

// The hints that point at controls: a still hand in the lobby, an animated pointer in battle.
public sealed partial class GuideUI
{
    /// <summary>In world units: below this height the still hand comes from above.</summary>
    private const float LowOnScreen = -0.18f;

    private const string DragEffect = "drag";

    private static readonly Vector3 Turned = new(0, 0, 17);

    public SceneObject gestureTips = null!;
    public SceneObject handUp = null!;
    public SceneObject handDowm = null!;

    /// <summary>The template of the animated pointer.</summary>
    public SceneObject gestureDynamicsTips = null!;

    public SceneObject aperture = null!;
    public Animator? gestureDynamicsAnimator;

    [NotAuthored] public SceneObject? copyGestureDynamics;
    [NotAuthored] public SceneObject? copyAperture;

    /// <summary>Sticks are nearly invisible in play. These are drawn in full while the pointer is on them.</summary>
    private readonly List<(Widget Widget, float Alpha)> brightened = [];

    /// <summary>The still hand, turned for the height at which it is.</summary>
    public SceneObject GestureTips
    {
        get
        {
            var isLow = gestureTips.Position.Y < LowOnScreen;
            handUp.SetActive(isLow);
            handDowm.SetActive(!isLow);
            return gestureTips;
        }
    }

    /// <summary>Puts the animated pointer on a control.</summary>
    public void ShowAnimation(GuideTypeEnum type, SceneObject? control)
    {
        if (gestureDynamicsAnimator == null || !control.IsAlive())
            return;
        HideCopy();
        // The copy dies with the page that it was last put on.
        if (!copyGestureDynamics.IsAlive())
            copyGestureDynamics = gestureDynamicsTips.Clone(Object);
        copyAperture = copyGestureDynamics.Find("aperture")!;
        copyGestureDynamics.SetParent(type == GuideTypeEnum.Shoot ? control.Parent : control, keepWorld: false);
        copyGestureDynamics.LocalPosition = Vector3.Zero;
        copyAperture.LocalEuler = type == GuideTypeEnum.Move2 ? Vector3.Zero : Turned;
        copyAperture.LocalPosition = type switch
        {
            GuideTypeEnum.AutoShoot => new(129, 39, 0),
            GuideTypeEnum.Shoot or GuideTypeEnum.SniperShoot => new(122, 31, 0),
            GuideTypeEnum.Roll => new(121, 36, 0),
            GuideTypeEnum.Reload => new(124, 29, 0),
            GuideTypeEnum.Grenade => new(123, 33, 0),
            GuideTypeEnum.Move2 => new(-114, 37, 0),
            _ => aperture.LocalPosition,
        };
        Brighten(control);
        copyGestureDynamics.SetActive(true);
        copyAperture.Get<Animator>()!.SetInt("GuideType", (int)type);
    }

    public void HideAnimation()
    {
        HideCopy();
        gestureDynamicsTips.SetActive(false);
    }

    public void SetShowEffect(SceneObject control) => GuideM.ShowEffect(DragEffect, control.Parent);

    public void SetHideEffect() => GuideM.HideEffect(DragEffect);

    public void OnRightJoystickPressed(SceneObject? go, bool isPressed) => GuideM.EffectActive(DragEffect, isPressed);

    public void ShowGuideJoystick()
    {
        guideJoystick.SetActive(true);
        guideJoystick.Get<GuideJoystick>()!.ShowGuideJoystick();
    }

    public void HideGuideJoystick()
    {
        guideJoystick.SetActive(false);
        mPanel.Object.SetActive(true);
    }

    private void Brighten(SceneObject control)
    {
        for (var at = control.Parent; at != null; at = at.Parent)
        {
            if (at.Get<Widget>() is not { Alpha: < 1 } faint)
                continue;
            brightened.Add((faint, faint.Alpha));
            faint.Alpha = 1;
        }
    }

    private void HideCopy()
    {
        copyGestureDynamics.OrNull()?.SetActive(false);
        foreach (var (widget, alpha) in brightened)
            if (widget.IsAlive())
                widget.Alpha = alpha;
        brightened.Clear();
    }
}
