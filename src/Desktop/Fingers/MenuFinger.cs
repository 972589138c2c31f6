using Vyr.App;
using Vyr.Controls;
using Vyr.Tutorial;

namespace Vyr.Desktop;

/// <summary>Operates menus without a mouse: guides by key or controller, and any page's controls by controller.</summary>
internal sealed class MenuFinger(Commands commands, Situation situation)
{
    private readonly VirtualFinger finger = new();
    private readonly PadFocus focus = new(commands);

    /// <summary>A menu has consumed this frame's key, so the battle must not act on it.</summary>
    public bool HasActed { get; private set; }

    private bool IsInMenu => situation.Hero == null || situation.IsWindowOpen;

    public void Update()
    {
        var wasDown = finger.IsDown;
        finger.Lift();
        var confirmPoint = IsInMenu ? GuidePoint() : null;
        focus.Update(isWanted: IsInMenu && Commands.UsesController && confirmPoint == null);
        HasActed = !wasDown && Host.HasFocus && (situation.KeysCount || Commands.UsesController) && Act(confirmPoint);
    }

    private bool Act(Vector2? confirmPoint)
    {
        var handbookClose = CUIGuideHandbook.instance?.closeHandbookBtn.Object;
        if (commands.WentDown(BattleCommand.Settings))
        {
            if (!finger.TryPress(handbookClose) && !finger.TryPress(GuideUI.instance?.skipBtn))
                return false;
            Input.Use(Key.Escape);
            return true;
        }
        if (commands.WentDown(BattleCommand.Handbook))
            return finger.TryPress(handbookClose) || finger.TryPress(GuideUI.instance?.guideHandbookBtn);
        // The fighter doesn't roll under a window, so that key is free to confirm.
        if (commands.WentDown(BattleCommand.Roll))
            return confirmPoint is { } point ? finger.TryPress(point) : finger.TryPress(focus.Button ?? handbookClose);
        if (!commands.WentDown(BattleCommand.Cancel) || !Commands.UsesController)
            return false;
        if (finger.TryPress(handbookClose))
            return true;
        if (PopupList.Opened is { } choice)
        {
            choice.Close();
            return true;
        }
        if (situation.Hero != null)
            return false;
        GameRoot.Instance?.OnSystemEscapeClick();
        return true;
    }

    /// <summary>Where a guide waits for a tap: on its dialog or in the hole of its mask, unless something lies above.</summary>
    private static Vector2? GuidePoint()
    {
        if (GuideUI.instance is not { } overlay)
            return null;
        if (Uncovered(overlay.mDialog2Btn, overlay.mDialog2Btn.Position) is { } button)
            return button;
        var hole = overlay.mMask.ToWorld(new(overlay.maskCircle.mCenterX, overlay.maskCircle.mCenterY, 0));
        return Uncovered(overlay.mDialogMask, overlay.mDialogMask.Position) ?? Uncovered(overlay.tipCollider, hole);
    }

    private static Vector2? Uncovered(SceneObject control, Vector3 point) =>
        control.ActiveInTree && UiCamera.For(control.Layer)?.WorldToScreen(point) is { } pixel && UiCamera.At(pixel) == control
            ? pixel
            : null;
}
