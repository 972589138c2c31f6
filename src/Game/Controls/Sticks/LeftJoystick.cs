using Vyr.App;

namespace Vyr.Controls;

/// <summary>The movement stick. It appears under the finger, and reports only when the finger moves.</summary>
public sealed class LeftJoystick : ScreenStick
{
    /// <summary>The <see cref="joystickType"/> whose press neither shifts the ring nor reports.</summary>
    private const int CentredType = 2;

    private const float ArrowDistance = 153;

    /// <summary>Holds knob and ring; a sibling of <see cref="noMoveObj"/>.</summary>
    public SceneObject thumbParent = null!;

    /// <summary>The knob.</summary>
    public SceneObject thumb = null!;

    /// <summary>The ring.</summary>
    public SceneObject thumbBg = null!;

    /// <summary>Shown while no finger holds the stick.</summary>
    public SceneObject thumbCircle = null!;

    /// <summary>The arrow.</summary>
    public SceneObject moveIconObj = null!;

    /// <summary>A press outside puts the ring on this rectangle's border, so that the fighter walks at once.</summary>
    public SceneObject noMoveObj = null!;

    public float circleRadius = 64;

    /// <summary>The dead zone.</summary>
    public float circleNoMoveRadius = 30;

    public int joystickType;

    /// <summary>The ring stays where the press put it. The player's setting.</summary>
    private bool switchFree;

    private bool isEnabled;
    private Vector2 normalizedDirection;
    private Vector3 thumbParentPos;
    private Vector3 circleLocalPos;

    public void ReleaseThumb() => FadeOut();

    public void UpdateJoyStickType(bool isLocked) => switchFree = isLocked;

    protected override void WhenCreated()
    {
        circleLocalPos = thumbCircle.LocalPosition;
        thumbParentPos = thumbParent.LocalPosition;
        switchFree = SystemSettings.instance.LockLeftJoystickState;
        SystemSettings.instance.ChangeLeftJoystick.Add(UpdateJoyStickType);
    }

    protected override void WhenDestroyed() => SystemSettings.instance.ChangeLeftJoystick.Remove(UpdateJoyStickType);

    internal void OnPress(bool pressed)
    {
        if (!pressed)
        {
            FadeOut();
            return;
        }
        isPressed = true;
        isDraged = false;
        FadeIn();
        if (joystickType != CentredType)
            OnPressMove();
    }

    internal void OnDragStart()
    {
        isDraged = true;
        onStart.Raise(normalizedDirection);
    }

    internal void OnDragEnd() => FadeOut();

    internal void OnDrag()
    {
        if (!isEnabled)
            return;
        var touch = ScreenToWorld(TouchPosition);
        if (switchFree)
        {
            thumb.LocalPosition = Clamp(thumbParent.ToLocal(touch), circleRadius);
            Measure(thumb.LocalPosition);
        }
        else
        {
            thumb.Position = touch;
            PullRing(thumbBg, thumb, circleRadius);
            Measure(thumbBg.ToLocal(touch));
        }
        var fromRing = thumb.LocalPosition - thumbBg.LocalPosition;
        if (fromRing.Length() <= circleNoMoveRadius)
        {
            onStop.Raise(normalizedDirection);
            moveIconObj.SetActive(false);
            return;
        }
        if (switchFree)
            PointArrow(thumb.LocalPosition - thumbCircle.LocalPosition, thumbCircle.LocalPosition);
        else
            PointArrow(fromRing, thumbCircle.LocalPosition + thumbBg.LocalPosition);
        onMove.Raise(normalizedDirection);
    }

    private void FadeIn()
    {
        isEnabled = true;
        thumbParent.Position = ScreenToWorld(TouchPosition);
        ShowHeld(true);
    }

    private void FadeOut()
    {
        isPressed = isDraged = isEnabled = false;
        normalizedDirection = default;
        onStop.Raise(normalizedDirection);
        thumb.LocalPosition = thumbBg.LocalPosition = default;
        thumbCircle.LocalPosition = circleLocalPos;
        thumbParent.LocalPosition = thumbParentPos;
        moveIconObj.SetActive(false);
        ShowHeld(false);
    }

    /// <summary>This first offset is not clamped to the rim.</summary>
    private void OnPressMove()
    {
        var touch = ScreenToWorld(TouchPosition);
        var outwards = Mathx.Normalize(thumbParent.LocalPosition - noMoveObj.LocalPosition);
        thumbParent.LocalPosition = noMoveObj.LocalPosition + outwards * BorderDistance(outwards);
        thumb.LocalPosition = Clamp(thumbParent.ToLocal(touch), circleRadius);
        Measure(thumbBg.ToLocal(touch));
        PointArrow(outwards, thumbCircle.LocalPosition + thumbBg.LocalPosition);
        onMove.Raise(normalizedDirection);
    }

    /// <summary>The side is chosen by sectors of 45 degrees, not by the rectangle's corners.</summary>
    private float BorderDistance(Vector3 direction)
    {
        if (direction == Vector3.Zero)
            return 0;
        var area = noMoveObj.Get<Widget>()!;
        var across = Math.Abs(direction.X);
        var along = Math.Abs(direction.Y);
        // Each diagonal belongs to the sector that follows it clockwise.
        var isSideways = across == along ? direction.X * direction.Y > 0 : across > along;
        return isSideways ? area.Width / 2 / across : area.Height / 2 / along;
    }

    private void Measure(Vector3 fromRing) => normalizedDirection = fromRing.AsVector2() / circleRadius;

    private void PointArrow(Vector3 way, Vector3 centre)
    {
        var direction = Mathx.Normalize(way);
        moveIconObj.SetActive(true);
        moveIconObj.LocalEuler = new(0, 0, MathF.Atan2(-direction.X, direction.Y) * Mathx.Rad2Deg);
        moveIconObj.LocalPosition = centre + direction * ArrowDistance;
    }

    private void ShowHeld(bool isHeld)
    {
        thumb.SetActive(isHeld);
        thumbBg.SetActive(isHeld);
        thumbCircle.SetActive(!isHeld);
    }
}
