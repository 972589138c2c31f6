using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Tutorial;

/// <summary>The handbook: one tab explains the battle's controls, the other its modes. A lesson opens it at a single entry.</summary>
public sealed partial class CUIGuideHandbook : Component
{
    public const int ControlsTab = 1;
    public const int ModesTab = 2;

    public SceneObject panelObj = null!;
    public Label title = null!;
    public Button closeHandbookBtn = null!;

    /// <summary>The header with both tabs. A tap anywhere on it changes to the other one.</summary>
    public SceneObject topGuideObj = null!;

    public SceneObject itemGuideObj = null!;
    public SceneObject modeGuideObj = null!;
    public Sprite guideBarObj = null!;

    public Grid guideTypeGrid = null!;
    public Grid guideModeGrid = null!;

    /// <summary>The template of a row.</summary>
    public SceneObject guideTypeRoot = null!;

    /// <summary>The rows by control and by mode.</summary>
    public readonly Dictionary<uint, SceneObject> guideTypeDic = [], guideModeDic = [];

    public static CUIGuideHandbook? instance { get => field.OrNull(); private set; }
    public static ScriptFunction? closeFunc { get; set; }

    public int guideItemIndex { get; private set; } = ControlsTab;

    /// <summary>Opens a tab: whole for guide id 0, else with the one entry that a lesson asks for.</summary>
    public static void ShowFrame(SceneObject? parent, ScriptFunction? onClose, int typeId, int guideId)
    {
        if (instance == null)
            GuideUI.Create("UIs/Guide/UI_GuideHandbook", parent.OrNull() ?? CUIRoot.instance.OrNull()?.root);
        if (instance is not { } page)
            return;
        page.Object.SetActive(true);
        var isWhole = guideId == 0 && typeId is ControlsTab or ModesTab;
        page.topGuideObj.SetActive(isWhole);
        if (isWhole && typeId == ControlsTab)
            page.SetGuideHandBookInfo();
        else if (isWhole)
            page.SetGuideModeHandBookInfo();
        else if (typeId == ControlsTab)
            page.SetAssignGuideHandBookInfo(guideId);
        else
            page.SetAssignModeGuideHandbookInfo(guideId);
        closeFunc = onClose;
    }

    protected override void WhenCreated()
    {
        if (instance != null)
        {
            Log.Write(LogLevel.ERROR, "{0} 界面被重复加载!", nameof(CUIGuideHandbook));
            SceneObject.Destroy(Object);
            return;
        }
        instance = this;
        title.Text = Language.GetValue("GuideHandbook_03");
        Caption(itemGuideObj).Text = Language.GetValue("GuideHandbook_Operate");
        Caption(modeGuideObj).Text = Language.GetValue("GuideHandbook_Mode");
        UiEvents.Of(topGuideObj).Click.Add(OnClickSelGuideItem);
        UiEvents.Of(closeHandbookBtn.Object).Click.Add(OnClickClose);
    }

    protected override void WhenDestroyed()
    {
        if (instance == this)
            instance = null;
    }

    public void OnClickClose(SceneObject? go)
    {
        if (GuideUI.instance is { isAutoOpenHandBook: true } overlay)
            overlay.closeGuideHandBook?.Invoke();
        closeFunc?.Call();
        SceneObject.Destroy(Object);
    }

    public void OnClickSelGuideItem(SceneObject? go)
    {
        if (guideItemIndex == ControlsTab)
            ShowGuideModeItem();
        else
            ShowGuideTypeItem();
    }

    public void SetGuideHandBookInfo()
    {
        ClearRows();
        ShowGuideTypeItem();
    }

    public void SetGuideModeHandBookInfo()
    {
        ClearRows();
        ShowGuideModeItem();
    }

    public void SetAssignGuideHandBookInfo(int guideId)
    {
        ClearRows();
        GuideOperateUI();
        ShowRow((uint)(ControlOfLesson(guideId) ?? (GuideTypeEnum)guideId));
    }

