/*
 * Runs particle systems, smoke clearings, trails and a skinned mesh for a number of frames and
 * checks counts, bounds and visibility. Make prepares a quiet system, lets the test change it and
 * only then switches it on. The expected numbers rest on the length of a frame; they fit 0.02 s,
 * at which a rate of 50 gives one particle a frame.
 */
namespace Engine.Tests.Rendering;

public sealed class EffectTests : World
{
    private static ParticleSystem Make(Action<ParticleSystem> set)
    {
        var o = new SceneObject("Effect");
        // The object is off while the component is added and set up, so playing starts with the
        // test's settings and not with the defaults.
        o.SetActive(false);
        var system = o.Add<ParticleSystem>();
        system.Rate = 0;
        system.LifeTime = new(0.5f);
        system.Speed = new(0);
        set(system);
        o.SetActive(true);
        return system;
    }

    [Fact]
    public void ABurstLivesItsTimeAndThenTheEffectIsOver()
    {
        // After the delay of 0.1 s the bursts come at 0.1 s and 0.3 s. At 0.02 s a frame, 7 frames
        // show the first 5 and 17 show all 8. The last ones die at 0.8 s, before frame 42.
        var system = Make(s => (s.Bursts, s.Duration, s.Delay) = ([new(0, 5), new(0.2f, 3)], 0.3f, 0.1f));
        Assert.True(system.IsPlaying, "in the very call that switches it on");
        Frames(5);
        Assert.Equal(0, system.Count);
        Frames(2);
        Assert.Equal(5, system.Count);
        Frames(10);
        Assert.Equal(8, system.Count);
        Frames(25);
        Assert.Equal((0, false), (system.Count, system.IsPlaying));
        // Once the effect is over, Play starts it from the beginning, delay included.
        system.Play();
        Frames(7);
        Assert.Equal(5, system.Count);
        // Play on a playing effect changes nothing.
        system.Play();
        Frames(10);
        Assert.Equal(8, system.Count);
    }

