namespace Vyr.Tutorial;

/// <summary>A lesson's battle.</summary>
public class NewbieScene : NScene;

/// <summary>Begins a lesson. There are none yet, so whoever needs one goes on to the lobby.</summary>
public static class NewbieUnitTest
{
    public static void Load(int index) => NetController.Instance?.GetRoomInfo();
}
