// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Draws the shadow of one target, and carries the light camera along with it.</summary>
public class SingleRawShadowDrawer : RawShadowDrawer
{
    public SceneObject? target;
    public bool followTarget = true;

    /// <summary>The target's axis with which the texture rolls.</summary>
    public ShadowTextureAlignment textureAlignment;

    private Vector3 localTargetPosition;

    public enum ShadowTextureAlignment { None, TargetAxisX, TargetAxisY, TargetAxisZ }

    public SceneObject? Target
    {
        get => target;
        set
        {
            if (target == value)
                return;
            target = value;
            SetTarget();
            commandBufferDirty = true;
        }
    }

    protected override void WhenCreated()
    {
        base.WhenCreated();
        SetTarget();
    }

    /// <summary>The position of a drawer without a parent counts as an offset from the target.</summary>
    public void SetTarget()
    {
        if (!target.IsAlive())
            return;
        if (Object.Parent == null)
            Object.Position += target.Position;
        localTargetPosition = Object.ToLocal(target.Position);
    }

    public Renderer[] GetShadowCasters() => [.. CastersOf(target)];

    protected override void UpdateCommandBuffer()
    {
        if (target.IsAlive())
            Record(GetShadowCasters());
    }

    protected override void UpdateDrawer()
    {
        if (!target.IsAlive())
            return;
        if (textureAlignment != ShadowTextureAlignment.None)
        {
            Object.LookAt(Object.Position + Object.Forward, textureAlignment switch
            {
                ShadowTextureAlignment.TargetAxisX => target.Right,
                ShadowTextureAlignment.TargetAxisZ => target.Forward,
                _ => target.Up,
            });
        }
        if (followTarget)
            Object.Position += target.Position - Object.ToWorld(localTargetPosition);
    }
}
