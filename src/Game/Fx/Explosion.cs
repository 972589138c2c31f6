namespace Vyr.Rendering;

/// <summary>A pooled explosion with a sound of its own. It is heard out of view too, and returns when all of it is over.</summary>
public class Explosion : PoolableParticleRecycle
{
    /// <summary>Nearer to the camera, its particles would fill the screen and are left out.</summary>
    public float particleCriticalDistance = 5;

    private AudioSource Sound => field ??= Object.GetOrAdd<AudioSource>();

    public Vector3 Position => Object.Position;

    protected float CameraDistance => Camera.Main is { } camera ? Vector3.Distance(camera.Object.Position, Position) : float.MaxValue;

    /// <summary>False when it is out of view.</summary>
    public override bool StartToPlay()
    {
        if (Sound.Clip != null)
            Sound.Play();
        Frustum.SetupCamera(GameCamera.Instance, Frustum.CameraFar);
        if (Frustum.PointInFrustum(Position) == Frustum.E_Location.Outside)
            return false;
        if (CameraDistance > particleCriticalDistance)
            base.StartToPlay();
        return true;
    }

    protected override void EachFrame()
    {
        isAutoRecyle = !Sound.IsPlaying;
        base.EachFrame();
    }

    public override void DestroyOrReturnPool()
    {
        Sound.Stop();
        base.DestroyOrReturnPool();
    }
}

/// <summary>An explosion that also ripples the screen, the wider the nearer it is.</summary>
public class ShockwaveExplosion : Explosion
{
    /// <summary>The camera distance from which on the wave has its least radius and amplitude.</summary>
    public float waveFXMaxWrldDist = 20;
    public float waveFXRadiusMax = 1, waveFXRadiusMin = 0.1f;
    public float waveFXAmplitudeMax = 1, waveFXAmplitudeMin = 1;
    public float waveFXFreq = 20, waveFXSpeed = 1.3f;
    public float waveFXDuration = 1.5f, waveFXDelay;

    public override bool StartToPlay()
    {
        if (!base.StartToPlay())
            return false;
        GenerateWaveFX();
        return true;
    }

    public void GenerateWaveFX()
    {
        var farness = CameraDistance / waveFXMaxWrldDist;
        var wave = new S_WaveParams
        {
            radius = Mathx.Lerp(waveFXRadiusMax, waveFXRadiusMin, farness),
            amplitude = Mathx.Lerp(waveFXAmplitudeMax, waveFXAmplitudeMin, farness),
            frequency = waveFXFreq,
            speed = waveFXSpeed,
            duration = waveFXDuration,
        };
        ExplosionFXMgr.Instance?.SpawnExplosionWaveFX(Position, wave, waveFXDelay);
    }
}
