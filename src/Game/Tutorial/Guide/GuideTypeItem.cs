namespace Vyr.Tutorial;

/// <summary>A row of the handbook: a control on its first tab, a mode on its second.</summary>
public sealed class GuideTypeItem : Component
{
    public Label itemContent = null!;

    private uint index_;

    public Signal<GuideTypeEnum, SceneObject> onSelSignal { get; } = new();
    public Signal<GuideModeEnum, SceneObject> onSelModeSignal { get; } = new();

    /// <summary>The number of its control or mode.</summary>
    public uint Index
    {
        get => index_;
        set
        {
            index_ = value;
            itemContent.Text = Language.GetValue(ListsControls ? $"GuideHandbook_{(GuideTypeEnum)value}" : $"GuideHandbook_{(GuideModeEnum)value}");
        }
    }

    private static bool ListsControls => CUIGuideHandbook.instance?.guideItemIndex != CUIGuideHandbook.ModesTab;

    public void OnClick()
    {
        if (ListsControls) onSelSignal.Dispatch((GuideTypeEnum)index_, Object);
        else onSelModeSignal.Dispatch((GuideModeEnum)index_, Object);
    }
}
