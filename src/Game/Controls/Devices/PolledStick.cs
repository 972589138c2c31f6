using Vyr.Battle.Actors;
using Vyr.Rendering;

namespace Vyr.Controls;

/// <summary>What hardware sticks and keys share: they are polled, so a release has to be noticed and reported once.</summary>
internal struct PolledStick
{
    private bool isDown;

    /// <summary>The unit direction on the ground that lies so far ahead of the battle camera and so far to its right.</summary>
    public static Vector3 Direction(float forward, float right) => GameCamera.Instance is { } camera
        ? Mathx.Normalize(Utils.NewY(camera.CameraForward * forward + camera.CameraRight * right, 0))
        : default;

    /// <summary>Whether the stick is off centre. A release waits for a listener, so that none is lost.</summary>
    public bool Poll(float forward, float right, InputDevice kind, OnVoidHandler<InputDevice, Vector3> stopped)
    {
        if (forward != 0 || right != 0)
            return isDown = true;
        if (isDown && stopped.Count > 0)
        {
            isDown = false;
            stopped.Raise(kind, default);
        }
        return false;
    }
}
