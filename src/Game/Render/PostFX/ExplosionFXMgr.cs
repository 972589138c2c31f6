namespace Vyr.Rendering;

/// <summary>Turns an explosion in the world into a ripple on the screen.</summary>
public class ExplosionFXMgr : Component
{
    /// <summary>Smaller waves behind the camera are not felt.</summary>
    private const float MinRadiusBehindCamera = 0.75f;

    public static ExplosionFXMgr? Instance { get => field.OrNull(); private set; }

    protected override void WhenCreated() => Instance = this;

    public bool SpawnExplosionWaveFX(Vector3 worldPos, S_WaveParams waveParams, float inDelay) =>
        InternalSpawnExplosionWaveFX(worldPos, waveParams with { delay = inDelay });

    public bool InternalSpawnExplosionWaveFX(Vector3 worldPos, S_WaveParams waveParams)
    {
        if (Camera.Main is not { } camera || SSVGBasedPostFX.Instance is not { } filter)
            return false;
        var depth = Vector3.Dot(worldPos - camera.Object.Position, camera.Object.Forward);
        if (depth < 0)
        {
            if (waveParams.radius < MinRadiusBehindCamera)
                return false;
            worldPos -= camera.Object.Forward * (2 * depth);
        }
        var onScreen = camera.WorldToViewport(worldPos);
        filter.EmitExplosionWave(new(onScreen.X, onScreen.Y), waveParams);
        return true;
    }
}
