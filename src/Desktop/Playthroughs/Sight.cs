using System.Text.RegularExpressions;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Tutorial;

namespace Vyr.Desktop;

/// <summary>What a player can see, for scripts that wait for something or click it.</summary>
internal static partial class Sight
{
    private const float MinAlpha = 0.1f;

    /// <summary>A state of the battle, a quoted text, or an object's path.</summary>
    public static bool Shows(string target) => target switch
    {
        "fight" => IsFighting,
        "dead" => BattleDataMgr.GetBattleHero() is { IsDead: true },
        "enemy" => NearestEnemy() != null,
        _ => Matches(target).Any(o => !TakesFingers(o) || ClickPoint(o) != null),
    };

    /// <summary>The pixel at which a click reaches the target; null while it is missing or covered.</summary>
    public static Vector2? ClickPoint(string target) => Matches(target).Select(ClickPoint).FirstOrDefault(point => point != null);

    /// <summary>The hero lives, and its controls are on the screen and uncovered.</summary>
    private static bool IsFighting => BattleDataMgr.GetBattleHero() is { IsDead: false } && ClickPoint("NoMoveArea") != null;

    public static Agent? NearestEnemy()
    {
        if (BattleDataMgr.instance is not { BattleHero.agent: { IsDestroyed: false } hero } battle)
            return null;
        return battle.mapCharacters.Values
            .Where(fighter => fighter.IsEnemy && Agent.IsValidTarget(fighter.agent))
            .Select(fighter => fighter.agent!)
            .Concat(TrainingCampScene.Instance?.allEntities?.TargetMarksList.Select(mark => mark.renderCtrl).OfType<Agent>() ?? [])
            .MinBy(enemy => Vector3.DistanceSquared(enemy.Position, hero.Position));
    }

    /// <summary>Everything that can be clicked now, with its text: what the writer of a script needs to know.</summary>
    public static string Describe() => string.Join('\n', Everything()
        .Where(o => o.Get<TouchArea>() is { Enabled: true } && ClickPoint(o) != null)
        .Select(o => $"  {CloneMark().Replace(o.Path, "")}{Caption(o)}"));

    private static string Caption(SceneObject o) => o.GetInChildren<Label>() is { Text: not "" } label ? $"  \"{label.PlainText}\"" : "";

    [GeneratedRegex(@"\(Clone\)\d*")]
    private static partial Regex CloneMark();

    private static bool TakesFingers(SceneObject o) => o.Get<TouchArea>() != null;

    private static Vector2? ClickPoint(SceneObject o)
    {
        if (UiCamera.CentreOf(o) is not { } point || UiCamera.At(point) is not { } hit)
            return null;
        var isOnScreen = point.X >= 0 && point.Y >= 0 && point.X < Screen.Width && point.Y < Screen.Height;
        return isOnScreen && (IsWithin(hit, o) || hit == o.GetInParents<TouchArea>()?.Object) ? point : null;
    }

    private static bool IsWithin(SceneObject? o, SceneObject top) => o != null && (o == top || IsWithin(o.Parent, top));

    private static IEnumerable<SceneObject> Matches(string target)
    {
        var names = target.Split('/');
        var text = target.Trim('"');
        return Everything()
            .Where(o => target[0] == '"' ? Reads(o, text) : HasPath(o, names))
            .Where(o => o.Get<UiRect>() is not { FinalAlpha: < MinAlpha });
    }

    private static bool Reads(SceneObject o, string text) =>
        o.Get<Label>() is { Enabled: true } label && label.PlainText.Equals(text, StringComparison.OrdinalIgnoreCase);

    /// <summary>The last name is the object's; the others are ancestors in that order, and levels between them may be left out.</summary>
    private static bool HasPath(SceneObject o, string[] names)
    {
        if (!IsNamed(o, names[^1]))
            return false;
        var next = names.Length - 2;
        for (var above = o.Parent; above != null && next >= 0; above = above.Parent)
            if (IsNamed(above, names[next]))
                next--;
        return next < 0;
    }

    /// <summary>Copies are named with "(Clone)", and pooled ones with a number after that.</summary>
    private static bool IsNamed(SceneObject o, string name) => o.Name.StartsWith(name, StringComparison.Ordinal)
        && (o.Name.Length == name.Length || o.Name.AsSpan(name.Length).StartsWith("(Clone)"));

    private static List<SceneObject> Everything()
    {
        List<SceneObject> all = [];
        Collect(Scene.Objects);
        return all;

        void Collect(IReadOnlyList<SceneObject> objects)
        {
            for (var i = 0; i < objects.Count; i++)
            {
                if (!objects[i].ActiveInTree)
                    continue;
                all.Add(objects[i]);
                Collect(objects[i].Children);
            }
        }
    }
}
