namespace Vyr.Ui;

/// <summary>
/// Reuses the rows of a list: collect the existing children, request one item per row, then deactivate the rest.
/// </summary>
public class GridTools
{
    public static List<SceneObject> GetCanUseItemList(SceneObject root) => [.. root.Children];

    public static List<SceneObject> GetCanUseItemListWithoutObj(SceneObject root, SceneObject filterObj) =>
        [.. root.Children.Where(child => child != filterObj)];

    /// <summary>The next reusable item, or a new copy of the template.</summary>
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
        foreach (var item in canUseList)
            item.SetActive(false);
    }

    public static void DestoryUnuseItem(List<SceneObject> canUseList)
    {
        foreach (var item in canUseList)
            SceneObject.DestroyNow(item);
    }

    /// <summary>The children are destroyed at the end of the frame.</summary>
    public static void RemoveAllItem(SceneObject root)
    {
        for (var i = root.ChildCount - 1; i >= 0; i--)
            SceneObject.Destroy(root.Children[i]);
    }

    // The same operations on the rows' components.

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
        if (item == null)
            return null;
        item.Object.Name = "000";
        item.Object.SetActive(true);
        return item;
    }

    public static void UnActiveUnuseItem<T>(List<T> canUseList) where T : Component
    {
        foreach (var item in canUseList)
            item.Object.SetActive(false);
    }

    /// <summary>Destroys only the components; their objects stay.</summary>
    public static void DestoryUnuseItem<T>(List<T> canUseList) where T : Component
    {
        foreach (var item in canUseList)
            SceneObject.DestroyNow(item);
    }
}
