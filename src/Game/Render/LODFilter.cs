using Vyr.App;

namespace Vyr.Rendering;

/// <summary>
/// Thins an effect by the effects quality. Artists tag its parts by name: "Adv" shows on High only, "Mid" from Medium on, "Base"
/// always, "Mid_Only" and "Base_Only" on that one tier, and of the "Rand" parts a fraction that grows with the tier.
/// </summary>
public class LODFilter : Component
{
    private const float RandomShareOnLow = 0.333333f, RandomShareOnMedium = 0.666667f;

    protected readonly List<SceneObject> advGOList = [], midGOList = [], basGOList = [];
    protected readonly List<SceneObject> midOnlyGOList = [], basOnlyGOList = [], randomGOList = [];

    protected override void WhenCreated()
    {
        if (Name.Contains("Base"))
            ListOf(Name)?.Add(Object);
        SortDescendants(Object);
    }

    protected override void WhenStarted()
    {
        switch (GameSettings.FXQuality)
        {
            case E_FXQuality.Low:
                Switch(advGOList, false);
                Switch(midGOList, false);
                Switch(midOnlyGOList, false);
                KeepRandomShare(RandomShareOnLow);
                break;
            case E_FXQuality.Medium:
                Switch(advGOList, false);
                Switch(basOnlyGOList, false);
                KeepRandomShare(RandomShareOnMedium);
                break;
            case E_FXQuality.High:
                Switch(midOnlyGOList, false);
                Switch(basOnlyGOList, false);
                break;
        }
    }

    protected override void WhenDestroyed()
    {
        ReadOnlySpan<List<SceneObject>> lists = [advGOList, midGOList, basGOList, midOnlyGOList, basOnlyGOList, randomGOList];
        foreach (var parts in lists)
            parts.Clear();
    }

    protected static void Switch(List<SceneObject> parts, bool on)
    {
        foreach (var part in parts)
            part.OrNull()?.SetActive(on);
    }

    private void KeepRandomShare(float share)
    {
        foreach (var part in randomGOList)
            if (Rand.Cosmetic.Value > share)
                part.OrNull()?.SetActive(false);
    }

    private void SortDescendants(SceneObject parent)
    {
        foreach (var child in parent.Children)
        {
            if (!child.ActiveSelf)
                continue;
            ListOf(child.Name)?.Add(child);
            SortDescendants(child);
        }
    }

    private List<SceneObject>? ListOf(string name)
    {
        if (name.Contains("Adv"))
            return advGOList;
        if (name.Contains("Mid"))
            return name.Contains("Mid_Only") ? midOnlyGOList : midGOList;
        if (name.Contains("Base"))
            return name.Contains("Base_Only") ? basOnlyGOList : basGOList;
        return name.Contains("Rand") ? randomGOList : null;
    }
}
