// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Plays all particle systems of an effect as one.</summary>
public class exParticleFX : Component
{
    private List<ParticleSystem>? particles;

    protected override void WhenEnabled() => particles ??= Object.GetAllInChildren<ParticleSystem>(includeInactive: true);

    public void Play() => particles?.ForEach(static system => system.Play(withChildren: false));

    public void Play(Vector3 position)
    {
        Object.Position = position;
        Play();
    }

    public void SetTransform(SceneObject? transform)
    {
        if (transform.IsAlive())
            Object.SetPose(transform.Position, transform.Rotation);
    }

    public void Stop()
    {
        particles?.ForEach(static system => system.Stop(withChildren: false));
        Object.SetActive(false);
    }
}

/// <summary>A sprite effect that can be played and stopped.</summary>
public class exSimpleFX : Component
{
    private SpriteRenderer? sprite;
    private SpriteAnimator? spanim;

    protected override void WhenCreated() => (sprite, spanim) = (Get<SpriteRenderer>(), Get<SpriteAnimator>());

    protected override void WhenEnabled() => Switch(true);
    protected override void WhenDisabled() => Switch(false);

    private void Switch(bool on)
    {
        if (sprite.IsAlive())
            sprite.Enabled = on;
        if (spanim.IsAlive())
            spanim.Enabled = on;
    }

    public void SetDepth(int depth)
    {
        if (sprite.IsAlive())
            sprite.SortingOrder = depth;
    }

    public void Play(string name) => spanim?.Play(name, loop: false);
    public void PlayLoop(string name) => spanim?.Play(name, loop: true);

    public void Finish()
    {
        Enabled = false;
        Object.SetActive(false);
    }
}