    [Fact]
    public void StoppingLetsTheRestLive()
    {
        var system = Make(s => (s.Rate, s.IsLooping, s.Duration) = (50, true, 0.1f));
        var child = new SceneObject("Child", system.Object).Add<ParticleSystem>();
        child.IsLooping = true;
        Frames(20);
        Assert.InRange(system.Count, 18, 20);
        // Stopping ends the child's playing too, but particles already alive last out their half
        // second: about half are left after 10 frames and none after 30.
        system.Stop();
        Assert.Equal((false, false), (system.IsPlaying, child.IsPlaying));
        Frames(10);
        Assert.InRange(system.Count, 8, 16);
        Frames(20);
        Assert.Equal(0, system.Count);
        // Emit works on a stopped system and counts at once, without a frame.
        system.Emit(3);
        Assert.Equal(3, system.Count);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 10)]
    public void ParticlesStayInTheWorldOrGoWithTheirObject(bool isInWorld, float x)
    {
        // A single particle that outlives the test, born at the very middle, makes the centre of
        // the bounds its position.
        var system = Make(s => (s.Bursts, s.IsInWorld, s.LifeTime, s.Radius) = ([new(0, 1)], isInWorld, new(5), 0));
        Frames();
        system.Object.Position = new(10, 0, 0);
        Frames();
        Assert.Equal(x, system.WorldBounds.Center.X, 0.01f);
    }

    [Theory]
    [InlineData(0, 1, -3, 0.2f)]    // between the eye and the body's middle
    [InlineData(0, 2.5f, -3, 1)]    // the same way, but it appears above the head
    [InlineData(1.5f, 1, 0, 0.65f)] // a puff of 1 m at the side still covers an arm
    [InlineData(0, 1, 3, 1)]        // behind the body
    [InlineData(0, 1, -20, 1)]      // behind the eye
    public void SmokeThinsOutWhereItCoversABody(float x, float y, float z, float opacity)
    {
        Vector3 eye = new(0, 1, -10), body = new(0, 1, 0);
        Clearings.Add(body, radius: 1, opacity: 0.2f);
        Assert.Equal(opacity, Clearings.OpacityOf(new(x, y, z), radius: 1, eye), 0.05f);

        // A clearing lasts for its frame only, so whoever needs it must add it again. Afterwards
        // the smoke is fully opaque in each case.
        Frames();
        Assert.Equal(1, Clearings.OpacityOf(new(x, y, z), radius: 1, eye));
    }

    [Fact]
    public void WarmEffectsAllocateNothing()
    {
        new SceneObject("Eye") { Tag = "MainCamera" }.Add<Camera>();
        for (var i = 0; i < 50; i++)
            Make(s => (s.Rate, s.IsLooping, s.SizeOverLife, s.Turbulence) = (60, true, Curve.Linear(0, 1, 1, 0), 1));
        // The warm-up is longer than a particle's life, so the counts have settled before the
        // measuring starts.
        Frames(60);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(60);
        // The 4096 bytes are shared by 50 systems over 60 frames, little more than one byte each,
        // so even one small object per system and frame would fail.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 4096);
    }

    [Fact]
    public void ATrailFollowsAndFades()
    {
        var trail = new SceneObject("Trail").Add<TrailRenderer>();
        trail.LifeTime = 0.2f;
        for (var i = 0; i < 20; i++)
        {
            trail.Object.Position = new(i, 0, 0);
            Frames();
        }
        // The trail moves 1 m a frame and its points live 0.2 s, about ten frames, so it reaches
        // from 19 back to about 9.
        Assert.Equal(19, trail.WorldBounds.Max.X, 0.1f);
        Assert.InRange(trail.WorldBounds.Min.X, 7, 10);
        trail.Emits = false;
        // Twelve frames outlast the 0.2 s, so no point may remain once nothing new is added.
        Frames(12);
        Assert.Equal(0, trail.PointCount);
    }

    [Fact]
    public void ASkinnedMeshIsWhereItsBonesAre()
    {
        var data = Shapes.Box(new(0.2f, 2, 0.2f));
        // Vertices above the middle follow joint 1 and the others joint 0. The weights put
        // everything on the first joint, so nothing is blended.
        data.Joints = [.. data.Positions.Select(p => p.Y > 0 ? 1u : 0u)];
        data.Weights = [.. data.Positions.Select(_ => Vector4.UnitX)];
        // The neck sits 1 above the hip, and its inverse bind matrix moves down by 1. The two
        // cancel out, so the box keeps its shape until a bone moves.
        var model = new ModelAsset("Stick", new()
        {
            Nodes = [new("Hip", -1, Vector3.Zero, Quaternion.Identity, Vector3.One),
                new("Neck", 0, Vector3.UnitY, Quaternion.Identity, Vector3.One)],
            Parts = [new()
            {
                Node = 0,
                Mesh = data,
                Joints = [0, 1],
                InverseBindPose = [Matrix4x4.Identity, Matrix4x4.CreateTranslation(0, -1, 0)],
            }],
        });
        var stick = model.Instantiate();
        // The camera looks past the stick at x = 8, so at first no part of it is in view.
        new SceneObject("Eye") { Position = new(8, 0, -5) }.Add<Camera>().FieldOfView = 40;
        var renderer = stick.GetInChildren<SkinnedRenderer>()!;
        Frames();
        Assert.False(renderer.IsVisible);
        // Only the upper half reaches into view.
        stick.FindDeep("Neck")!.Position = new(8, 0, 0);
        Frames();
        Assert.True(renderer.IsVisible);
        Assert.Equal(8, renderer.WorldBounds.Max.X, 0.5f);
        // A clone shares the mesh but gets bones of its own, so posing the copy leaves the first
        // stick alone.
        var copy = stick.Clone().GetInChildren<SkinnedRenderer>()!;
        Assert.Same(renderer.Mesh, copy.Mesh);
        Assert.NotSame(renderer.Bones[1], copy.Bones[1]);
        Assert.Equal("Neck", copy.Bones[1].Name);
    }
}
