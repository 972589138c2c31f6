using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>A short line that stands for a bullet, in the space of its own object.</summary>
public class BulletLine : Component
{
    protected LineRenderer lineRenderer = null!;

    public Vector3 Position { get => Object.Position; set => Object.Position = value; }

    protected override void WhenCreated() => FXRendererUtil.GetLineRenderer(Object, out lineRenderer!, false);

    public void SetActive(bool active) => Object.SetActive(active);
}

/// <summary>A streak of a random colour behind a stepped shot.</summary>
public sealed class BulletTrail : BulletLine
{
    /// <summary>A factor on the random colour, for the far end.</summary>
    public Color end = Color.White;

    public Color randomFrom = Color.White, randomTo = Color.White;

    /// <summary>Below 0 it takes the range of the first shot that it serves.</summary>
    public float maxLength = -1;

    public void Init(Vector3 position, ProjectileSettings settings)
    {
        SetActive(true);
        if (maxLength < 0)
            maxLength = settings.attackRange;
        lineRenderer.SetPoints([Vector3.Zero, Vector3.Zero]);
        Position = position;
        lineRenderer.StartColor = Color.Lerp(randomFrom, randomTo, Rand.Cosmetic.Value);
        lineRenderer.EndColor = end * lineRenderer.StartColor;
    }

    public void UpdateLength(Vector3 position, float length)
    {
        Position = position;
        lineRenderer.SetPoint(1, new(0, 0, -Math.Min(length, maxLength)));
    }

    /// <summary>Spans two points of the world, however the shot is turned.</summary>
    public void UpdatePositions(Vector3 start, Vector3 end)
    {
        Position = end;
        lineRenderer.SetPoints([Object.ToLocal(start), Vector3.Zero]);
    }
}
