using Vyr.Content;
using Vyr.Controls;
using Vyr.Rendering;
using Vyr.Ui;

namespace Vyr.Desktop;

/// <summary>
/// Locks the pointer during a fight, so that a click fires instead of touching the screen, and draws a crosshair in its place.
/// </summary>
internal sealed class Cursor(Commands commands, Situation situation, Aim aim)
{
    /// <summary>How far from the fighter the crosshair shows where a right stick points.</summary>
    private const float StickMetres = 5;

    /// <summary>How far from the middle of the screen the crosshair starts a battle, as a fraction of the screen's height.</summary>
    private const float StartDistance = 0.25f;

    private SceneObject? crosshair;

    /// <summary>The panning under which the crosshair was last drawn; null while it is hidden.</summary>
    private Vector3? lastPan;

    /// <summary>Where the crosshair was when another window took the focus.</summary>
    private Vector2? left;

    public void UpdateLock()
    {
        var isLocked = situation.IsFighting && !Input.Control;
        // Space would press again what was clicked while the pointer was free.
        if (isLocked)
            UiCamera.Selected = null;
        if (!Host.HasFocus && Input.PointerLocked)
            left = Input.MousePosition;
        Input.PointerLocked = isLocked;
        if (!Host.HasFocus)
            return;
        // The pointer returns from wherever it was needed, but the crosshair has waited.
        if (left is { } place)
            Input.MovePointer(place - Input.MousePosition);
        left = null;
    }

    public void Show()
    {
        var isShown = Input.PointerLocked && BossSceneCamera.Playing == null && (aim.IsPointing || commands.IsHeld(BattleCommand.Fire));
        if (isShown && !crosshair.IsAlive() && CUIRoot.instance.OrNull() is { } ui)
        {
            crosshair = Asset.Instantiate("UIs/Controls/Cursor", ui.root);
            crosshair?.SetLayer(ui.root.Layer);
            crosshair?.Add<AfterCamera>().Run = Place;
            if (!Commands.UsesController)
                MoveAheadOfHero();
        }
        if (!isShown)
            lastPan = null;
        if (crosshair.IsAlive())
            crosshair.SetActive(isShown);
    }

    private void Place()
    {
        if (GameCamera.Instance is { } rig)
        {
            if (lastPan is { } last && !Commands.UsesController)
                KeepOnGround(rig, rig.PannedBy - last);
            lastPan = rig.PannedBy;
        }
        if (UiCamera.For(crosshair!.Layer) is { } camera)
            crosshair.Position = camera.ScreenToWorld(Pixel()) with { Z = crosshair.Parent!.Position.Z };
    }

    /// <summary>The view pans while the gun fires. A crosshair that went with it would leave the target.</summary>
    private void KeepOnGround(GameCamera rig, Vector3 pan)
    {
        if (pan == default || BattleView.UnderCursor(situation.Position.Y + BattleView.GunHeight.Y) is not { } point)
            return;
        Input.MovePointer(rig.MainCamera.WorldToScreen(point - pan).AsVector2() - Input.MousePosition);
    }

    /// <summary>Otherwise a battle would begin with the crosshair where the last button was clicked.</summary>
    private void MoveAheadOfHero()
    {
        var facing = BattleView.ToStick(situation.Hero?.agent?.Forward ?? default);
        var start = new Vector2(Screen.Width, Screen.Height) / 2 + facing * Screen.Height * StartDistance;
        InputFeed.Motion(start - Input.MousePosition);
    }

    private Vector2 Pixel()
    {
        if (!Commands.UsesController || GameCamera.Instance is not { } rig)
            return Input.MousePosition;
        var way = PlayerJoystickInput.transformToWorldDir(Utils.toVec3(aim.Direction * StickMetres));
        return rig.MainCamera.WorldToScreen(situation.Position + BattleView.GunHeight + way).AsVector2();
    }

    /// <summary>Places the crosshair when the camera has moved, or it would trail behind by a frame.</summary>
    [Rank(AfterFrame = AfterFrameRank.Overhead)]
    private sealed class AfterCamera : Component
    {
        public Action Run = null!;

        protected override void AfterFrame() => Run();
    }
}
