namespace Vyr;

/// <summary>The panels that scripts open, close and come back to.</summary>
public sealed class PanelManager : Component;
