namespace Vyr.Ui;

/// <summary>A line that the battle tells everybody.</summary>
public partial class ChatItemRenderData;
