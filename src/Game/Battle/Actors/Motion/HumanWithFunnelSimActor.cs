namespace Vyr.Battle.Actors;

/// <summary>A person with two floating gun pods, which rest on the body and follow the aim while the fighter aims.</summary>
public sealed class HumanWithFunnelSimActor : HumanSimActor
{
    public SceneObject? LeftFunnelBone;
    public SceneObject? RightFunnelBone;

    /// <summary>Carries the pods at rest.</summary>
    public SceneObject? OriginFunnelBoneRoot;

    /// <summary>Carries them while aiming.</summary>
    public SceneObject? UpperBodyFunnelBoneRoot;

    public override void Activate()
    {
        base.Activate();
        HangFunnelsOn(OriginFunnelBoneRoot);
    }

    public override void EnableAim(bool _enable)
    {
        base.EnableAim(_enable);
        HangFunnelsOn(_enable ? UpperBodyFunnelBoneRoot : OriginFunnelBoneRoot);
    }

    protected override void FollowAim()
    {
        base.FollowAim();
        UpperBodyFunnelBoneRoot?.Rotation = curAimRotation;
    }

    // The pods keep their place on the root: keeping their place in the world would add each aim's twist to the last.
    private void HangFunnelsOn(SceneObject? root)
    {
        if (root == null)
            return;
        LeftFunnelBone?.SetParent(root, keepWorld: false);
        RightFunnelBone?.SetParent(root, keepWorld: false);
    }
}
