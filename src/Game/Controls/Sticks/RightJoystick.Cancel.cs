using Vyr.Battle.Actors;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Controls;

// An aim is cancelled while the knob is back at the base, or the finger lies in the cancel area.
public sealed partial class RightJoystick
{
    /// <summary>Has a widget, and a label "Content".</summary>
    public SceneObject cancelAreaObj = null!;

    /// <summary>A sibling of the cancel area that is put under the finger, to read the finger's place there.</summary>
    public SceneObject cancelPressObj = null!;

    public Sprite cancelBg = null!;

    // Tinted with the cancel state.
    public Sprite? dragCircle;
    public Sprite? dragCircling;

    public float cancelRadius = 20;
    public bool IsCancelAreaActive;

    private bool isCancel;
    private bool isInCancelArea;

    public OnVoidHandler<bool> onCancel { get; } = new();

    /// <summary>Whether a knob near the base cancels.</summary>
    public bool CheckAreaCancel { get; set; } = true;

    private bool IsKnobCancelling => CheckAreaCancel && KnobDistance < cancelRadius;

    private void UpdateCancel()
    {
        var isCancelled = IsKnobCancelling || isInCancelArea;
        if (isCancelled && isCancel)
            return;
        if (isCancel != isCancelled)
            onCancel.Raise(isCancel = isCancelled);
        Tint(isCancelled ? UIColors.RED_COLOR : UIColors.WHITE_COLOR);
    }

    private void Tint(Color color)
    {
        skillRangeObj.Color = cancelBg.Color = color;
        dragCircle?.Color = color;
        dragCircling?.Color = color;
    }

    private void IsCancelAreaNeedActive()
    {
        if (isShowSkillTips)
        {
            CancelAreaActive(false);
            return;
        }
        isInCancelArea = IsInCancelRelease();
        CancelAreaActive(true);
        if (isInCancelArea)
            cancelBg.Color = UIColors.RED_COLOR;
    }

    private void CancelAreaActive(bool isActive)
    {
        if (isActive && !cancelAreaObj.ActiveSelf)
            cancelAreaObj.Find("Content")!.Get<Label>()!.Text = Language.GetValue("Joystick_Cancel");
        cancelAreaObj.SetActive(isActive);
        cancelBg.Color = IsKnobCancelling ? UIColors.RED_COLOR : UIColors.WHITE_COLOR;
    }

    private bool IsInCancelRelease()
    {
        if (UiCamera.CurrentTouch == null)
            return false;
        cancelPressObj.Position = ScreenToWorld(TouchPosition);
        var distance = Vector3.Abs(cancelPressObj.LocalPosition - cancelAreaObj.LocalPosition);
        var size = cancelAreaObj.Get<Widget>()!.Size;
        return distance.X < size.X / 2 && distance.Y < size.Y / 2;
    }
}
