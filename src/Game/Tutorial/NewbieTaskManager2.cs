namespace Vyr.Tutorial;

/// <summary>Leads a newcomer through the guide battle. There are no lessons yet, so that battle runs unguided.</summary>
public sealed class NewbieTaskManager2 : Component
{
    public static void Create() { }
}
