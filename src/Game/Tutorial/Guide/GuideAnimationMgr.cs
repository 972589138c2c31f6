namespace Vyr.Tutorial;

/// <summary>Receives the clip events of a handbook's hand: switches its pictures and has the handbook name the phase.</summary>
public sealed class GuideAnimationMgr : Component
{
    public const string handupImgStr = "UI_Guide_HandbookHandUp";
    public const string handdownImgStr = "UI_Guide_HandbookHandDown";

    public Sprite handBg = null!;

    /// <summary>Shown while the hand is lifted.</summary>
    public SceneObject thumb = null!;

    public SceneObject press = null!;
    public SceneObject? line;
    public SceneObject? titleObj;

    public void OnGuideInit()
    {
        titleObj?.SetActive(true);
        Lift(GuideHandOperateType.Init);
    }

    public void OnGuidePress()
    {
        handBg.SpriteName = handdownImgStr;
        Show(GuideHandOperateType.Press, isDown: true);
    }

    public void OnGuideDrag() => Show(GuideHandOperateType.Drag, isDown: true);

    public void OnGuideRelease() => Lift(GuideHandOperateType.Release);

    public void OnGuideAimDrag()
    {
        line?.SetActive(false);
        Show(GuideHandOperateType.AimDrag, isDown: true);
    }

    public void OnGuideShootDrag()
    {
        line?.SetActive(false);
        Show(GuideHandOperateType.ShootDrag, isDown: true);
    }

    public static void GuideTips(GuideHandOperateType phase) => CUIGuideHandbook.instance?.ShowTips(phase);

    private void Lift(GuideHandOperateType phase)
    {
        handBg.SpriteName = handupImgStr;
        line?.SetActive(false);
        Show(phase, isDown: false);
    }

    private void Show(GuideHandOperateType phase, bool isDown)
    {
        thumb.SetActive(!isDown);
        press.SetActive(isDown);
        GuideTips(phase);
    }
}
