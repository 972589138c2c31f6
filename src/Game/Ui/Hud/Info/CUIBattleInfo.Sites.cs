using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;

namespace Vyr.Ui;

// Whoever carries the bomb sees where it belongs: a letter stands over each site, or in its direction while it is out of view.
public sealed partial class CUIBattleInfo
{
    /// <summary>The half axes of the oval within which the letters stand, as parts of the screen's size. The HUD lies outside it.</summary>
    private static readonly Vector2 SiteOval = new(0.36f, 0.25f);

    private static readonly Vector3 OverTheSite = new(0, 2, 0);

    /// <summary>How near a letter may come to the middle of the carrier's own bar.</summary>
    private static readonly Vector2 BarRoom = new(100, 55);

    private readonly List<SiteMark> sites = [];
    private SceneObject sitesObj = null!;

    private void FindSiteWidgets()
    {
        sitesObj = Child("Sites");
        sitesObj.SetActive(false);
        sites.Clear();
        foreach (var place in MapModel.GetBombModeCrossAreas() ?? [])
        {
            var mark = Child("Sites/Site").Clone(sitesObj);
            mark.Find("Label")!.Get<Label>()!.Text = ((char)('A' + sites.Count)).ToString();
            mark.SetActive(true);
            sites.Add(new(mark, mark.Find("Arrow")!, place));
        }
    }

    private void StepSites()
    {
        var isCarrier = BattleDataMgr.instance?.roomBombData is { Status: E_RoomBombStatus.Equip, Owner: BattleHero { IsDead: false } };
        sitesObj.SetActive(isCarrier && !isNormalCountDown);
        if (!sitesObj.ActiveSelf || Camera.Main is not { } camera || LocalHero?.agent.OrNull() is not { } hero)
            return;
        var screen = CUIRoot.instance!.root.Get<UiRoot>()!.ScreenSize;
        foreach (var site in sites)
        {
            var way = site.Place - hero.Position;
            var place = OnScreen(site.Place + OverTheSite);
            var isFar = (place / screen / SiteOval).LengthSquared() > 1;
            if (isFar)
            {
                // A point far behind the camera would be mirrored, so the direction is that of the first metre.
                var from = OnScreen(hero.Position);
                place = OnTheOval(from, OnScreen(hero.Position + Mathx.Normalize(way with { Y = 0 })) - from, screen * SiteOval);
                site.Arrow.LocalEuler = new(0, 0, MathF.Atan2(-place.X + from.X, place.Y - from.Y) * Mathx.Rad2Deg);
            }
            // At the site its button says enough, and the letter would lie on the carrier's health.
            var toBar = Vector2.Abs(place - OnScreen(hero.Position + OverTheSite));
            site.Mark.SetActive(toBar.X > BarRoom.X || toBar.Y > BarRoom.Y);
            site.Arrow.SetActive(isFar);
            // Whole units spare the layout while the view stands still.
            var rounded = new Vector3(MathF.Round(place.X), MathF.Round(place.Y), 0);
            if (site.Mark.LocalPosition != rounded)
                site.Mark.LocalPosition = rounded;
        }

        Vector2 OnScreen(Vector3 point)
        {
            var viewport = camera.WorldToViewport(point);
            return new Vector2(viewport.X - 0.5f, viewport.Y - 0.5f) * screen;
        }
    }

    /// <summary>Where a ray from inside an oval around the origin leaves it.</summary>
    private static Vector2 OnTheOval(Vector2 from, Vector2 direction, Vector2 halfAxes)
    {
        Vector2 start = from / halfAxes, step = direction / halfAxes;
        float a = step.LengthSquared(), b = Vector2.Dot(start, step), c = start.LengthSquared() - 1;
        var steps = (MathF.Sqrt(Math.Max(b * b - a * c, 0)) - b) / a;
        return from + direction * steps;
    }

    private sealed record SiteMark(SceneObject Mark, SceneObject Arrow, Vector3 Place);
}
