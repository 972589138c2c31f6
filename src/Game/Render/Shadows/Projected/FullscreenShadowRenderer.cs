// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>
/// One projector shadow over all the ground that the battle camera sees. Its parent holds the projector, which looks straight down,
/// and moves with the main camera.
/// </summary>
public class FullscreenShadowRenderer : ShadowRenderer
{
    private Vector3 position, referencePoint;

    protected override void InitProjector()
    {
        shadowProjector = Object.Parent?.GetInChildren<Projector>();
        if (shadowProjector == null || GameCamera.Instance is not { } rig)
            return;
        var ground = CameraMath.VisibleGround(rig);
        shadowProjector.Aspect = ground.Size.X / ground.Size.Z;
        shadowProjector.HalfHeight = ground.Extents.Z;
        referencePoint = rig.CameraPosition;
        position = ground.Center;
        Object.Parent!.Position = position;

        if (shadowProjector.Object.GetInChildren<MeshRenderer>()?.Object is not { } receiver)
            return;
        receiver.SetActive(false);
        receiver.LocalScale = ground.Size with { Y = 0.01f };
    }

    // The projector's rectangle as the light sees it: turned by its yaw and foreshortened by its pitch.
    protected override void SetCameraParams()
    {
        if (shadowProjector is not { } projector)
            return;
        base.SetCameraParams();
        var angles = Object.LocalEuler * Mathx.Deg2Rad;
        var cos = MathF.Abs(MathF.Cos(angles.Y));
        var sin = MathF.Abs(MathF.Sin(angles.Y));
        var depth = 2 * projector.HalfHeight;
        var width = depth * projector.Aspect;
        var height = MathF.Abs((depth * cos + width * sin) * MathF.Sin(angles.X));
        shadowCamera!.SetAspect((width * cos + depth * sin) / height);
        shadowCamera.HalfHeight = height / 2;
        shadowCamera.Near = projector.Near;
        shadowCamera.Far = projector.Far;
    }

    protected override void SetPreCullParams()
    {
        if (Camera.Main is not { } view)
            return;
        position += view.Object.Position - referencePoint;
        referencePoint = view.Object.Position;
        Object.Parent?.Position = position;
    }

    protected override void DoVisibilityCheck()
    {
        var isVisible = shadowProjector is { Enabled: true };
        if (isVisible != IsVisible)
            SetVisible(isVisible);
    }

    protected override void OnShadowRendered() =>
        shadowProjector!.SharedMaterial?.Set(ShaderParamIDs._ShadowMatrix, shadowCamera!.ViewProjection);
}
