namespace Vyr.Ui;

// The registry of pages by name, and the back stack.
public abstract partial class CUIPage
{
    private static readonly OrderedDictionary<string, CUIPage> m_allPages = [];
    private static readonly List<CUIPage> m_currentPageNodes = [];

    public static IReadOnlyDictionary<string, CUIPage> allPages => m_allPages;

    /// <summary>The back stack, top page last.</summary>
    public static IReadOnlyList<CUIPage> currentPageNodes => m_currentPageNodes;

    public static Func<string, SceneObject?>? delegateSyncLoadUI { get; set; }

    /// <summary>An asynchronous loader; it calls back with the page's object.</summary>
    public static Action<string, Action<SceneObject?>>? delegateAsyncLoadUI { get; set; }

    public static void ShowPage(string pageName, CUIPage? pageInstance, Action? callback, object? pageData, bool isAsync)
    {
        if (pageInstance == null || string.IsNullOrEmpty(pageName))
        {
            Log.Write("[UI] show page error with :{0} maybe null instance.", pageName);
            return;
        }
        if (!m_allPages.TryGetValue(pageName, out var page))
            m_allPages.Add(pageName, page = pageInstance);
        page.m_data = pageData;
        page.isWanted = true;
        if (isAsync)
            page.Show(callback);
        else
            page.Show();
    }

    public static void ShowPage(string pageName, CUIPage? pageInstance) => ShowPage(pageName, pageInstance, null, null, false);
    public static void ShowPage(string pageName, CUIPage? pageInstance, object? pageData) =>
        ShowPage(pageName, pageInstance, null, pageData, false);
    public static void ShowPage(string pageName, CUIPage? pageInstance, Action? callback) =>
        ShowPage(pageName, pageInstance, callback, null, true);
    public static void ShowPage(string pageName, CUIPage? pageInstance, Action? callback, object? pageData) =>
        ShowPage(pageName, pageInstance, callback, pageData, true);

    public static void ShowPage<T>(Action? callback, object? pageData, bool isAsync) where T : CUIPage, new() =>
        ShowPage(typeof(T).Name, m_allPages.GetValueOrDefault(typeof(T).Name) ?? new T(), callback, pageData, isAsync);

    public static void ShowPage<T>() where T : CUIPage, new() => ShowPage<T>(null, null, false);
    public static void ShowPage<T>(object? pageData) where T : CUIPage, new() => ShowPage<T>(null, pageData, false);
    public static void ShowPage<T>(Action? callback) where T : CUIPage, new() => ShowPage<T>(callback, null, true);
    public static void ShowPage<T>(Action? callback, object? pageData) where T : CUIPage, new() => ShowPage<T>(callback, pageData, true);

    private static void PopNode(CUIPage page)
    {
        if (!page.CheckIfNeedBack())
            return;
        m_currentPageNodes.Remove(page);
        m_currentPageNodes.Add(page);
        if (page.mode != UIMode.HideOther)
            return;
        for (var i = m_currentPageNodes.Count - 2; i >= 0; i--)
            if (m_currentPageNodes[i].isActive())
                m_currentPageNodes[i].Hide();
    }

    /// <summary>Returns to the previous page. The bottom page is never closed.</summary>
    public static void ClosePage()
    {
        if (m_currentPageNodes.Count < 2)
            return;
        var closed = m_currentPageNodes[^1];
        m_currentPageNodes.RemoveAt(m_currentPageNodes.Count - 1);
        Return(closed);
    }

    /// <summary>Shows the previous page before it hides the closed one, so that the screen is never empty.</summary>
    private static void Return(CUIPage closed)
    {
        var top = m_currentPageNodes[^1];
        if (top.isAsyncUI)
        {
            ShowPage(top.name, top, closed.HideIfShown);
            return;
        }
        ShowPage(top.name, top);
        closed.HideIfShown();
    }

    private void HideIfShown()
    {
        if (isActive())
            Hide();
    }

    public static void ClosePage(CUIPage? target)
    {
        if (target == null)
            return;
        if (!target.isActive())
        {
            target.isWanted = false;
            m_currentPageNodes.Remove(target);
            return;
        }
        var wasTop = m_currentPageNodes.Count > 0 && m_currentPageNodes[^1] == target;
        m_currentPageNodes.Remove(target);
        if (wasTop && m_currentPageNodes.Count > 0)
            Return(target);
        target.HideIfShown();
    }

    public static void ClosePage(string pageName)
    {
        if (m_allPages.TryGetValue(pageName, out var page))
            ClosePage(page);
        else
            Log.Write(pageName + "haven't show yet!");
    }

    public static void ClosePage<T>() where T : CUIPage => ClosePage(typeof(T).Name);

    /// <summary>Hides all pages and clears the registry.</summary>
    public static void CloseAllPage()
    {
        foreach (var page in Pages())
            Try(page, page.Hide);
        m_allPages.Clear();
    }

    /// <summary>Shows the controls again after a respawn; <see cref="HideNoNeedPage"/> hides them at death.</summary>
    public static void ActiveNoNeedBackPage()
    {
        foreach (var page in Pages())
            if (page is { mode: UIMode.NoNeedBack, isActived: false })
                Try(page, page.Active);
    }

    public static void HideNoNeedPage()
    {
        foreach (var page in Pages())
            if (page.mode == UIMode.NoNeedBack)
                Try(page, page.Hide);
    }

    public static void ClearPages() => m_allPages.Clear();
    public static void ClearNodes() => m_currentPageNodes.Clear();

    // A copy: showing or hiding a page may open and close others.
    private static CUIPage[] Pages() => [.. m_allPages.Values];

    /// <summary>An exception in one page must not leave the others on the screen.</summary>
    private static void Try(CUIPage page, Action act)
    {
        try
        {
            act();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, page.name);
        }
    }
}
