using Vyr.Battle.Weapons;
using Vyr.Rendering;

namespace Vyr.Battle.Skills;

public enum IndicatorType
{
    Shooting,
    Throwing,
}

/// <summary>
/// Shows where the local player's weapon will hit. The battle has one instance of each template, which the weapon in hand shows,
/// feeds with its aim and hides.
/// </summary>
[Rank(AfterFrame = AfterFrameRank.AimGuides)]
public class Indicator : Component
{
    public const int rayCastMask = ~CollisionUtil.IgnoreRaycast;

    /// <summary>Room for every fighter on a ray and some scenery.</summary>
    private const int MaxHits = 16;

    private static readonly RaycastHits hits = RaycastHits.Shared(MaxHits);

    public bool IsShow => Object.ActiveSelf;

    protected WeaponBase? parent { get => field.OrNull(); set; }

    public virtual void Init(WeaponBase weapon) => parent = weapon;

    /// <summary>Follows the aim. Guides that update themselves after each frame override neither form.</summary>
    public virtual void Detect(Vector3 direction) { }

    /// <param name="direction">Where the shot goes, aim assist included.</param>
    /// <param name="assistDir">Where the stick points.</param>
    public virtual void Detect(Vector3 direction, Vector3 assistDir) { }

    public virtual void Show(bool show) => Switch(show, show && parent != null ? parent.ShootDir : default);

    public virtual void Show(bool show, Vector3 dir) => Switch(show, dir);

    /// <summary>Nearest first; valid until the next cast.</summary>
    protected static RaycastHits CastRay(Vector3 origin, Vector3 direction, float distance)
    {
        hits.Raycast(origin, direction, distance, rayCastMask);
        return hits;
    }

    /// <summary>A fan whose rim vertices hold their section's number, for a shader to spread; its two edges are brighter.</summary>
    protected void CreateFanMesh(Material? material, int sections, int firstSection, out MeshRenderer renderer)
    {
        renderer = FXRendererUtil.CreateUnlitMesh(Object, material, out var mesh);
        var rim = Enumerable.Range(0, sections + 1).ToArray();
        var alphas = Enumerable.Repeat(0.1f, sections + 1).Append(0.3f).ToArray();
        alphas[0] = 0.3f;
        alphas[1] = 0.15f;
        alphas[sections - 1] = 0.15f;
        alphas[sections] = 0.3f;
        mesh.SetPositions([.. rim.Select(i => new Vector3(firstSection + i, 0, 1)), Vector3.Zero]);
        mesh.SetUv([.. rim.Select(_ => new Vector2(0.99999f, 0)), Vector2.Zero]);
        mesh.SetColors([.. alphas.Select(alpha => Color.White.WithAlpha(alpha).ToRgba8())]);
        mesh.SetTriangles([.. rim[..^1].SelectMany(i => new[] { sections + 1, i, i + 1 })]);
        FXRendererUtil.KeepFromCulling(mesh);
    }

    private void Switch(bool show, Vector3 direction)
    {
        if (show == IsShow)
            return;
        if (show && parent != null)
            Detect(direction);
        Object.SetActive(show);
    }
}

/// <summary>Has no logic of its own: the base class shows and hides its template.</summary>
public sealed class IndicatorShotgun : Indicator;

/// <summary>A fan around the aim, shaped by its material.</summary>
public sealed class IndicatorFan : Indicator
{
    public Material? material;

    /// <summary>An odd number is rounded up.</summary>
    public int sections;

    protected override void WhenCreated()
    {
        sections += sections % 2;
        CreateFanMesh(material, sections, -sections / 2, out _);
    }
}
