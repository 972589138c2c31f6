using System.Collections;

namespace Vyr.Battle.Weapons;

/// <summary>A muzzle flash made of three sprites and a light, for guns outside the battle's effect pools.</summary>
public abstract class SpriteMuzzle : Component
{
    public Texture?[] randomMuzzleSideSprite = [], randomMuzzleSprite = [];

    /// <summary>Objects with a sprite renderer.</summary>
    public SceneObject? muzzleFlash, sideMuzzle, topMuzzle;

    /// <summary>An object with a light.</summary>
    public SceneObject? lightFlash;

    public float lightIntensity, lightRange;
    public ParticleSystem? gunSmoke, heatParticles;

    /// <summary>Shots a second.</summary>
    public float fireRate = 1;

    private float lastFired = float.NegativeInfinity;

    /// <summary>A flash is showing.</summary>
    public bool isFiring { get; private set; }

    protected override void WhenCreated()
    {
        if (lightFlash?.Get<Light>() is { } light)
        {
            light.Intensity = lightIntensity;
            light.Range = lightRange;
        }
        Show(false);
    }

    /// <summary>True, and the cooldown starts again, when the fire rate allows another shot.</summary>
    protected bool TakeShot()
    {
        if (Clock.GameTime - lastFired <= 1 / fireRate)
            return false;
        lastFired = Clock.GameTime;
        return true;
    }

    protected IEnumerator Flash(float seconds)
    {
        PickSprite(muzzleFlash, randomMuzzleSprite);
        PickSprite(sideMuzzle, randomMuzzleSideSprite);
        PickSprite(topMuzzle, randomMuzzleSideSprite);
        Show(true);
        try
        {
            yield return new WaitSeconds(seconds);
        }
        finally
        {
            Show(false);
        }
    }

    private void Show(bool on)
    {
        isFiring = on;
        lightFlash?.Get<Light>()?.Enabled = on;
        foreach (var part in (ReadOnlySpan<SceneObject?>)[muzzleFlash, sideMuzzle, topMuzzle])
            part?.Get<SpriteRenderer>()?.Enabled = on;
    }

    private static void PickSprite(SceneObject? part, Texture?[] sprites)
    {
        if (sprites.Length > 0)
            part?.Get<SpriteRenderer>()?.Texture = sprites[Rand.Cosmetic.Range(0, sprites.Length)];
    }
}

/// <summary>Flashes on request; in test mode also while the primary button is held.</summary>
public sealed class GunFlare : SpriteMuzzle
{
    private const float FlashSeconds = 0.03f;

    public bool isTest;

    public void PlayGunFlare() => StartRoutine(Flash(FlashSeconds));

    protected override void EachFrame()
    {
        if (isTest && Input.IsHeld(Key.MouseLeft) && !isFiring && TakeShot())
            PlayGunFlare();
    }
}
