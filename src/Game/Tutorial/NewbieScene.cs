namespace Vyr.Tutorial;

/// <summary>A lesson's battle.</summary>
public class NewbieScene : NScene
{
    /// <summary>Null unless a lesson runs.</summary>
    public static NewbieScene? Instance { get => field.OrNull(); protected set; }
}

/// <summary>Begins a lesson. There are none yet, so whoever needs one goes on to the lobby.</summary>
public static class NewbieUnitTest
{
    public static void Load(int index) => NetController.Instance?.GetRoomInfo();
}