    public void SetAssignModeGuideHandbookInfo(int guideId)
    {
        ClearRows();
        GuideModeUI();
        ShowRow((uint)guideId);
    }

    public void ShowGuideTypeItem()
    {
        GuideOperateUI();
        for (var type = GuideTypeEnum.Shoot; type <= GuideTypeEnum.SniperShoot; type++)
            ShowRow((uint)type);
        ShowAnimation(GuideTypeEnum.Shoot, guideTypeDic[(uint)GuideTypeEnum.Shoot]);
    }

    public void ShowGuideModeItem()
    {
        GuideModeUI();
        foreach (var mode in Enum.GetValues<GuideModeEnum>())
            ShowRow((uint)mode);
        ShowModeGuide(GuideModeEnum.TeamMode, guideModeDic[(uint)GuideModeEnum.TeamMode]);
    }

    public void GuideOperateUI() => ShowTab(ControlsTab);

    public void GuideModeUI() => ShowTab(ModesTab);

    /// <summary>Selects the entry that a lesson names, if it is listed.</summary>
    public void ShowClickItem(int typeId, int guideId)
    {
        if (typeId != ControlsTab)
        {
            if (guideModeDic.TryGetValue((uint)guideId, out var row))
                ShowModeGuide((GuideModeEnum)guideId, row);
        }
        else if (ControlOfLesson(guideId) is { } type && guideTypeDic.TryGetValue((uint)type, out var row))
        {
            ShowAnimation(type, row);
        }
    }

    private static GuideTypeEnum? ControlOfLesson(int guideId) => guideId switch
    {
        1 => GuideTypeEnum.AutoShoot,
        2 => GuideTypeEnum.Roll,
        4 => GuideTypeEnum.Reload,
        5 => GuideTypeEnum.Grenade,
        6 => GuideTypeEnum.Move,
        12 => GuideTypeEnum.Shoot,
        16 => GuideTypeEnum.SniperShoot,
        _ => null,
    };

    private static Label Caption(SceneObject tab) => tab.GetInChildren<Label>(includeInactive: true)!;

    private static Color ColorOf(bool isSelected) => isSelected ? UIColors.WHITE_COLOR : UIColors.CommonLabelDarkGray;

    private void ShowTab(int tab)
    {
        var isControls = tab == ControlsTab;
        guideItemIndex = tab;
        guideBarObj.Object.LocalPosition = (isControls ? itemGuideObj : modeGuideObj).LocalPosition;
        Caption(itemGuideObj).Color = ColorOf(isControls);
        Caption(modeGuideObj).Color = ColorOf(!isControls);
        guideTitleObj.SetActive(isControls);
        guideTypeGrid.Object.SetActive(isControls);
        guideImg.SetActive(isControls);
        guideModeGrid.Object.SetActive(!isControls);
        guideModeImg.SetActive(!isControls);
    }

    /// <summary>On the tab that shows.</summary>
    private void ShowRow(uint value)
    {
        var rows = guideItemIndex == ControlsTab ? guideTypeDic : guideModeDic;
        var grid = guideItemIndex == ControlsTab ? guideTypeGrid : guideModeGrid;
        if (!rows.TryGetValue(value, out var row))
            row = rows[value] = GridTools.GetNewItemObj(null, grid.Object, guideTypeRoot)!;
        var item = row.Get<GuideTypeItem>()!;
        item.Index = value;
        item.onSelSignal.Set(ShowAnimation);
        item.onSelModeSignal.Set(ShowModeGuide);
        grid.Reposition();
    }

    private void ClearRows()
    {
        selObj.SetActive(false);
        selObj.SetParent(panelObj, keepWorld: false);
        foreach (var row in guideTypeDic.Values.Concat(guideModeDic.Values))
            SceneObject.DestroyNow(row);
        guideTypeDic.Clear();
        guideModeDic.Clear();
    }
}
