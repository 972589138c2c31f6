/*
 * Each frame the gun matches its sounds to the time scale, checks for an empty clip, then reads
 * fire, reload and mode input. A shot spends one round and leaves the flash and the casing to
 * routines that outlast the frame. The outOfAmmo flag gates firing: an empty clip or a started
 * reload sets it, and only a finished reload clears it.
 */
using System.Collections;

namespace Vyr.Battle.Weapons;

/// <summary>A test gun for a shooting range: the mouse fires it along its right axis, R reloads, Q switches the fire mode.</summary>
public sealed class GunScript : SpriteMuzzle
{
    private const float FlashSeconds = 0.01f;

    public bool shotgun, boltOrPumpAction;

    /// <summary>Whether the fire mode can be switched.</summary>
    public bool semiAutomatic;

    public bool semi, auto;
    public ParticleSystem? shotgunSparks;
    public SceneObject? casing, casingSpawnPoint;
    public AudioSource? shootSound, reloadSound, dryFireSound, removeMagSound, insertMagSound;

    /// <summary>Seconds.</summary>
    public float boltOrPumpDelay, reloadDuration;

    public float clipSize;
    public float shootDistance, bulletPower;

    public float bulletsLeft { get; private set; }
    public bool outOfAmmo { get; private set; }

    protected override void WhenStarted() => bulletsLeft = clipSize;

    protected override void EachFrame()
    {
        foreach (var sound in (ReadOnlySpan<AudioSource?>)[shootSound, reloadSound, dryFireSound, removeMagSound, insertMagSound])
            sound?.Pitch = Clock.TimeScale;
        // Less than one whole round counts as empty: a clipSize of 2.5 gives two shots, and the
        // remaining 0.5 is dropped here.
        if (bulletsLeft < 1)
        {
            bulletsLeft = 0;
            outOfAmmo = true;
        }
        var isPressed = Input.WentDown(Key.MouseLeft);
        if (isPressed && outOfAmmo)
            dryFireSound?.Play();
        var isPulled = (auto && Input.IsHeld(Key.MouseLeft)) || (semi && isPressed);
        // TakeShot stands last because it restarts the cooldown whenever it returns true; asked
        // earlier, it would spend the interval on a shot that isn't fired.
        if (isPulled && !outOfAmmo && TakeShot())
            Shoot();
        if (Input.WentDown(Key.R))
            StartRoutine(Reload());
        if (semiAutomatic && Input.WentDown(Key.Q))
        {
            // Reads auto before flipping it, so exactly one mode is on afterwards, even if both or
            // neither were set.
            semi = auto;
            auto = !auto;
        }
    }

    private void Shoot()
    {
        StartRoutine(Flash(FlashSeconds));
        shootSound?.Play();
        StartRoutine(EjectCasing());
        bulletsLeft--;
        if (Physics.RayCast(Object.Position, Object.Right, out var hit, shootDistance))
            hit.Collider.Body?.AddForce(Object.Right * bulletPower);
        if (shotgun)
            shotgunSparks?.Play();
    }

    private IEnumerator EjectCasing()
    {
        yield return new WaitSeconds(boltOrPumpDelay);
        if (boltOrPumpAction)
            reloadSound?.Play();
        if (casing == null || casingSpawnPoint == null)
            yield break;
        var copy = casing.Clone();
        copy.SetPose(casingSpawnPoint.Position, casingSpawnPoint.Rotation);
        copy.SetActive(true);
    }

    private IEnumerator Reload()
    {
        outOfAmmo = true;
        removeMagSound?.Play();
        yield return new WaitSeconds(reloadDuration);
        insertMagSound?.Play();
        bulletsLeft = clipSize;
        outOfAmmo = false;
    }
}
