namespace Vyr.Battle.Weapons;

/// <summary>The tracer: a streak that rides with a predicted shot, and fades towards the end of the flight.</summary>
public sealed class BulletFlash : BulletLine
{
    /// <summary>Tail and head.</summary>
    public Color startColor = Color.White, endColor = Color.White;

    /// <summary>Replaces both colours for an enemy's shot, so that incoming fire is known at a glance.</summary>
    [Authored] public Color? HostileColor { get; set; }

    /// <summary>The streak's full length, and how much of it lies ahead of the shot.</summary>
    public float length = 1, forwardLength;

    /// <summary>Seconds.</summary>
    public float desiredFadeDuration;

    private Color start, end;
    private float elapseTime, fadeStartTime, fadeDuration;

    public void Spawn(Vector3 position, float shootDuration, bool isHostile = false)
    {
        SetActive(true);
        fadeDuration = Math.Min(desiredFadeDuration, shootDuration);
        fadeStartTime = shootDuration - fadeDuration;
        var campColor = isHostile ? HostileColor : null;
        start = campColor?.WithAlpha(startColor.A) ?? startColor;
        end = campColor?.WithAlpha(endColor.A) ?? endColor;
        SetOpacity(1);
        SetPosition(position, 0, 0);
    }

    /// <summary>The streak is never longer than the distance flown, so it doesn't stick out of the back of the gun.</summary>
    public void SetPosition(Vector3 position, float distance, float elapse)
    {
        var shown = Math.Min(distance, length);
        var ahead = length > 0 ? shown * forwardLength / length : 0;
        lineRenderer.SetPoints([new(0, 0, ahead - shown), new(0, 0, ahead)]);
        Position = position;
        elapseTime = elapse;
    }

    public void Despawn() => SetActive(false);

    protected override void AfterFrame()
    {
        if (elapseTime > fadeStartTime && fadeDuration > 0)
            SetOpacity(1 - (elapseTime - fadeStartTime) / fadeDuration);
    }

    private void SetOpacity(float opacity)
    {
        lineRenderer.StartColor = start.WithAlpha(start.A * opacity);
        lineRenderer.EndColor = end.WithAlpha(end.A * opacity);
    }
}
