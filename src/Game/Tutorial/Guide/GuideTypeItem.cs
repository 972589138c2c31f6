using Vyr.Tables;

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
            var name = ListsControls ? ((GuideTypeEnum)value).ToString() : ((GuideModeEnum)value).ToString();
            itemContent.Text = Language.GetValue("GuideHandbook_" + name);
        }
    }

    private static bool ListsControls => CUIGuideHandbook.instance?.guideItemIndex != CUIGuideHandbook.ModesTab;

    public void OnClick()
    {
        if (ListsControls)
            onSelSignal.Dispatch((GuideTypeEnum)index_, Object);
        else
            onSelModeSignal.Dispatch((GuideModeEnum)index_, Object);
    }
}
