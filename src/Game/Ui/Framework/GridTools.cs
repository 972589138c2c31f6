namespace Vyr.Ui;

/// <summary>
/// Fills lists on pages. Take what is there, ask for one item per row, then put out of sight what is left:
/// nothing is destroyed between two fillings.
/// </summary>
public class GridTools
{
    public static List<SceneObject> GetCanUseItemList(SceneObject root) => [.. root.Children];

    public static List<SceneObject> GetCanUseItemListWithoutObj(SceneObject root, SceneObject filterObj) =>
        [.. root.Children.Where(child => child != filterObj)];

    /// <summary>The next one that is there, or a copy of the template.</summary>
    public static SceneObject? GetNewItemObj(List<SceneObject>? canUseList, SceneObject parent, SceneObject template)
    {
        SceneObject? item;
        if (canUseList is { Count: > 0 })
        {
            item = canUseList[0];
            canUseList.RemoveAt(0);
        }
        else
        {
            item = EngineUtil.Instantiate(template, parent);
        }
        item?.SetActive(true);
        return item;
    }

    public static void UnActiveUnuseItem(List<SceneObject> canUseList)
    {
        foreach (var item in canUseList) item.SetActive(false);
    }

    public static void DestoryUnuseItem(List<SceneObject> canUseList)
    {
        foreach (var item in canUseList) SceneObject.DestroyNow(item);
    }

    /// <summary>They stay until the end of the frame.</summary>
    public static void RemoveAllItem(SceneObject root)
    {
        for (var i = root.ChildCount - 1; i >= 0; i--) SceneObject.Destroy(root.Children[i]);
    }

    // The same by the component that a row is.

    public static List<T> GetCanUseItemList<T>(SceneObject root) where T : Component =>
        [.. root.Children.Select(child => child.Get<T>()).OfType<T>()];

    public static T? GetNewItemObj<T>(List<T>? canUseList, SceneObject parent, SceneObject template) where T : Component
    {
        T? item;
        if (canUseList is { Count: > 0 })
        {
            item = canUseList[0];
            canUseList.RemoveAt(0);
        }
        else
        {
            item = EngineUtil.Instantiate(template, parent)?.Get<T>();
        }
        if (item == null) return null;
        item.Object.Name = "000";
        item.Object.SetActive(true);
        return item;
    }

    public static void UnActiveUnuseItem<T>(List<T> canUseList) where T : Component
    {
        foreach (var item in canUseList) item.Object.SetActive(false);
    }

    /// <summary>The components alone; their objects stay.</summary>
    public static void DestoryUnuseItem<T>(List<T> canUseList) where T : Component
    {
        foreach (var item in canUseList) SceneObject.DestroyNow(item);
    }
}
